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

/** What a partner bank wants to know of a sale. */
@Component({
  selector: 'app-bank-details',
  imports: [ChoiceComponent, ManagerCodeComponent, SectionComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-section heading="For the bank">
      @if (isRuvivo()) {
        <ui-manager-code [form]="fields.manager" />
      } @else {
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
      @if (entries()!.hasLoan === 'Yes') {
        <ui-text label="Loan number" [control]="fields.loanNumber" />
      }
    </ui-section>
  `,
})
export class BankDetailsComponent implements OnInit {
  readonly form = input.required<ReturnType<typeof bankForm>>();
  readonly record = input.required<OpenRecord<HomePolicyDetails>>();
  protected readonly rows = TYPED_ROWS;
  protected readonly entries = controlState(this.form, signal('')).value;
  protected readonly isRuvivo = computed(() => this.record().value().usertype === 'ruvivoUser');

  ngOnInit(): void {
    const { rows, manager } = this.form().controls;
    (this.isRuvivo() ? rows : manager).disable();
    const record = this.record();
    this.form().setValue(record.draft(bankEntries(record.value()), this.form()));
  }
}
