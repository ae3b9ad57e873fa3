import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { askAfterYes } from '../../../common/fields/ask-after-yes';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { rupees } from '../../../common/fields/money';
import { PickComponent } from '../../../common/fields/pick.component';
import { textControl } from '../../../common/fields/text-control';
import { SectionComponent } from '../../../common/look/section.component';
import {
  existingInsurerData,
  PreviousInsurer,
  PreviousInsurerComponent,
  previousInsurerFields,
  previousInsurerIn,
} from '../../../common/quote/previous-insurer.component';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoice } from '../../../common/quote/priced-choice';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { OpenRecord } from '../../../common/record/open-record';
import { SUMS } from '../getquote/getquote.component';
import { FREQUENCIES, Frequency, NIRVASA, RootObject } from '../nirvasa.model';
import { takePrice } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';

interface Entries {
  autoRenewal: RootObject['autoRenewal'] | '';
  isMoving: string;
  previous: PreviousInsurer;
}

const SUM: PricedChoice<RootObject, number> = {
  options: () => SUMS,
  of: ({ product }) => product.sumInsured,
  choose: ({ product }, sum) => {
    product.sumInsured = sum;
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
    ChoiceComponent,
    PickComponent,
    PreviousInsurerComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the cover" [desk]="desk">
      <ui-priced-sum hint="The most that is paid out in a year" [desk]="desk" [choice]="sum" />
      <ui-section heading="How is it paid?">
        <ui-pick
          label="How is it paid?"
          [options]="frequencies()"
          [value]="record.value().product.installmentTerm"
          (valueChange)="choose($event!)"
        />
      </ui-section>

      <ui-section heading="Renewal and previous insurer">
        <ui-choice
          class="line"
          label="Renew the policy automatically each year?"
          [control]="form.controls.autoRenewal"
        />
        <ui-choice
          class="line"
          label="Is the family moving here from another insurer?"
          [control]="form.controls.isMoving"
        />
        @if (isMoving() === 'Yes') {
          <ui-previous-insurer [form]="form.controls.previous" />
        }
      </ui-section>
    </ui-price-page>
  `,
})
export default class PremiumDetailsComponent {
  private readonly nirvasa = inject(NirvasaService);

  protected readonly sum = SUM;
  protected readonly record = new OpenRecord(NIRVASA);
  protected readonly form = new FormGroup({
    autoRenewal: textControl(),
    isMoving: new FormControl('No', { nonNullable: true }),
    previous: new FormGroup(previousInsurerFields()),
  });
  protected readonly isMoving = toSignal(this.form.controls.isMoving.valueChanges);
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
      enter: (record, { autoRenewal, isMoving, previous }: Entries) => {
        record.autoRenewal = autoRenewal || undefined;
        record.existingInsurerData = isMoving === 'Yes' ? existingInsurerData(previous) : [];
      },
      send: (record) => this.nirvasa.calculatePremium(record),
      accept: takePrice,
    },
    lookUp: (record) => this.nirvasa.getQuote(record),
    form: this.form,
    sharing: {
      address: ({ insuredDetails, proposerDetails }, { name, mobile, email }) => {
        Object.assign(proposerDetails, { firstName: name, mobileNumber: mobile, emailId: email });
        const self = insuredDetails.find((one) => one.relationshipWithProposer === 'Self');
        if (self) self.firstName = name;
      },
      document: { productName: 'nirvasa', ways: ['email', 'download'] },
      link: {
        price: (record) => this.nirvasa.calculatePremium({ ...record, sendLinkToCustomer: 'Yes' }),
        send: (record) =>
          this.nirvasa.saveGProposerDetails({
            authenticationData: record.authenticationDetails,
            premium: NIRVASA.premium(record),
            quoteId: record.quoteId,
            emailId: record.proposerDetails.emailId,
            isOTPVerified: 'Not',
            referralStatus: '',
            sendLinktoCustomer: 'Yes',
            sendProposerForm: 'No',
            isOfflinePaymentDone: record.isOfflinePaymentDone,
          }),
      },
    },
    toGoOn: ({ autoRenewal }) => (autoRenewal ? [] : ['Please select if Auto Renewal is Required']),
    next: `${NIRVASA.root}/insured-details`,
  });

  constructor() {
    const { desk, form, record } = this;
    const { autoRenewal = '', existingInsurerData: existing } = record.value();
    askAfterYes(form.controls.isMoving, form.controls.previous);
    const entries = {
      autoRenewal,
      isMoving: existing.length ? 'Yes' : 'No',
      previous: previousInsurerIn(existing),
    };
    form.setValue(record.draft(entries, form));
    desk.reprice(); // a saved quote knows the price of one frequency only
  }

  protected choose(frequency: string): void {
    this.desk.changeAtKnownPrice(({ product }) => {
      product.installmentTerm = frequency as Frequency;
    });
  }
}
