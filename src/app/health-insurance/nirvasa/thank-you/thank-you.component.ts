/*
 * Shows the end of the sale through the shared component and tells it which texts, proposal fields
 * and consent flags to use. The consent flags depend on whether the customer agreed to this very
 * quote just before the page opened.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { getCoveredPeopleText } from '../../../common/thank-you/thank-you.rules';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { NirvasaService } from '../nirvasa.service';

const OFFLINE_CONSENT_FIELDS = { offlineConsent: 'Yes' } as const;

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [currentSale]="currentSale" [thankYouSettings]="thankYouSettings" />`,
})
export default class ThankYouComponent {
  /**
   * Stays above the two fields below, whose initializers read it or build on it in turn.
   */
  protected readonly currentSale = new CurrentSale(NIRVASA);
  /**
   * Whether the customer has just agreed to this quote by entering a code. False if this page was opened in another
   * way, for example with a bookmark.
   */
  private readonly hasCustomerJustAgreed =
    inject(ModelDataService).getPageModel('agreedQuoteId') === this.currentSale.value().quoteId;
  /**
   * Built once, so the consent flag for an offline payment is fixed when the page opens. The
   * upload after the proposal carries the consent in either case, the one after an offline payment
   * only if the customer has just agreed.
   */
  protected readonly thankYouSettings: ThankYouSettings<RootObject> = {
    backEnd: inject(NirvasaService),
    getCoveredText: ({ insuredDetails }) => getCoveredPeopleText(insuredDetails),
    // A missing start date becomes empty text.
    getStartDate: ({ policyStartDate }) => policyStartDate ?? '',
    consent: {
      getProposerAddress: ({ proposerDetails }) => proposerDetails.address1,
      getProposalFields: ({ source }) => ({ referralStatus: source }),
      sendsProposalDespiteSignedForm: true,
      declarationsUploadAfterProposal: OFFLINE_CONSENT_FIELDS,
      declarationsUploadAfterOfflinePayment: this.hasCustomerJustAgreed
        ? OFFLINE_CONSENT_FIELDS
        : undefined,
    },
  };
}
