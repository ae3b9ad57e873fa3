import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { filter, map, Observable, tap } from 'rxjs';
import { SUM_INSURED } from '../../../../environments/insurer/health';
import { allowLateReply } from '../../../common/backend/short-timeout';
import { accepted, Outcome } from '../../../common/backend/outcome';
import { rupees } from '../../../common/fields/money';
import { ChoiceListComponent } from '../../../common/fields/choice-list.component';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { QuotePricing } from '../../../common/quote/quote-pricing';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoice } from '../../../common/quote/priced-choice';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import {
  enterRenewal,
  requiredRenewal,
  RenewalComponent,
  renewalEntries,
  renewalForm,
} from '../../../common/quote/renewal.component';
import { OpenRecord } from '../../../common/record/open-record';
import { SUMS_INSURED } from '../getquote/getquote.component';
import { FREQUENCIES, Frequency, RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { enterRecipient, takePrice } from '../nirvasa.rules';
import { NirvasaPrice } from '../nirvasa-replies';
import { NirvasaService } from '../nirvasa.service';

const SUM_CHOICE: PricedChoice<RootObject, number> = {
  options: () => SUMS_INSURED,
  selection: ({ product }) => product.sumInsured,
  choose: (record, sum) => {
    record.product.sumInsured = sum;
    record.prices = {}; // they are for another sum
  },
};
const FREQUENCY_NAMES: Readonly<Record<Frequency, string>> = {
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
    <ui-price-page title="Choose the cover" pageLinks="covered" [pricing]="pricing">
      <ui-benefits-button [product]="record.product" />
      <ui-priced-sum [hint]="sumHint" [pricing]="pricing" [choice]="sumChoice" />
      <ui-section choice heading="How often is the premium paid?">
        <ui-choice-list
          label="How often is the premium paid?"
          [options]="frequencies()"
          [value]="record.value().product.installmentTerm"
          (valueChange)="chooseFrequency($event!)"
        />
      </ui-section>

      <ui-renewal [form]="form" />
    </ui-price-page>
  `,
})
export default class PremiumDetailsComponent {
  private readonly nirvasa = inject(NirvasaService);

  protected readonly sumHint = SUM_INSURED;
  protected readonly sumChoice = SUM_CHOICE;
  protected readonly record = new OpenRecord(NIRVASA);
  protected readonly form = renewalForm();
  protected readonly frequencies = computed(() => {
    const { prices } = this.record.value();
    return FREQUENCIES.map((value) => ({
      value,
      label: FREQUENCY_NAMES[value],
      note: prices[value] ? `${rupees(prices[value])}${value === '1' ? '' : ' each time'}` : '–',
    }));
  });
  protected readonly pricing = new QuotePricing(this.record, {
    priceStep: {
      waiting: 'Getting the prices',
      enter: enterRenewal,
      send: (record) => this.nirvasa.saveChoice(record),
      accept: takePrice,
    },
    lookUpPrice: (record) => this.loadOtherPrices(record),
    form: this.form,
    sharing: {
      enterRecipient: enterRecipient,
      document: { productName: 'nirvasa', methods: ['email', 'download'] },
      link: {
        backEnd: this.nirvasa,
        lookUpPrice: (record) => this.nirvasa.saveChoice({ ...record, sendLinkToCustomer: 'Yes' }),
        proposalDetails: ({ isOfflinePaymentDone }) => ({
          isOfflinePaymentDone,
          referralStatus: '',
        }),
      },
    },
    requiredToContinue: [requiredRenewal(this.form)],
    next: `${NIRVASA.root}/insured-details`,
  });

  constructor() {
    const { pricing, form, record } = this;
    form.setValue(record.withDraft(renewalEntries(record.value()), form));
    pricing.reprice(); // a saved quote knows the price of one frequency only
  }

  /** While nobody tells the other prices, the one that is known leads on. */
  private loadOtherPrices(record: RootObject): Observable<Outcome<NirvasaPrice>> {
    const prices = this.nirvasa.getQuote(record);
    if (!NIRVASA.premium(record)) return prices;
    let isAnswered = false;
    return prices.pipe(
      tap(() => (isAnswered = true)),
      allowLateReply(),
      filter(() => isAnswered || !!this.record.premium()), // another frequency was chosen meanwhile
      map((outcome) => (!outcome.ok && this.record.premium() ? accepted({ prices: {} }) : outcome)),
    );
  }

  /**
   * Its price comes with those that are under way, or is still to be asked for. Whoever goes back to a known one waits for
   * the others only briefly: that is asked for anew.
   */
  protected chooseFrequency(frequency: string): void {
    const { busy, isPriceCurrent, value } = this.record;
    const isKnown = !!value().prices[frequency as Frequency];
    const setFrequency = ({ product }: RootObject) => {
      product.installmentTerm = frequency as Frequency;
    };
    if (isKnown ? isPriceCurrent() : busy()) this.pricing.changeAtKnownPrice(setFrequency);
    else this.pricing.change(setFrequency);
  }
}
