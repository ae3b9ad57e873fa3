import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { SectionComponent } from '../../../common/look/section.component';
import { bankDetail, withBankDetails } from '../../../common/quote/bank-details';
import { CoversComponent } from '../../../common/quote/covers.component';
import { ManagerNameComponent } from '../../../common/quote/manager-name.component';
import { managerNameForm, requiredManagerFields } from '../../../common/quote/manager-name.form';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { QuotePricing } from '../../../common/quote/quote-pricing';
import {
  enterRenewal,
  RenewalComponent,
  renewalEntries,
  RenewalEntries,
  renewalForm,
  requiredRenewal,
} from '../../../common/quote/renewal.component';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { textForUser } from '../../../common/session/text-for-user';
import { ACCIDENT_PLAN } from '../accident-plan';
import { enterRecipient, takePrice } from '../accident.rules';
import { PersonalaccidentInsuranceService } from '../personalaccident-insurance.service';
import { BANK_CAMPAIGN } from '../plan.model';
import { PLAN_COVERS } from '../plan.rules';
import { sumsInWords } from '../summary-facts';
import { CoveredPeopleComponent } from './covered-people.component';

interface Entries {
  renewal: RenewalEntries;
  manager: { name: string; place: string };
}

@Component({
  selector: 'app-cover-selection',
  imports: [
    CoveredPeopleComponent,
    CoversComponent,
    ManagerNameComponent,
    MatButton,
    PricePageComponent,
    RenewalComponent,
    RouterLink,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the covers" [pricing]="pricing">
      <ui-section heading="Sum insured">
        @if (mayChangeSum) {
          <a head matButton [routerLink]="sumScreen" aria-label="Change: Sum insured">Change</a>
        }
        <strong class="num">{{ sumsInWords(record.value()) }}</strong>
      </ui-section>
      <app-covered-people [pricing]="pricing" />
      <ui-covers [pricing]="pricing" [covers]="covers" />
      @if (isOfBank) {
        <ui-section heading="Relationship manager" [hint]="managerHint">
          <ui-manager-name [form]="form.controls.manager" />
        </ui-section>
      }
      <ui-renewal [form]="form.controls.renewal" />
    </ui-price-page>
  `,
})
export default class CoverSelectionComponent {
  private readonly accident = inject(PersonalaccidentInsuranceService);
  private readonly plan = inject(ACCIDENT_PLAN);

  protected readonly covers = PLAN_COVERS;
  protected readonly managerHint = textForUser(
    '',
    'The person who looks after the customer at the bank',
  );
  protected readonly sumsInWords = sumsInWords;
  protected readonly sumScreen = `${this.plan.product.root}/get-quote`;
  protected readonly mayChangeSum = inject(SellerService).mayOpen(this.sumScreen);
  protected readonly record = new OpenRecord(this.plan.product);
  protected readonly isOfBank = this.record.value().campaignCode === BANK_CAMPAIGN;
  protected readonly form = new FormGroup({
    renewal: renewalForm(),
    manager: managerNameForm(),
  });
  private readonly needed = [
    ...(this.isOfBank ? requiredManagerFields(this.form.controls.manager) : []),
    requiredRenewal(this.form.controls.renewal),
  ];
  protected readonly pricing = new QuotePricing(this.record, {
    priceStep: {
      waiting: 'Getting the price',
      enter: (record, { manager, renewal }: Entries) => {
        enterRenewal(record, renewal);
        if (!this.isOfBank) return;
        const [name, place] = this.plan.managerRows;
        const rows = { [name]: manager.name.trim(), [place]: manager.place.trim() };
        // A saved quote tells nobody's: empty ones would erase what the back end has.
        if (!record.bankinfo && !Object.values(rows).some(Boolean)) return;
        record.bankinfo = withBankDetails(this.plan.managerRows, record.bankinfo, rows);
      },
      send: (record) => this.accident.calculatePremium(record),
      accept: takePrice,
    },
    form: this.form,
    sharing: {
      enterRecipient: enterRecipient,
      document: { productName: 'spb', methods: ['email', 'download'] },
      link: {
        backEnd: this.accident,
        requiredFields: this.needed,
        proposalDetails: ({ referalReason }) => ({ referralStatus: referalReason }),
      },
    },
    requiredToContinue: this.needed,
    next: `${this.plan.product.root}/insurer-details`,
  });

  constructor() {
    const { pricing, form, record } = this;
    const { bankinfo, price } = record.value();
    const [name, place] = this.plan.managerRows.map((row) => bankDetail(bankinfo, row));
    const entries = { renewal: renewalEntries(record.value()), manager: { name, place } };
    form.setValue(record.withDraft(entries, form));
    if (!price?.people.some((one) => one.baseCoverPremium)) pricing.reprice(); // a saved quote knows only the sum
  }
}
