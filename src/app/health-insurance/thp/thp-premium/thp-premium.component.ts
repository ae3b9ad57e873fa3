import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { askAfterYes } from '../../../common/fields/ask-after-yes';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { follow } from '../../../common/fields/control-state';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { filled } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { CoveredComponent } from '../../../common/page/covered.component';
import { CoversComponent } from '../../../common/quote/covers.component';
import { ManagerCodeComponent, managerForm } from '../../../common/quote/manager-code.component';
import { OtherPoliciesComponent } from '../../../common/quote/other-policies.component';
import { otherPoliciesForm } from '../../../common/quote/other-policies.form';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoice } from '../../../common/quote/priced-choice';
import { PricedChoiceComponent } from '../../../common/quote/priced-choice.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { TermsComponent } from '../../../common/quote/terms.component';
import { OpenRecord } from '../../../common/record/open-record';
import { AutoRenewalComponent } from '../../shared/auto-renewal.component';
import { sumHint } from '../../shared/cover-type';
import { HOSPITAL_CASH } from '../../shared/covers';
import { takingZone } from '../../shared/health-price';
import { paymentsChoice } from '../../shared/price-choices';
import { missingForPrice, openPrices, wouldShorten } from '../../shared/price-screen';
import { COVERS } from '../covers';
import { ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import { prepareForPrice, takePrice } from '../thp.rules';
import { ThpserviceService } from '../thp.service';
import { discountsForm, GroupDiscountsComponent } from './group-discounts.component';
import { enter, entriesOf, PLAN, SUM, TERM } from './premium.rules';

@Component({
  selector: 'app-thp-premium',
  imports: [
    AutoRenewalComponent,
    ChoiceComponent,
    CoveredComponent,
    CoversComponent,
    GroupDiscountsComponent,
    ManagerCodeComponent,
    OtherPoliciesComponent,
    PolicyTermsComponent,
    PricedChoiceComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
    TermsComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the plan" pageLinks="covered, terms" [desk]="desk">
      <ui-priced-choice
        heading="Plan"
        hint="Supreme and Elite can be upgraded"
        [desk]="desk"
        [choice]="plan"
        [disabled]="desk.locked()"
      >
        <ui-covered [product]="record.product" />
        <ui-policy-terms [document]="record.product.terms!" />
      </ui-priced-choice>
      <ui-priced-sum [hint]="sumHint(record.value())" [desk]="desk" [choice]="sum" />
      <ui-terms [desk]="desk" />
      <ui-covers [desk]="desk" [covers]="covers" />
      <ui-priced-choice
        heading="Payments a year"
        [desk]="desk"
        [choice]="payments"
        [disabled]="desk.locked() && wouldShorten(record.value())"
      />
      <app-group-discounts [desk]="desk" [form]="form.controls.discounts" />

      <ui-section heading="Previous insurer">
        <ui-other-policies [form]="form.controls.others" />
      </ui-section>
      @if (isAtBank) {
        <ui-section heading="Relationship manager">
          <ui-manager-code [form]="form.controls.manager" />
          <ui-text label="Customer's account number (optional)" [control]="form.controls.account" />
        </ui-section>
        <app-auto-renewal [desk]="desk" />
        <ui-section heading="Loan">
          <ui-choice
            class="line"
            label="Is the policy for a loan from the bank?"
            [control]="form.controls.loan.controls.isForLoan"
          />
          @if (isForLoan() === 'Yes') {
            <ui-text label="Loan number" [control]="form.controls.loan.controls.number" />
          }
        </ui-section>
      }
    </ui-price-page>
  `,
})
export default class ThpPremiumComponent {
  private readonly thp = inject(ThpserviceService);

  protected readonly plan = PLAN;
  protected readonly sum = SUM;
  protected readonly sumHint = sumHint;
  protected readonly covers = COVERS;
  protected readonly wouldShorten = wouldShorten;
  protected readonly payments: PricedChoice<ThpPolicyModel> = paymentsChoice();

  protected readonly record = new OpenRecord(THP);
  protected readonly isAtBank = this.record.isBankUser();
  protected readonly form = new FormGroup({
    others: otherPoliciesForm(),
    discounts: discountsForm(),
    manager: managerForm(),
    account: textControl(),
    loan: new FormGroup({
      isForLoan: new FormControl('No', { nonNullable: true }),
      number: textControl(filled('Enter the loan number')),
    }),
  });
  protected readonly isForLoan = follow(
    this.form.controls.loan,
    ({ controls }) => controls.isForLoan.value,
  );
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the prices',
      enter,
      prepare: prepareForPrice,
      send: (record) => this.thp.calculatePremium(record),
      accept: takingZone(takePrice),
    },
    missing: missingForPrice,
    term: TERM,
    form: this.form,
    sharing: {
      document: { productName: 'tessel', ways: ['email', 'download'], mail: {} },
    },
    next: `${THP.root}/insurer-details`,
  });

  constructor() {
    const { form, record } = this;
    const { loan, manager, others } = form.controls;
    // The discounts ask for both.
    others.controls.hasPolicy.disable();
    others.controls.isEmployee.disable();
    if (this.isAtBank) {
      askAfterYes(loan.controls.isForLoan, loan.controls.number);
    } else {
      loan.disable();
      manager.disable();
    }
    const known = entriesOf(record.value());
    const typed = record.draft(known, form);
    // The record has a discount only once it is priced: one that was switched without a price is as it was.
    const { customer, employee, isCustomer, isEmployee } = known.discounts;
    const { discounts } = typed;
    form.setValue({
      ...typed,
      discounts: {
        ...discounts,
        ...(discounts.isCustomer !== isCustomer && { isCustomer, customer }),
        ...(discounts.isEmployee !== isEmployee && { isEmployee, employee }),
      },
    });
    openPrices(this.desk);
    if (record.value().startsWithHospitalCash) this.startWithHospitalCash();
  }

  /** Only once: who has switched it off does not want it. */
  private startWithHospitalCash(): void {
    this.record.change((record) => delete record.startsWithHospitalCash);
    this.desk.turn(HOSPITAL_CASH, true);
  }
}
