/*
 * Shows the covers from ADDITIONAL_COVERS on a price page and gets a new price for them from the
 * service. The quote editor ties this together: it holds the current sale, the pricing step, the
 * choice of term and the sharing settings, and both the page and the list of covers work on this
 * one editor. From here the customer goes on to the proposer's details.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CoversComponent } from '../../../common/quote/covers.component';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { CurrentSale } from '../../../common/record/current-sale';
import { withReferralReasonReset } from '../../shared/health-price';
import { applyRecipientToProposer } from '../../shared/price-screen';
import { ADDITIONAL_COVERS } from '../covers';
import { TERM_CHOICE } from '../thp-premium/premium.rules';
import { THP } from '../thp.product';
import { applyTesselPriceAndDates, setTermAndInstalmentFields } from '../thp.rules';
import { ThpserviceService } from '../thp.service';

/** Offers the covers that depend on the family's health, once the health questions are answered. */
@Component({
  selector: 'app-additional-covers',
  imports: [CoversComponent, PricePageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Covers that match the answers" [quoteEditor]="quoteEditor">
      <ui-covers [quoteEditor]="quoteEditor" [covers]="additionalCovers" />
    </ui-price-page>
  `,
})
export default class AdditionalCoversComponent {
  private readonly thpService = inject(ThpserviceService);
  protected readonly additionalCovers = ADDITIONAL_COVERS;
  protected readonly currentSale = new CurrentSale(THP);
  /**
   * Has to stay below `currentSale`, because class fields are initialized from top to bottom and
   * this one reads it at once.
   */
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the price',
      prepareAndValidate: (record) => {
        // The term and instalment fields are brought in line with the record before it is priced.
        // This step has nothing to check, so it reports no problems.
        setTermAndInstalmentFields(record);
        return [];
      },
      send: (record) => this.thpService.calculatePremium(record),
      applyReply: withReferralReasonReset(applyTesselPriceAndDates),
    },
    termChoice: TERM_CHOICE,
    sharing: {
      applyRecipient: applyRecipientToProposer,
      document: { productName: 'tessel', methods: ['email', 'download'] },
    },
    next: `${THP.root}/proposer-details`,
  });
}
