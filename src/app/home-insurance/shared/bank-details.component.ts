/*
 * Asks the seller what the bank needs to know, and builds the form that holds the answers. The
 * bank questions drive everything: they decide which controls are created or required, which
 * fields the template shows and which must be filled in before the next step. The parent creates
 * the form and passes it in with the same questions, because rows and questions are matched by
 * position.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormArray, FormGroup, Validators } from '@angular/forms';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { createFormSignal } from '../../common/fields/control-state';
import { enableOrClearDetailsByAnswer } from '../../common/fields/enable-after-yes';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { SectionComponent } from '../../common/look/section.component';
import {
  createManagerCodeForm,
  ManagerCodeComponent,
} from '../../common/quote/manager-code.component';
import { RequiredField } from '../../common/quote/required-fields';
import { BankQuestions, getBankDetailError } from './bank-questions';

export function createBankForm({ detailFields, asksForManagerCode, loanLabel }: BankQuestions) {
  // There is one row per detail field, in the same order. A loan detail is required only if it has
  // a label; without one the field isn't shown, and a required rule could block the form over an
  // entry that nobody can make.
  const form = new FormGroup({
    rows: new FormArray(detailFields.map(() => textControl(Validators.required))),
    manager: createManagerCodeForm(),
    hasLoan: textControl(),
    aboutLoan: textControl(...(loanLabel ? [Validators.required] : [])),
  });
  // Angular leaves a disabled group out of the form's validity and value, so a manager code that
  // isn't asked for can't hold up the seller.
  if (!asksForManagerCode) form.controls.manager.disable();
  // The answer about the loan controls its detail field, so a detail doesn't outlive the answer it
  // belongs to.
  enableOrClearDetailsByAnswer(form.controls.hasLoan, form.controls.aboutLoan);
  return form;
}

/** Returns the field about a loan, if the bank asks for it. The seller must fill it in even before sending a link. */
export function getRequiredLoanFields(
  { controls }: ReturnType<typeof createBankForm>,
  { loanLabel }: BankQuestions,
): readonly RequiredField[] {
  return loanLabel ? [[controls.hasLoan]] : [];
}

/** Returns the fields that the seller must fill in correctly before continuing. A link can be sent without them. */
export function getRequiredBankDetailFields(
  { controls }: ReturnType<typeof createBankForm>,
  { detailFields }: BankQuestions,
): readonly RequiredField[] {
  // Each entry holds the control, the text of its format rule if there is one, and a check that is
  // true for a badly formatted entry. An empty entry passes that check, since `getBankDetailError`
  // returns '' for it; the control's own required rule covers that case.
  return detailFields.map((detailField, index) => [
    controls.rows.controls[index],
    detailField.formatRule?.text,
    (entry) => !!getBankDetailError(detailField, entry),
  ]);
}

@Component({
  selector: 'app-bank-details',
  imports: [ChoiceComponent, ManagerCodeComponent, SectionComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    @let asked = bankQuestions();
    <ui-section heading="For the bank">
      @if (asked.asksForManagerCode) {
        <ui-manager-code [form]="fields.manager" />
      }
      @if (asked.detailFields.length) {
        <div class="fields">
          @for (row of asked.detailFields; track row.name) {
            <ui-text
              [format]="row.allowedCharacters"
              [label]="row.name"
              [control]="fields.rows.controls[$index]"
              [hint]="getBankDetailError(row, bankFormEntries().rows?.[$index] ?? '')"
            />
          }
        </div>
      }
      @if (asked.loanLabel) {
        <ui-choice class="line" label="Is there a loan on the home?" [control]="fields.hasLoan" />
        @if (bankFormEntries().hasLoan === 'Yes') {
          <ui-text [label]="asked.loanLabel" [control]="fields.aboutLoan" />
        }
      }
    </ui-section>
  `,
})
export class BankDetailsComponent {
  readonly bankQuestions = input.required<BankQuestions>();
  readonly form = input.required<ReturnType<typeof createBankForm>>();
  /**
   * Makes the form's value a signal, so that the template updates under OnPush as the seller
   * types. The value leaves out disabled controls, which is why its parts are typed as optional
   * and the template needs fallbacks.
   */
  protected readonly bankFormEntries = createFormSignal(this.form, ({ value }) => value);
  protected readonly getBankDetailError = getBankDetailError;
}
