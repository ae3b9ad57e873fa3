/*
 * Lets the seller adjust a top-up quote and see its price. The form holds other policies, manager
 * and loan, while the quote editor ties it to the sale: entries go into the record through
 * `applyPriceScreenEntries`, defaults are added, the premium is requested and the reply is
 * applied. The constructor disables the questions that don't fit the sale, then fills in the form,
 * and only then listens for changes. From there on, a changed employee answer leads to a new price
 * without a click.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { debounceTime } from 'rxjs';
import { DEDUCTIBLE_HINT } from '../../../../environments/insurer/benefits';
import { YesNo } from '../../../common/common.model';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { createFormSignal } from '../../../common/fields/control-state';
import { enableOrClearDetailsByAnswer } from '../../../common/fields/enable-after-yes';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { required } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { CoversComponent } from '../../../common/quote/covers.component';
import {
  createManagerCodeForm,
  getRequiredManagerCodeField,
  ManagerCodeComponent,
} from '../../../common/quote/manager-code.component';
import { OtherPoliciesComponent } from '../../../common/quote/other-policies.component';
import {
  createOtherPoliciesForm,
  toOtherPolicyDetails,
} from '../../../common/quote/other-policies.form';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { TermChoiceComponent } from '../../../common/quote/term-choice.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { AutoRenewalComponent } from '../../shared/auto-renewal.component';
import { getSumInsuredHint } from '../../shared/cover-type';
import { withReferralReasonReset } from '../../shared/health-price';
import { applyRecipientToProposer, getPriceBlockerMessage } from '../../shared/price-screen';
import { TOP_UP_EDITION, TOP_UP_PRODUCT } from '../edition';
import { isBoughtByGroupEmployee } from '../varel-topup.model';
import { applyPriceAndDates, isSoldByBank, setPriceRequestDefaults } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';
import {
  applyPriceScreenEntries,
  getPriceScreenEntries,
  PriceScreenEntries,
} from './premium.rules';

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
    <ui-price-page title="Choose the cover" linksOnPage="covered" [quoteEditor]="quoteEditor">
      <ui-benefits-button [product]="currentSale.productWithTermsAndOffers()" />
      @if (topUpEdition.deductibleChoice.options(currentSale.value()).length > 1) {
        <ui-priced-sum
          heading="Deductible"
          [hint]="deductibleHint"
          [quoteEditor]="quoteEditor"
          [sumChoice]="topUpEdition.deductibleChoice"
        />
        <ui-priced-sum
          [hint]="getSumInsuredHint(currentSale.value())"
          [quoteEditor]="quoteEditor"
          [sumChoice]="topUpEdition.sumInsuredChoice"
        />
      }
      @if (quoteEditor.termOptions().length > 1) {
        <ui-term-choice [quoteEditor]="quoteEditor" />
      }
      <ui-covers [quoteEditor]="quoteEditor" [covers]="topUpEdition.covers" />

      <ui-section heading="Other policies">
        <ui-other-policies [form]="priceScreenForm.controls.others" />
      </ui-section>
      @if (asksForManagerCode) {
        <ui-section heading="Relationship manager">
          <ui-manager-code
            [form]="priceScreenForm.controls.manager"
            [isOptional]="!requiresManagerCode"
          />
          @if (priceScreenForm.controls.loan.enabled) {
            <ui-choice
              class="line"
              label="Does the customer have a loan with the bank?"
              [control]="priceScreenForm.controls.loan"
            />
            @if (loanAnswer() === 'Yes') {
              <ui-text label="Loan number" [control]="priceScreenForm.controls.loanNumber" />
            }
          }
        </ui-section>
      }
      @if (isSoldByBank) {
        <app-auto-renewal [quoteEditor]="quoteEditor" />
      }
    </ui-price-page>
  `,
})
export default class VarelTopupPremiumComponent {
  private readonly varelTopUpService = inject(VarelTopupService);

  protected readonly topUpEdition = inject(TOP_UP_EDITION);
  protected readonly deductibleHint = DEDUCTIBLE_HINT;
  /**
   * Templates can reach only members of the class, so the imported function is exposed as one.
   */
  protected readonly getSumInsuredHint = getSumInsuredHint;

  protected readonly currentSale = new CurrentSale(inject(TOP_UP_PRODUCT));
  private readonly isBoughtByGroupEmployee = isBoughtByGroupEmployee(this.currentSale.value());
  protected readonly isSoldByBank = isSoldByBank(this.currentSale.value());
  protected readonly asksForManagerCode = this.currentSale.isBankUser();
  /**
   * The edition's rule has no effect for other users, because they don't see the manager's field.
   */
  protected readonly requiresManagerCode =
    this.asksForManagerCode && this.topUpEdition.requiresManagerCode;
  /**
   * The controls have the same keys as `PriceScreenEntries`. `setValue` in the constructor throws
   * if a key is missing on either side, and this includes disabled controls.
   */
  protected readonly priceScreenForm = new FormGroup({
    others: createOtherPoliciesForm(),
    manager: createManagerCodeForm([]),
    loan: textControl(),
    loanNumber: textControl(required('Enter the loan number')),
  });
  /**
   * The template shows the loan number by this signal, so that the field appears as soon as the
   * answer is "Yes".
   */
  protected readonly loanAnswer = createFormSignal(
    this.priceScreenForm,
    ({ controls }) => controls.loan.value,
  );
  /**
   * Uses the form and `requiresManagerCode`, so it has to be initialized after them. The manager's
   * code is listed among the fields required to continue, not returned as an error of the price
   * step, so prices can be requested without it.
   */
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the prices',
      // `applyPriceScreenEntries` takes just `previousInsurerFields` from the edition.
      applyEntries: (record, entries: PriceScreenEntries) =>
        applyPriceScreenEntries(record, entries, this.topUpEdition),
      // Reports no errors of its own and only completes the record for the request.
      prepareAndValidate: (record) => {
        setPriceRequestDefaults(record);
        return [];
      },
      send: (record) => this.varelTopUpService.calculatePremium(record),
      applyReply: withReferralReasonReset(applyPriceAndDates),
    },
    getMissingChoiceMessage: getPriceBlockerMessage,
    termChoice: this.topUpEdition.termChoice,
    form: this.priceScreenForm,
    requiresCompleteFormToShare: this.topUpEdition.sharesOnlyCompleted,
    sharing: {
      applyRecipient: applyRecipientToProposer,
      ...this.topUpEdition.createSharingSettings(this.currentSale.value(), this.varelTopUpService),
    },
    fieldsRequiredToContinue: this.requiresManagerCode
      ? [getRequiredManagerCodeField(this.priceScreenForm.controls.manager)]
      : [],
    next: `${this.currentSale.product.root}/insurer-details`,
  });

  constructor() {
    const { priceScreenForm, currentSale } = this;
    // `||=` fills in a missing or empty choice only, so a recorded "No" survives reopening the
    // page.
    if (this.isSoldByBank) currentSale.editRecord((copy) => (copy.autoRenewal ||= 'Yes'));
    if (!this.asksForManagerCode) priceScreenForm.controls.manager.disable();
    // Looks at a new record, because in the current one an undefined value can also mean that the
    // question wasn't answered yet.
    const asksForLoan = currentSale.product.newRecord().isLoanApplicable !== undefined;
    if (!asksForLoan) priceScreenForm.controls.loan.disable();
    if (this.asksForManagerCode)
      enableOrClearDetailsByAnswer(
        priceScreenForm.controls.loan,
        priceScreenForm.controls.loanNumber,
      );
    else priceScreenForm.controls.loanNumber.disable(); // without a manager, there is no question about a loan
    // Employees of group companies always get the employee discount, so they can't change this answer.
    if (this.isBoughtByGroupEmployee) priceScreenForm.controls.others.controls.isEmployee.disable();
    // Comes before the subscription below, so filling in the form doesn't count as a change by the
    // user. Disabled controls get their values here too, such as the employee answer of a group
    // employee.
    priceScreenForm.setValue(
      currentSale.restoreAndTrackDraft(getPriceScreenEntries(currentSale.value()), priceScreenForm),
    );
    // One term without a price is enough: if the quote offers three terms and only the first has a
    // price, all are requested again. A price of 0 counts as missing.
    if (this.quoteEditor.termOptions().some(({ price }) => !price)) this.quoteEditor.updatePrice(); // a saved quote has only one price
    // Waits for a pause of 400 ms, so an employee number typed without such a pause leads to one
    // check instead of one for each digit. `takeUntilDestroyed` without an argument needs the
    // injection context, which the constructor provides.
    priceScreenForm.controls.others.valueChanges
      .pipe(debounceTime(400), takeUntilDestroyed())
      .subscribe(() => this.repriceIfEmployeeAnswerChanged());
  }

  /**
   * Compares the employee answer in the form with the one in the record, and requests a price only
   * if the answer is complete and differs. Changes to the other fields of the group also end up
   * here, but they stop at this comparison.
   */
  private repriceIfEmployeeAnswerChanged(): void {
    const { quoteEditor, currentSale } = this;
    // `value` would leave out the employee answer when its control is disabled, and `getRawValue`
    // includes it.
    const { others: otherPolicies } = this.priceScreenForm.getRawValue();
    const { employeeNumber, isEmployee } = otherPolicies;
    // No answer is incomplete, and so is a "Yes" without a number. A "No" is complete by itself.
    const isEmployeeAnswerIncomplete = !isEmployee || (isEmployee === 'Yes' && !employeeNumber);
    const { calculatePremiumData, insuredDetailsData } = currentSale.value();
    // The employee number is read from the first policy of the first insured person. If there are
    // no policies, the variable is undefined and its number counts as different.
    const [otherPolicyBefore] = insuredDetailsData[0].otherInsurancePolicyDetails ?? [];
    // The last price can be for an incomplete employee number, because a price is requested after each pause in typing.
    const isEmployeeNumberInPrice =
      isEmployee === 'No' || otherPolicyBefore?.employeeNumber === employeeNumber;
    // Both parts have to match. With "Yes" and number 12 in the record and "Yes" and 123 in the
    // form, the answer is the same but the number isn't, so a new price is needed. With "No" on
    // both sides, a leftover number makes no difference.
    const isAnswerInPrice =
      calculatePremiumData.isKVEmployee === isEmployee && isEmployeeNumberInPrice;
    const isContinueRequestRunning = currentSale.isPriceCurrent() && !!currentSale.busyText(); // that request includes the answer
    if (
      isEmployeeAnswerIncomplete ||
      isAnswerInPrice ||
      isContinueRequestRunning ||
      quoteEditor.hasLockedPlan()
    )
      return;
    // Stores the answer together with the policy details, because the next check compares against
    // both. If one were left out, later edits in the group would request the same price again.
    quoteEditor.changeAndReprice((copy) => {
      // The cast relies on the check above, which has already returned for an empty answer.
      copy.calculatePremiumData.isKVEmployee = isEmployee as YesNo;
      copy.insuredDetailsData[0].otherInsurancePolicyDetails = toOtherPolicyDetails(otherPolicies);
    });
  }
}
