/*
 * Runs the screen where the plan, sum insured, term, covers, payments and discounts of a THP sale
 * are chosen and priced. One `QuoteEditor` ties it together: it holds the sale, the form and a
 * price step that applies the entries, sets the term fields, calls the service and applies the
 * reply. The child components that change the quote all receive this editor. The constructor's
 * order matters: it first disables questions that don't apply, then fills the form from the record
 * and the draft, and only then loads prices and switches on hospital cash.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { createFormSignal } from '../../../common/fields/control-state';
import { enableOrClearDetailsByAnswer } from '../../../common/fields/enable-after-yes';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { required } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { CoversComponent } from '../../../common/quote/covers.component';
import {
  createManagerCodeForm,
  ManagerCodeComponent,
} from '../../../common/quote/manager-code.component';
import { OtherPoliciesComponent } from '../../../common/quote/other-policies.component';
import { createOtherPoliciesForm } from '../../../common/quote/other-policies.form';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoice } from '../../../common/quote/priced-choice';
import { PricedChoiceComponent } from '../../../common/quote/priced-choice.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { TermChoiceComponent } from '../../../common/quote/term-choice.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { AutoRenewalComponent } from '../../shared/auto-renewal.component';
import { getSumInsuredHint } from '../../shared/cover-type';
import { HOSPITAL_CASH } from '../../shared/covers';
import { withReferralReasonReset } from '../../shared/health-price';
import { createPaymentsPerYearChoice } from '../../shared/price-choices';
import {
  getPriceBlockerMessage,
  setDefaultsAndLoadMissingPrices,
  wouldInstalmentsShortenTerm,
} from '../../shared/price-screen';
import { COVERS } from '../covers';
import { ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import { applyTesselPriceAndDates, setTermAndInstalmentFields } from '../thp.rules';
import { ThpserviceService } from '../thp.service';
import { createGroupDiscountsForm, GroupDiscountsComponent } from './group-discounts.component';
import {
  applyPriceScreenEntries,
  getPriceScreenEntries,
  PLAN_CHOICE,
  SUM_INSURED_CHOICE,
  TERM_CHOICE,
} from './premium.rules';

@Component({
  selector: 'app-thp-premium',
  imports: [
    AutoRenewalComponent,
    ChoiceComponent,
    BenefitsButtonComponent,
    CoversComponent,
    GroupDiscountsComponent,
    ManagerCodeComponent,
    OtherPoliciesComponent,
    PolicyTermsComponent,
    PricedChoiceComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
    TermChoiceComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the plan" linksOnPage="covered, terms" [quoteEditor]="quoteEditor">
      <ui-priced-choice
        heading="Plan"
        hint="Supreme and Elite can be upgraded"
        [quoteEditor]="quoteEditor"
        [pricedChoice]="planChoice"
        [disabled]="quoteEditor.hasLockedPlan()"
      >
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
      </ui-priced-choice>
      <ui-priced-sum
        [hint]="getSumInsuredHint(currentSale.value())"
        [quoteEditor]="quoteEditor"
        [sumChoice]="sumInsuredChoice"
      />
      <ui-term-choice [quoteEditor]="quoteEditor" />
      <ui-covers [quoteEditor]="quoteEditor" [covers]="covers" />
      <ui-priced-choice
        heading="Payments a year"
        [quoteEditor]="quoteEditor"
        [pricedChoice]="paymentsPerYearChoice"
        [disabled]="quoteEditor.hasLockedPlan() && wouldInstalmentsShortenTerm(currentSale.value())"
      />
      <app-group-discounts
        [quoteEditor]="quoteEditor"
        [discountsForm]="priceScreenForm.controls.discounts"
      />

      <ui-section heading="Previous insurer">
        <ui-other-policies [form]="priceScreenForm.controls.others" />
      </ui-section>
      @if (isBankUser) {
        <ui-section heading="Relationship manager">
          <ui-manager-code [form]="priceScreenForm.controls.manager" />
          <ui-text
            label="Customer's account number (optional)"
            [control]="priceScreenForm.controls.account"
          />
        </ui-section>
        <app-auto-renewal [quoteEditor]="quoteEditor" />
        <ui-section heading="Loan">
          <ui-choice
            class="line"
            label="Is the policy for a loan from the bank?"
            [control]="priceScreenForm.controls.loan.controls.isForLoan"
          />
          @if (loanAnswer() === 'Yes') {
            <ui-text
              label="Loan number"
              [control]="priceScreenForm.controls.loan.controls.number"
            />
          }
        </ui-section>
      }
    </ui-price-page>
  `,
})
export default class ThpPremiumComponent {
  private readonly thpService = inject(ThpserviceService);

  /**
   * A template can only reach members of its class, so the imported choices and functions are
   * repeated as fields.
   */
  protected readonly planChoice = PLAN_CHOICE;
  protected readonly sumInsuredChoice = SUM_INSURED_CHOICE;
  protected readonly getSumInsuredHint = getSumInsuredHint;
  protected readonly covers = COVERS;
  /**
   * The template disables the payments choice only if this returns true and the plan is locked. A
   * locked plan alone leaves the choice open.
   */
  protected readonly wouldInstalmentsShortenTerm = wouldInstalmentsShortenTerm;
  protected readonly paymentsPerYearChoice: PricedChoice<ThpPolicyModel> =
    createPaymentsPerYearChoice();

  protected readonly currentSale = new CurrentSale(THP);
  /**
   * Read once. The template uses it to show the manager, renewal and loan sections, and the
   * constructor uses it to decide which groups of the form take part.
   */
  protected readonly isBankUser = this.currentSale.isBankUser();
  /**
   * Mirrors `PriceScreenEntries`. A new control here also needs an entry there, a value from
   * `getPriceScreenEntries` and a line in `applyPriceScreenEntries`, or its answer won't reach the
   * record.
   */
  protected readonly priceScreenForm = new FormGroup({
    others: createOtherPoliciesForm(),
    discounts: createGroupDiscountsForm(),
    manager: createManagerCodeForm(),
    account: textControl(),
    loan: new FormGroup({
      isForLoan: new FormControl('No', { nonNullable: true }),
      number: textControl(required('Enter the loan number')),
    }),
  });
  /**
   * With `OnPush`, the template needs a signal to follow the answer; reading the control directly
   * wouldn't by itself cause a new check when its value changes.
   */
  protected readonly loanAnswer = createFormSignal(
    this.priceScreenForm.controls.loan,
    ({ controls }) => controls.isForLoan.value,
  );
  /**
   * Has to stay below `currentSale` and `priceScreenForm`, which are read here during
   * initialization. The callbacks of the price step work on the record they are given and not on
   * `this.currentSale`.
   */
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the prices',
      applyEntries: applyPriceScreenEntries,
      // Only prepares the record. The list is empty in every case, so this step reports no
      // problems.
      prepareAndValidate: (record) => {
        setTermAndInstalmentFields(record);
        return [];
      },
      // The arrow function calls the method on the service, so `this` inside `calculatePremium` is
      // still the service.
      send: (record) => this.thpService.calculatePremium(record),
      applyReply: withReferralReasonReset(applyTesselPriceAndDates),
    },
    getMissingChoiceMessage: getPriceBlockerMessage,
    termChoice: TERM_CHOICE,
    form: this.priceScreenForm,
    sharing: {
      document: { productName: 'tessel', methods: ['email', 'download'], mail: {} },
    },
    next: `${THP.root}/insurer-details`,
  });

  constructor() {
    const { priceScreenForm, currentSale } = this;
    const { loan, manager, others } = priceScreenForm.controls;
    // Disables two questions that the section with the group discounts already asks.
    others.controls.hasPolicy.disable();
    // Angular leaves disabled controls out of `value` and of validation. `applyPriceScreenEntries`
    // fills in both answers itself, from the customer discount and from the employee code in the
    // record.
    others.controls.isEmployee.disable();
    // A bank user's loan number depends on the answer about the loan, so the two controls are
    // linked instead of being disabled for good.
    if (this.isBankUser) {
      enableOrClearDetailsByAnswer(loan.controls.isForLoan, loan.controls.number);
    } else {
      // Other users never see these sections. Without this, the required loan number would stay
      // empty and keep the whole form invalid, with no field on the screen to correct.
      loan.disable();
      manager.disable();
    }
    // Kept separately from the merged draft, because the comparison below needs the answers that
    // the record itself holds.
    const entries = getPriceScreenEntries(currentSale.value());
    const entriesWithDraft = currentSale.restoreAndTrackDraft(entries, priceScreenForm);
    // If the draft and the record have different answers about a discount, the form shows the record's answer, because
    // the price is for that answer.
    const { customer, employee, isCustomer, isEmployee } = entries.discounts;
    const { discounts } = entriesWithDraft;
    // The answer and its details are replaced together. If the draft says "Yes" with policy "P1"
    // and the record says "No", the form gets the record's "No" and the record's customer details,
    // not a mix of the two. If both say "Yes", the draft's details stay, even where the record has
    // a different number, so typing that wasn't applied yet isn't lost.
    priceScreenForm.setValue({
      ...entriesWithDraft,
      discounts: {
        ...discounts,
        ...(discounts.isCustomer !== isCustomer && { isCustomer, customer }),
        ...(discounts.isEmployee !== isEmployee && { isEmployee, employee }),
      },
    });
    // Comes after `setValue` because the price step writes the form's entries into the record.
    // With a form that isn't filled yet, blank entries could replace the recorded employer, policy
    // number and bank details.
    setDefaultsAndLoadMissingPrices(this.quoteEditor);
    if (currentSale.value().startsWithHospitalCash) this.switchOnDefaultHospitalCash();
  }

  /**
   * Switches on hospital cash when the price screen first opens for a quote. After that, customers can switch it off.
   */
  private switchOnDefaultHospitalCash(): void {
    // The flag is the only memory of the first opening. Once it is deleted from the record, the
    // constructor's test fails the next time, and a cover that the customer has switched off stays
    // off.
    this.currentSale.editRecord((record) => delete record.startsWithHospitalCash);
    // Goes through the editor, as the switches for the group discounts do, instead of changing the
    // record directly.
    this.quoteEditor.switchCover(HOSPITAL_CASH, true);
  }
}
