import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { SectionComponent } from '../../../common/look/section.component';
import { bankRow, withBankRows } from '../../../common/quote/bank-rows';
import { CoversComponent } from '../../../common/quote/covers.component';
import { ManagerNameComponent } from '../../../common/quote/manager-name.component';
import { managerNameForm, neededOfManager } from '../../../common/quote/manager-name.form';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import {
  enterRenewal,
  neededOfRenewal,
  RenewalComponent,
  renewalEntries,
  RenewalEntries,
  renewalForm,
} from '../../../common/quote/renewal.component';
import { OpenRecord } from '../../../common/record/open-record';
import { toReader } from '../../../common/session/reader';
import { SellerService } from '../../../common/session/seller.service';
import { addressTo, takePrice } from '../accident.rules';
import { PersonalaccidentInsuranceService } from '../personalaccident-insurance.service';
import { PLAN } from '../plan';
import { CAMPAIGN } from '../plan.model';
import { COVERS } from '../plan.rules';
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
    <ui-price-page title="Choose the covers" [desk]="desk">
      <ui-section heading="Sum insured">
        @if (mayChangeSum) {
          <a head matButton [routerLink]="sumScreen" aria-label="Change: Sum insured">Change</a>
        }
        <strong class="num">{{ sumsInWords(record.value()) }}</strong>
      </ui-section>
      <app-covered-people [desk]="desk" />
      <ui-covers [desk]="desk" [covers]="covers" />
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
  private readonly plan = inject(PLAN);

  protected readonly covers = COVERS;
  protected readonly managerHint = toReader(
    '',
    'The person who looks after the customer at the bank',
  );
  protected readonly sumsInWords = sumsInWords;
  protected readonly sumScreen = `${this.plan.product.root}/get-quote`;
  protected readonly mayChangeSum = inject(SellerService).mayOpen(this.sumScreen);
  protected readonly record = new OpenRecord(this.plan.product);
  protected readonly isOfBank = this.record.value().campaignCode === CAMPAIGN;
  protected readonly form = new FormGroup({
    renewal: renewalForm(),
    manager: managerNameForm(),
  });
  private readonly needed = [
    ...(this.isOfBank ? neededOfManager(this.form.controls.manager) : []),
    neededOfRenewal(this.form.controls.renewal),
  ];
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the price',
      enter: (record, { manager, renewal }: Entries) => {
        enterRenewal(record, renewal);
        if (!this.isOfBank) return;
        const [name, place] = this.plan.managerRows;
        const rows = { [name]: manager.name.trim(), [place]: manager.place.trim() };
        // A saved quote tells nobody's: empty ones would erase what the back end has.
        if (!record.bankinfo && !Object.values(rows).some(Boolean)) return;
        record.bankinfo = withBankRows(this.plan.managerRows, record.bankinfo, rows);
      },
      send: (record) => this.accident.calculatePremium(record),
      accept: takePrice,
    },
    form: this.form,
    sharing: {
      address: addressTo,
      document: { productName: 'spb', ways: ['email', 'download'] },
      link: {
        backEnd: this.accident,
        needed: this.needed,
        proposal: ({ referalReason }) => ({ referralStatus: referalReason }),
      },
    },
    toGoOn: this.needed,
    next: `${this.plan.product.root}/insurer-details`,
  });

  constructor() {
    const { desk, form, record } = this;
    const { bankinfo, price } = record.value();
    const [name, place] = this.plan.managerRows.map((row) => bankRow(bankinfo, row));
    const entries = { renewal: renewalEntries(record.value()), manager: { name, place } };
    form.setValue(record.draft(entries, form));
    if (!price?.people.some((one) => one.baseCoverPremium)) desk.reprice(); // a saved quote knows only the sum
  }
}
