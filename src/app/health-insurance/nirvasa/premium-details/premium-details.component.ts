import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { filter, map, Observable, tap } from 'rxjs';
import { SUM_INSURED } from '../../../../environments/insurer/health';
import { brieflyAtFirst } from '../../../common/backend/briefly';
import { accepted, Outcome } from '../../../common/backend/outcome';
import { rupees } from '../../../common/fields/money';
import { PickComponent } from '../../../common/fields/pick.component';
import { SectionComponent } from '../../../common/look/section.component';
import { CoveredComponent } from '../../../common/page/covered.component';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoice } from '../../../common/quote/priced-choice';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import {
  enterRenewal,
  neededOfRenewal,
  RenewalComponent,
  renewalEntries,
  renewalForm,
} from '../../../common/quote/renewal.component';
import { OpenRecord } from '../../../common/record/open-record';
import { SUMS } from '../getquote/getquote.component';
import { FREQUENCIES, Frequency, RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { enterRecipient, takePrice } from '../nirvasa.rules';
import { NirvasaPrice } from '../nirvasa-replies';
import { NirvasaService } from '../nirvasa.service';

const SUM: PricedChoice<RootObject, number> = {
  options: () => SUMS,
  of: ({ product }) => product.sumInsured,
  choose: (record, sum) => {
    record.product.sumInsured = sum;
    record.prices = {}; // they are for another sum
  },
};
const PAID: Readonly<Record<Frequency, string>> = {
  1: 'Once a year',
  2: 'Twice a year',
  4: '4 times a year',
  12: 'Every month',
};

@Component({
  selector: 'app-premium-details',
  imports: [
    CoveredComponent,
    PickComponent,
    PricedSumComponent,
    PricePageComponent,
    RenewalComponent,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the cover" pageLinks="covered" [desk]="desk">
      <ui-covered [product]="record.product" />
      <ui-priced-sum [hint]="sumHint" [desk]="desk" [choice]="sum" />
      <ui-section choice heading="How often is the premium paid?">
        <ui-pick
          label="How often is the premium paid?"
          [options]="frequencies()"
          [value]="record.value().product.installmentTerm"
          (valueChange)="choose($event!)"
        />
      </ui-section>

      <ui-renewal [form]="form" />
    </ui-price-page>
  `,
})
export default class PremiumDetailsComponent {
  private readonly nirvasa = inject(NirvasaService);

  protected readonly sumHint = SUM_INSURED;
  protected readonly sum = SUM;
  protected readonly record = new OpenRecord(NIRVASA);
  protected readonly form = renewalForm();
  protected readonly frequencies = computed(() => {
    const { prices } = this.record.value();
    return FREQUENCIES.map((value) => ({
      value,
      label: PAID[value],
      note: prices[value] ? `${rupees(prices[value])}${value === '1' ? '' : ' each time'}` : '–',
    }));
  });
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the prices',
      enter: enterRenewal,
      send: (record) => this.nirvasa.saveChoice(record),
      accept: takePrice,
    },
    lookUp: (record) => this.askForOthers(record),
    form: this.form,
    sharing: {
      address: enterRecipient,
      document: { productName: 'nirvasa', ways: ['email', 'download'] },
      link: {
        backEnd: this.nirvasa,
        price: (record) => this.nirvasa.saveChoice({ ...record, sendLinkToCustomer: 'Yes' }),
        proposal: ({ isOfflinePaymentDone }) => ({ isOfflinePaymentDone, referralStatus: '' }),
      },
    },
    toGoOn: [neededOfRenewal(this.form)],
    next: `${NIRVASA.root}/insured-details`,
  });

  constructor() {
    const { desk, form, record } = this;
    form.setValue(record.draft(renewalEntries(record.value()), form));
    desk.reprice(); // a saved quote knows the price of one frequency only
  }

  /** While nobody tells the other prices, the one that is known leads on. */
  private askForOthers(record: RootObject): Observable<Outcome<NirvasaPrice>> {
    const prices = this.nirvasa.getQuote(record);
    if (!NIRVASA.premium(record)) return prices;
    let isAnswered = false;
    return prices.pipe(
      tap(() => (isAnswered = true)),
      brieflyAtFirst(),
      filter(() => isAnswered || !!this.record.premium()), // another frequency was chosen meanwhile
      map((told) => (!told.ok && this.record.premium() ? accepted({ prices: {} }) : told)),
    );
  }

  /**
   * Its price comes with those that are under way, or is still to be asked for. Whoever goes back to a known one waits for
   * the others only briefly: that is asked for anew.
   */
  protected choose(frequency: string): void {
    const { busy, priced, value } = this.record;
    const isKnown = !!value().prices[frequency as Frequency];
    const choose = ({ product }: RootObject) => {
      product.installmentTerm = frequency as Frequency;
    };
    if (isKnown ? priced() : busy()) this.desk.changeAtKnownPrice(choose);
    else this.desk.change(choose);
  }
}
