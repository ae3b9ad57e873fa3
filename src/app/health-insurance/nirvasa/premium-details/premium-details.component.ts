/*
 * Lets the user choose the sum insured, the payment frequency and the renewal entries, and shows a
 * price beside each frequency. One request, getQuote, looks up the prices, while another,
 * saveChosenPrice, sends the choice when the user continues or shares a link. The quote editor
 * joins these steps to the current sale and the renewal form, which it shares with the template.
 * Prices live in the record by frequency, so changing the frequency can often reuse a price,
 * whereas a new sum insured empties them.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { filter, map, Observable, tap } from 'rxjs';
import { SUM_INSURED_HINT } from '../../../../environments/insurer/health';
import { emitNoReplyThenLateReply } from '../../../common/backend/short-timeout';
import { acceptedOutcome, Outcome } from '../../../common/backend/outcome';
import { formatRupees } from '../../../common/fields/money';
import { ChoiceListComponent } from '../../../common/fields/choice-list.component';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoice } from '../../../common/quote/priced-choice';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import {
  applyRenewalEntries,
  getRequiredAutoRenewalField,
  RenewalComponent,
  readRenewalEntries,
  createRenewalForm,
} from '../../../common/quote/renewal.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { SUMS_INSURED } from '../getquote/getquote.component';
import { PAYMENT_FREQUENCIES, PaymentFrequency, RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { applyRecipientToProposer, applyPrice } from '../nirvasa.rules';
import { NirvasaPrice } from '../nirvasa-replies';
import { NirvasaService } from '../nirvasa.service';

const SUM_INSURED_CHOICE: PricedChoice<RootObject, number> = {
  options: () => SUMS_INSURED,
  selection: ({ product }) => product.sumInsured,
  // Changes the record in place and leaves the payment frequency as it was. With the prices
  // emptied, each frequency shows "–" until new ones arrive, and choosePaymentFrequency finds no
  // known price.
  choose: (record, sum) => {
    record.product.sumInsured = sum;
    record.prices = {}; // they were for another sum insured
  },
};
/**
 * Typed as a Record over PaymentFrequency, so a frequency added to that type without a name here
 * does not compile.
 */
const PAYMENT_FREQUENCY_NAMES: Readonly<Record<PaymentFrequency, string>> = {
  1: 'Once a year',
  2: 'Twice a year',
  4: '4 times a year',
  12: 'Every month',
};

