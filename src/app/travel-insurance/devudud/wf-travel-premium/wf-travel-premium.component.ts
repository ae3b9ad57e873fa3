/*
 * Lets the customer settle the sum insured for the plan and hands pricing, sharing and the next
 * screen to one quote editor. The template and the editor work on the same `currentSale`: a choice
 * writes `sumInsured` into the product it is given, the price step sends the record to
 * `calculatePremium`, and `applyPrice` handles the reply. The fields are initialised from top to
 * bottom, so `currentSale` has to stay above `quoteEditor`, which receives it while it is being
 * constructed.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TREATMENT_ABROAD_HINT } from '../../../../environments/insurer/travel';
import { assignKnownFields } from '../../../common/assign-to';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoice } from '../../../common/quote/priced-choice';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { CurrentSale } from '../../../common/record/current-sale';
import { DevududModel, formatSumInsured } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { applyPrice } from '../devudud.rules';
import { DevududService } from '../devudud.service';
import { listPlanSumsInsured } from '../trips';

@Component({
  selector: 'app-wf-travel-premium',
  imports: [PolicyTermsComponent, PricedSumComponent, PricePageComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the cover" linksOnPage="terms" [quoteEditor]="quoteEditor">
      @if (hasSeveralSumsInsured()) {
        <ui-priced-sum
          [hint]="sumInsuredHint"
          [quoteEditor]="quoteEditor"
          [sumChoice]="sumInsuredChoice"
          [formatAmount]="formatAmount"
        />
      } @else {
        <ui-section heading="Sum insured" [hint]="sumInsuredHint">
          <strong class="num">{{
            formatAmount(currentSale.value().product.sumInsured ?? '')
          }}</strong>
        </ui-section>
      }
      <ui-policy-terms [documentName]="currentSale.product.terms!" />
    </ui-price-page>
  `,
})
export default class WfTravelPremiumComponent {
  private readonly devududService = inject(DevududService);

  protected readonly sumInsuredHint = TREATMENT_ABROAD_HINT;
  protected readonly formatAmount = formatSumInsured;
  protected readonly sumInsuredChoice: PricedChoice<DevududModel, number> = {
    options: ({ product }) => listPlanSumsInsured(product),
    // The options are compared as text while the model stores a number, so 50000 is offered back
    // as "50000" and `choose` turns it into 50000 again. With no sum set yet, the selection is an
    // empty text instead of "undefined".
    selection: ({ product }) => String(product.sumInsured ?? ''),
    choose: ({ product }, sum) => {
      product.sumInsured = Number(sum);
    },
  };
  protected readonly currentSale = new CurrentSale(DEVUDUD);
  /**
   * One sum leaves nothing to choose, so a list of one, or an empty list, makes the template show
   * the current amount as plain text.
   */
  protected readonly hasSeveralSumsInsured = computed(
    () => this.sumInsuredChoice.options(this.currentSale.value()).length > 1,
  );
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the price',
      send: (record) => this.devududService.calculatePremium(record),
      applyReply: applyPrice,
    },
    sharing: {
      // The recipient's `mobile` is renamed to the proposer's `mobileNumber`. The names are passed
      // on only while the proposer has no gender; once it is set, the third argument is `false`,
      // and just the mobile number and email are handed over.
      applyRecipient: ({ proposer }, { mobile: mobileNumber, email, ...names }) =>
        assignKnownFields(proposer, { mobileNumber, email }, !proposer.gender && names),
      document: { productName: 'devudud', methods: ['email', 'download'] },
      link: {
        backEnd: this.devududService,
        getProposalDetails: ({ premiumDetails }) => ({
          premium: premiumDetails.premium ?? 0, // without taxes
          sendProposerForm: undefined,
        }),
      },
    },
    next: `${DEVUDUD.root}/wf-insured-details`,
  });
}
