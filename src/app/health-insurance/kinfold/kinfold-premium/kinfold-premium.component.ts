/*
 * Lets the user adjust the cover, term and payments, see the resulting prices and share the quote.
 * `QuoteEditor` runs the screen: it takes the record from `currentSale` and the previous insurers
 * from `portingForm`, and uses the callbacks here to request prices, apply the replies and decide
 * whether the sale can go on. When the screen opens, the porting entries are restored first, and
 * then prices are requested if some terms may lack one.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SUM_INSURED_HINT } from '../../../../environments/insurer/health';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { isPlanLocked } from '../../../common/product/locked';
import { CoversComponent } from '../../../common/quote/covers.component';
import {
  applyPortingEntries,
  createPortingForm,
  PortingComponent,
  readPortingEntries,
} from '../../../common/quote/porting.component';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoiceComponent } from '../../../common/quote/priced-choice.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { TermChoiceComponent } from '../../../common/quote/term-choice.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Globals } from '../../../common/session/globals';
import { joinTexts } from '../../../common/summary/facts';
import { COVERS, normalizeCoverSwitches } from '../covers';
import { KINFOLD } from '../kinfold.product';
import { setRecipientAndFillProposer } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import {
  applyPrice,
  createSumInsuredChoice,
  isChosenTermUnavailable,
  PAYMENTS_PER_YEAR_CHOICE,
  TERM_CHOICE,
} from '../price.rules';

@Component({
  selector: 'app-kinfold-premium',
  imports: [
    BenefitsButtonComponent,
    CoversComponent,
    PortingComponent,
    PricedChoiceComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
    TermChoiceComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page
      title="Choose the cover"
      linksOnPage="covered"
      [quoteEditor]="quoteEditor"
      [priceNote]="currentSale.premium() ? '' : 'No price for this term'"
    >
      <ui-benefits-button [product]="currentSale.product" />
      <ui-priced-sum
        [hint]="sumInsuredHint"
        [quoteEditor]="quoteEditor"
        [sumChoice]="sumInsuredChoice"
        [disabled]="quoteEditor.hasLockedPlan()"
      />
      <ui-term-choice [quoteEditor]="quoteEditor" />
      <ui-covers
        [quoteEditor]="quoteEditor"
        [covers]="covers"
        [disabled]="quoteEditor.hasLockedPlan()"
      />
      <ui-priced-choice
        heading="Payments a year"
        [quoteEditor]="quoteEditor"
        [pricedChoice]="paymentsPerYearChoice"
      />

      <ui-section heading="Previous insurer">
        <ui-porting [form]="portingForm" />
      </ui-section>
    </ui-price-page>
  `,
})
export default class KinfoldPremiumComponent {
  private readonly kinfoldService = inject(KinfoldService);

  protected readonly sumInsuredHint = joinTexts([SUM_INSURED_HINT, 'For the whole family'], '\n');
  protected readonly sumInsuredChoice = createSumInsuredChoice(inject(Globals).Kinfold_SumsInsured);
  protected readonly covers = COVERS;
  protected readonly paymentsPerYearChoice = PAYMENTS_PER_YEAR_CHOICE;
  protected readonly currentSale = new CurrentSale(KINFOLD);
  /**
   * Must be declared before `quoteEditor`, as must `currentSale`, because fields are initialized
   * in order and the editor receives both when it is created.
   */
  protected readonly portingForm = createPortingForm();

  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the prices',
      applyEntries: applyPortingEntries,
      // Runs for its effect on the cover switches, which are "off" in a new record until a price
      // is requested here. The empty list means that there is nothing to complain about.
      prepareAndValidate: (record) => {
        normalizeCoverSwitches(record);
        return [];
      },
      send: (record) => this.kinfoldService.proceedPremium(record),
      applyReply: (record, price) => {
        applyPrice(record, price);
        // If it stayed in the record, `toKinfoldRequest` would keep sending the recipient's name
        // as the proposer's name in later requests.
        delete record.recipient; // it is sent with one request only
      },
    },
    lookUpPrice: (record) => this.kinfoldService.getPricesOfAvailableTerms(record),
    // An empty text means that the sale isn't blocked. With a locked plan, the message doesn't
    // suggest another term.
    getSaleBlockedMessage: (record) => {
      if (!isChosenTermUnavailable(record)) return '';
      return isPlanLocked(this.currentSale)
        ? 'No price is available for this family and term. You can still change the family'
        : 'No price is available for this term. Choose another term, or change the family';
    },
    termChoice: TERM_CHOICE,
    form: this.portingForm,
    sharing: {
      applyRecipient: setRecipientAndFillProposer,
      document: { productName: 'kinfold', methods: ['email', 'download'] },
      link: {
        backEnd: this.kinfoldService,
        // The flag is added to a copy, so the record itself doesn't carry it into later requests.
        lookUpPrice: (record) =>
          this.kinfoldService.proceedPremium({ ...record, sendLinkToCustomer: 'Yes' }),
        // The proposal gets the record's `quoteStatus` under the name `referralStatus`.
        getProposalDetails: ({ isOfflinePaymentDone, quoteStatus }) => ({
          isOfflinePaymentDone,
          referralStatus: quoteStatus,
        }),
      },
    },
    next: `${KINFOLD.root}/insured-details`,
  });

  constructor() {
    // The draft is restored on top of the entries from the record, and before the price check, so
    // the editor's form is complete when prices are requested. An empty price list also counts as
    // fewer than three: 0 or 1 prices lead to a request, 3 don't.
    const { portingForm: form, currentSale } = this;
    form.setValue(currentSale.restoreAndTrackDraft(readPortingEntries(currentSale.value()), form));
    // A saved quote has the price of only one term. The prices of the other terms are requested, unless the plan is
    // locked.
    if (currentSale.value().premiumQuoteDetails.length < 3 && !this.quoteEditor.hasLockedPlan())
      this.quoteEditor.updatePrice();
  }
}