@Component({
  selector: 'app-premium-details',
  imports: [
    BenefitsButtonComponent,
    ChoiceListComponent,
    PricedSumComponent,
    PricePageComponent,
    RenewalComponent,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the cover" linksOnPage="covered" [quoteEditor]="quoteEditor">
      <ui-benefits-button [product]="currentSale.product" />
      <ui-priced-sum
        [hint]="sumInsuredHint"
        [quoteEditor]="quoteEditor"
        [sumChoice]="sumInsuredChoice"
      />
      <ui-section hasSingleOptionGroup heading="How often is the premium paid?">
        <ui-choice-list
          label="How often is the premium paid?"
          [options]="paymentFrequencyOptions()"
          [value]="currentSale.value().product.installmentTerm"
          (valueChange)="choosePaymentFrequency($event!)"
        />
      </ui-section>

      <ui-renewal [form]="renewalForm" />
    </ui-price-page>
  `,
})
export default class PremiumDetailsComponent {
  private readonly nirvasaService = inject(NirvasaService);

  protected readonly sumInsuredHint = SUM_INSURED_HINT;
  protected readonly sumInsuredChoice = SUM_INSURED_CHOICE;
  protected readonly currentSale = new CurrentSale(NIRVASA);
  protected readonly renewalForm = createRenewalForm();
  /**
   * Recomputed whenever the sale's value changes. A missing or zero price gives "–"; a price for
   * '1' stands alone, while one for '4' is followed by "each time", because it is the amount of
   * one instalment and not of the year.
   */
  protected readonly paymentFrequencyOptions = computed(() => {
    const { prices } = this.currentSale.value();
    return PAYMENT_FREQUENCIES.map((value) => ({
      value,
      label: PAYMENT_FREQUENCY_NAMES[value],
      note: prices[value]
        ? `${formatRupees(prices[value])}${value === '1' ? '' : ' each time'}`
        : '–',
    }));
  });
  /**
   * Stays below nirvasaService, currentSale and renewalForm, because field initializers run from
   * top to bottom and this one reads the sale and the form at once.
   */
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the prices',
      applyEntries: applyRenewalEntries,
      send: (record) => this.nirvasaService.saveChosenPrice(record),
      applyReply: applyPrice,
    },
    lookUpPrice: (record) => this.loadPricesOrKeepCurrent(record),
    form: this.renewalForm,
    sharing: {
      applyRecipient: applyRecipientToProposer,
      document: { productName: 'nirvasa', methods: ['email', 'download'] },
      link: {
        backEnd: this.nirvasaService,
        // Works on a copy, so that the request to send a link is not left in the sale's own
        // record, where a later save would repeat it.
        lookUpPrice: (record) =>
          this.nirvasaService.saveChosenPrice({ ...record, sendLinkToCustomer: 'Yes' }),
        getProposalDetails: ({ isOfflinePaymentDone }) => ({
          isOfflinePaymentDone,
          referralStatus: '',
        }),
      },
    },
    fieldsRequiredToContinue: [getRequiredAutoRenewalField(this.renewalForm)],
    next: `${NIRVASA.root}/insured-details`,
  });

  constructor() {
    const { quoteEditor, renewalForm: form, currentSale } = this;
    // The form gets its entries before updatePrice() runs, because the quote editor works with
    // this same form.
    form.setValue(currentSale.restoreAndTrackDraft(readRenewalEntries(currentSale.value()), form));
    quoteEditor.updatePrice(); // a saved quote has the price of only one frequency
  }

  /**
   * Requests the prices for one, two, four and twelve payments a year. If the request fails, the user can continue with
   * the price in the record, if there is one.
   */
  private loadPricesOrKeepCurrent(record: RootObject): Observable<Outcome<NirvasaPrice>> {
    const priceRequest = this.nirvasaService.getQuote(record);
    // Without a premium in the record there is nothing to fall back on, so the caller gets the
    // plain request, including its failure.
    if (!NIRVASA.premium(record)) return priceRequest;
    let hasReply = false;
    // The order matters: tap stands before emitNoReplyThenLateReply, so only what getQuote itself
    // emits sets hasReply. The filter and map then ask the live sale, not the record passed in,
    // since the user may have switched to a frequency without a price. A failure becomes an
    // accepted outcome with no new prices as long as the sale has a premium.
    return priceRequest.pipe(
      tap(() => (hasReply = true)),
      emitNoReplyThenLateReply(),
      filter(() => hasReply || !!this.currentSale.premium()), // another frequency was chosen in the meantime
      map((outcome) =>
        !outcome.ok && this.currentSale.premium() ? acceptedOutcome({ prices: {} }) : outcome,
      ),
    );
  }

  /**
   * Changes how often the customer pays. Sends no request if the price for this choice is known and current, or if a
   * running request can still return it.
   */
  protected choosePaymentFrequency(frequency: string): void {
    const { busyText, isPriceCurrent, value } = this.currentSale;
    const isPriceKnown = !!value().prices[frequency as PaymentFrequency];
    const setFrequency = ({ product }: RootObject) => {
      product.installmentTerm = frequency as PaymentFrequency;
    };
    // With a known price the question is whether it is current; without one, whether a request is
    // running. For example, switching from '1' to '12' while the first prices are loading sends
    // nothing more, but the same switch with no price and no request running asks for prices. A
    // known but outdated price also leads to a new request.
    if (isPriceKnown ? isPriceCurrent() : busyText())
      this.quoteEditor.changeWithoutRepricing(setFrequency);
    else this.quoteEditor.changeAndReprice(setFrequency);
  }
}
