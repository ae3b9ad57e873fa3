/*
 * Asks about a loan on the home and, depending on the seller, for a manager or typed codes. The
 * parent creates the form with bankForm and passes it in with the open record. The form starts
 * with the controls for all sellers; at the start the component disables those that don't apply,
 * because Angular leaves disabled controls out of validation, and then fills in the values.
 */
import { ChangeDetectionStrategy, Component, computed, input, OnInit, signal } from '@angular/core';
import { FormArray, FormGroup, Validators } from '@angular/forms';
import { askAfterYes } from '../../../common/fields/ask-after-yes';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { controlState } from '../../../common/fields/control-state';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { rule } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { ManagerCodeComponent, managerForm } from '../../../common/quote/manager-code.component';
import { OpenRecord } from '../../../common/record/open-record';
import { bankEntries, TYPED_ROWS } from '../bank.rules';
import { HomePolicyDetails } from '../hemavara.model';
import { sellsForLender } from '../quote.rules';

/**
 * The controls in rows follow the order of TYPED_ROWS, because the template finds each one by its
 * index.
 */
export function bankForm() {
  const form = new FormGroup({
    rows: new FormArray(
      TYPED_ROWS.map(({ pattern, text }) =>
        textControl(
          Validators.required,
          rule((value) => pattern.test(value), text),
        ),
      ),
    ),
    manager: managerForm(),
    hasLoan: textControl(),
    loanNumber: textControl(Validators.required),
  });
  askAfterYes(form.controls.hasLoan, form.controls.loanNumber);
  return form;
}

/** Whether there is a loan on the home, and what a partner bank wants to know of a sale besides. */
@Component({
  selector: 'app-bank-details',
  imports: [ChoiceComponent, ManagerCodeComponent, SectionComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-section [heading]="isForLender() ? 'For the bank' : 'Loan'">
      @if (isRuvivo()) {
        <ui-manager-code [form]="fields.manager" />
      } @else if (isForLender()) {
        <div class="fields">
          @for (row of rows; track row.name) {
            <ui-text
              [only]="row.name === 'SP Code' ? 'letters-digits' : 'digits'"
              [label]="row.name"
              [control]="fields.rows.controls[$index]"
            />
          }
        </div>
      }
      <ui-choice class="line" label="Is there a loan on the home?" [control]="fields.hasLoan" />
      @if (isForLender() && entries()!.hasLoan === 'Yes') {
        <ui-text label="Loan number" [control]="fields.loanNumber" />
      }
    </ui-section>
  `,
})
export class BankDetailsComponent implements OnInit {
  readonly form = input.required<ReturnType<typeof bankForm>>();
  readonly record = input.required<OpenRecord<HomePolicyDetails>>();
  protected readonly rows = TYPED_ROWS;
  /**
   * Passes the input itself rather than its value: reading a required input while the class is
   * being constructed throws an error.
   */
  protected readonly entries = controlState(this.form, signal('')).value;
  protected readonly isRuvivo = computed(() => this.record().value().usertype === 'ruvivoUser');
  protected readonly isForLender = computed(() => sellsForLender(this.record().value()));

  /**
   * Runs once, when the required inputs are set. For ruvivoUser the manager stays enabled, for
   * other lenders the rows do, and without a lender neither.
   */
  ngOnInit(): void {
    const { rows, manager, loanNumber } = this.form().controls;
    if (!this.isRuvivo()) manager.disable();
    if (this.isRuvivo() || !this.isForLender()) rows.disable();
    // Without a lender the loan number is never shown, so requiring it would block the form
    // invisibly. Removal works by reference, so this must be the same validator as in bankForm.
    if (!this.isForLender()) loanNumber.removeValidators(Validators.required);
    const record = this.record();
    // Comes last because removing a validator doesn't update the validity, but setting values
    // does. setValue needs a value for each control, including the disabled ones.
    this.form().setValue(record.draft(bankEntries(record.value()), this.form()));
  }
}
