import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { debounceTime } from 'rxjs';
import { DEDUCTIBLE } from '../../../../environments/insurer/benefits';
import { YesNo } from '../../../common/common.model';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { formSignal } from '../../../common/fields/control-state';
import { enableDetailsByAnswer } from '../../../common/fields/enable-after-yes';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { required } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { CoversComponent } from '../../../common/quote/covers.component';
import {
  ManagerCodeComponent,
  managerCodeForm,
  requiredManagerCode,
} from '../../../common/quote/manager-code.component';
import { OtherPoliciesComponent } from '../../../common/quote/other-policies.component';
import {
  otherInsurancePolicyDetails,
  otherPoliciesForm,
} from '../../../common/quote/other-policies.form';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { QuotePricing } from '../../../common/quote/quote-pricing';
import { TermChoiceComponent } from '../../../common/quote/term-choice.component';
import { OpenRecord } from '../../../common/record/open-record';
import { AutoRenewalComponent } from '../../shared/auto-renewal.component';
import { sumInsuredHint } from '../../shared/cover-type';
import { withZoneUpdate } from '../../shared/health-price';
import { applyRecipient, priceBlockerMessage } from '../../shared/price-screen';
import { TOP_UP_EDITION, TOP_UP_PRODUCT } from '../edition';
import { isGroupCompanySale } from '../varel-topup.model';
import { applyPrice, completePriceFields, isSoldByBank } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';
import { applyPremiumEntries, premiumEntries, PremiumEntries } from './premium.rules';

@Component({
  selector: 'app-varel-topup-premium',
  imports: [
    AutoRenewalComponent,
    ChoiceComponent,
    BenefitsButtonComponent,
    CoversComponent,
    ManagerCodeComponent,
    OtherPoliciesComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
    TermChoiceComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the cover" pageLinks="covered" [pricing]="pricing">
      <ui-benefits-button [product]="record.termsAndOffers()" />
      @if (edition.deductibleChoice.options(record.value()).length > 1) {
        <ui-priced-sum
          heading="Deductible"
          [hint]="deductibleHint"
          [pricing]="pricing"
          [choice]="edition.deductibleChoice"
        />
        <ui-priced-sum
          [hint]="sumInsuredHint(record.value())"
          [pricing]="pricing"
          [choice]="edition.sumInsuredChoice"
        />
      }
      @if (pricing.termOptions().length > 1) {
        <ui-term-choice [pricing]="pricing" />
      }
      <ui-covers [pricing]="pricing" [covers]="edition.covers" />

      <ui-section heading="Other policies">
        <ui-other-policies [form]="form.controls.others" />
      </ui-section>
      @if (asksForManager) {
        <ui-section heading="Relationship manager">
          <ui-manager-code [form]="form.controls.manager" [optional]="!requiresManagerCode" />
          @if (form.controls.loan.enabled) {
            <ui-choice
              class="line"
              label="Does the customer have a loan with the bank?"
              [control]="form.controls.loan"
            />
            @if (loanAnswer() === 'Yes') {
              <ui-text label="Loan number" [control]="form.controls.loanNumber" />
            }
          }
        </ui-section>
      }
      @if (isSoldByBank) {
        <app-auto-renewal [pricing]="pricing" />
      }
    </ui-price-page>
  `,
})
export default class VarelTopupPremiumComponent {
  private readonly varelTopUpService = inject(VarelTopupService);

  protected readonly edition = inject(TOP_UP_EDITION);
  protected readonly deductibleHint = DEDUCTIBLE;
  protected readonly sumInsuredHint = sumInsuredHint;

  protected readonly record = new OpenRecord(inject(TOP_UP_PRODUCT));
  private readonly isGroupCompanySale = isGroupCompanySale(this.record.value());
  protected readonly isSoldByBank = isSoldByBank(this.record.value());
  protected readonly asksForManager = this.record.isBankUser();
  protected readonly requiresManagerCode = this.asksForManager && this.edition.requiresManagerCode;
  protected readonly form = new FormGroup({
    others: otherPoliciesForm(),
    manager: managerCodeForm([]),
    loan: textControl(),
    loanNumber: textControl(required('Enter the loan number')),
  });
  protected readonly loanAnswer = formSignal(this.form, ({ controls }) => controls.loan.value);
  protected readonly pricing = new QuotePricing(this.record, {
    priceStep: {
      busyText: 'Getting the prices',
      applyEntries: (record, entries: PremiumEntries) =>
        applyPremiumEntries(record, entries, this.edition),
      prepare: completePriceFields,
      send: (record) => this.varelTopUpService.calculatePremium(record),
      applyReply: withZoneUpdate(applyPrice),
    },
    missingChoice: priceBlockerMessage,
    term: this.edition.termChoice,
    form: this.form,
    sharesOnlyCompleted: this.edition.sharesOnlyCompleted,
    sharing: {
      applyRecipient: applyRecipient,
      ...this.edition.sharingSettings(this.record.value(), this.varelTopUpService),
    },
    requiredToContinue: this.requiresManagerCode
      ? [requiredManagerCode(this.form.controls.manager)]
      : [],
    next: `${this.record.product.root}/insurer-details`,
  });

  constructor() {
    const { form, record } = this;
    if (this.isSoldByBank) record.change((copy) => (copy.autoRenewal ||= 'Yes'));
    if (!this.asksForManager) form.controls.manager.disable();
    const asksForLoan = record.product.newRecord().isLoanApplicable !== undefined;
    if (!asksForLoan) form.controls.loan.disable();
    if (this.asksForManager) enableDetailsByAnswer(form.controls.loan, form.controls.loanNumber);
    else form.controls.loanNumber.disable(); // without a manager, there is no question about a loan
    // The price for these customers always has the employee discount.
    if (this.isGroupCompanySale) form.controls.others.controls.isEmployee.disable();
    form.setValue(record.withDraft(premiumEntries(record.value()), form));
    if (this.pricing.termOptions().some(({ price }) => !price)) this.pricing.updatePrice(); // a saved quote has only one price
    form.controls.others.valueChanges
      .pipe(debounceTime(400), takeUntilDestroyed())
      .subscribe(() => this.repriceForEmployee());
  }

  /** Updates the price when an employee number is entered, because the insurer's employees pay less. */
  private repriceForEmployee(): void {
    const { pricing, record } = this;
    const { others: otherPolicies } = this.form.getRawValue();
    const { employeeNumber, isEmployee } = otherPolicies;
    const isIncomplete = !isEmployee || (isEmployee === 'Yes' && !employeeNumber);
    const { calculatePremiumData, insuredDetailsData } = record.value();
    const [otherPolicyBefore] = insuredDetailsData[0].otherInsurancePolicyDetails ?? [];
    // After a pause in typing, the price can be for an incomplete number.
    const isNumberComplete =
      isEmployee === 'No' || otherPolicyBefore?.employeeNumber === employeeNumber;
    const isPriced = calculatePremiumData.isKVEmployee === isEmployee && isNumberComplete;
    const isPricingOnContinue = record.isPriceCurrent() && !!record.busyText(); // that request includes the answer
    if (isIncomplete || isPriced || isPricingOnContinue || pricing.isLocked()) return;
    pricing.changeRecord((copy) => {
      copy.calculatePremiumData.isKVEmployee = isEmployee as YesNo;
      copy.insuredDetailsData[0].otherInsurancePolicyDetails =
        otherInsurancePolicyDetails(otherPolicies);
    });
  }
}
