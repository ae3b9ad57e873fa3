import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { SectionComponent } from '../../../common/look/section.component';
import { getBankDetail, withBankDetails } from '../../../common/quote/bank-details';
import { CoversComponent } from '../../../common/quote/covers.component';
import { ManagerNameComponent } from '../../../common/quote/manager-name.component';
import {
  createManagerNameForm,
  requiredManagerFields,
} from '../../../common/quote/manager-name.form';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { QuotePricing } from '../../../common/quote/quote-pricing';
import {
  applyRenewalEntries,
  createRenewalForm,
  readRenewalEntries,
  RenewalComponent,
  RenewalEntries,
  requiredAutoRenewalField,
} from '../../../common/quote/renewal.component';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { textForUser } from '../../../common/session/text-for-user';
import { ACCIDENT_PLAN } from '../accident-plan';
import { applyPrice, applyRecipient } from '../accident.rules';
import { PersonalaccidentInsuranceService } from '../personalaccident-insurance.service';
import { BANK_CAMPAIGN_CODE } from '../plan.model';
import { PLAN_COVERS } from '../plan.rules';
import { sumsInsuredText } from '../summary-facts';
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
        @if (canChangeSumInsured) {
          <a head matButton [routerLink]="firstFormAddress" aria-label="Change: Sum insured"
            >Change</a
          >
        }
        <strong class="num">{{ sumsInsuredText(record.value()) }}</strong>
      </ui-section>
      <app-covered-people [pricing]="pricing" />
      <ui-covers [pricing]="pricing" [covers]="planCovers" />
      @if (isBankSale) {
        <ui-section heading="Relationship manager" [hint]="managerHint">
          <ui-manager-name [form]="renewalAndManagerForm.controls.manager" />
        </ui-section>
      }
      <ui-renewal [form]="renewalAndManagerForm.controls.renewal" />
    </ui-price-page>
  `,
})
export default class CoverSelectionComponent {
  private readonly accidentService = inject(PersonalaccidentInsuranceService);
  private readonly accidentPlan = inject(ACCIDENT_PLAN);

  protected readonly planCovers = PLAN_COVERS;
  protected readonly managerHint = textForUser(
    '',
    'The person who looks after the customer at the bank',
  );
  protected readonly sumsInsuredText = sumsInsuredText;
  protected readonly firstFormAddress = `${this.accidentPlan.product.root}/get-quote`;
  protected readonly canChangeSumInsured = inject(SellerService).canOpenAddress(
    this.firstFormAddress,
  );
  protected readonly record = new OpenRecord(this.accidentPlan.product);
  protected readonly isBankSale = this.record.value().campaignCode === BANK_CAMPAIGN_CODE;
  protected readonly renewalAndManagerForm = new FormGroup({
    renewal: createRenewalForm(),
    manager: createManagerNameForm(),
  });
  private readonly requiredFields = [
    ...(this.isBankSale ? requiredManagerFields(this.renewalAndManagerForm.controls.manager) : []),
    requiredAutoRenewalField(this.renewalAndManagerForm.controls.renewal),
  ];
  protected readonly pricing = new QuotePricing(this.record, {
    priceStep: {
      busyText: 'Getting the price',
      applyEntries: (record, { manager, renewal }: Entries) => {
        applyRenewalEntries(record, renewal);
        if (!this.isBankSale) return;
        const [nameRow, placeRow] = this.accidentPlan.managerRowNames;
        const rows = { [nameRow]: manager.name.trim(), [placeRow]: manager.place.trim() };
        // Saved quotes omit the manager, so the form may be empty. Empty rows would delete the manager at the back end.
        if (!record.bankinfo && !Object.values(rows).some(Boolean)) return;
        record.bankinfo = withBankDetails(this.accidentPlan.managerRowNames, record.bankinfo, rows);
      },
      send: (record) => this.accidentService.calculatePremium(record),
      applyReply: applyPrice,
    },
    form: this.renewalAndManagerForm,
    sharing: {
      applyRecipient: applyRecipient,
      document: { productName: 'spb', methods: ['email', 'download'] },
      link: {
        backEnd: this.accidentService,
        requiredFields: this.requiredFields,
        proposalDetails: ({ referalReason }) => ({ referralStatus: referalReason }),
      },
    },
    fieldsRequiredToContinue: this.requiredFields,
    next: `${this.accidentPlan.product.root}/insurer-details`,
  });

  constructor() {
    const { pricing, renewalAndManagerForm, record } = this;
    const { bankinfo, price } = record.value();
    const [name, place] = this.accidentPlan.managerRowNames.map((row) =>
      getBankDetail(bankinfo, row),
    );
    const entries = { renewal: readRenewalEntries(record.value()), manager: { name, place } };
    renewalAndManagerForm.setValue(record.withDraft(entries, renewalAndManagerForm));
    if (!price?.people.some((person) => person.baseCoverPremium)) pricing.updatePrice(); // a saved quote may lack the price of each person
  }
}
