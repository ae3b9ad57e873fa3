import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormArray, FormGroup, Validators } from '@angular/forms';
import { askAfterYes } from '../../common/fields/ask-after-yes';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { follow } from '../../common/fields/control-state';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { SectionComponent } from '../../common/look/section.component';
import { ManagerCodeComponent, managerForm } from '../../common/quote/manager-code.component';
import { Needed } from '../../common/quote/needed';
import { BankQuestions, rowProblem } from './bank-questions';

export function bankForm({ rows, manager, loan }: BankQuestions) {
  const form = new FormGroup({
    rows: new FormArray(rows.map(() => textControl(Validators.required))),
    manager: managerForm(),
    hasLoan: textControl(),
    aboutLoan: textControl(...(loan ? [Validators.required] : [])),
  });
  if (!manager) form.controls.manager.disable();
  askAfterYes(form.controls.hasLoan, form.controls.aboutLoan);
  return form;
}

/** What has to be told before the quote goes on, or out to the customer: who signs declares that it is true. */
export function neededOfLoan(
  { controls }: ReturnType<typeof bankForm>,
  { loan }: BankQuestions,
): readonly Needed[] {
  return loan ? [[controls.hasLoan]] : [];
}

/** What the bank has to take before the quote goes on. */
export function neededOfRows(
  { controls }: ReturnType<typeof bankForm>,
  { rows }: BankQuestions,
): readonly Needed[] {
  return rows.map((row, at) => [
    controls.rows.controls[at],
    row.rule?.text,
    (entry) => !!rowProblem(row, entry),
  ]);
}

@Component({
  selector: 'app-bank-details',
  imports: [ChoiceComponent, ManagerCodeComponent, SectionComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    @let asked = questions();
    <ui-section heading="For the bank">
      @if (asked.manager) {
        <ui-manager-code [form]="fields.manager" />
      }
      @if (asked.rows.length) {
        <div class="fields">
          @for (row of asked.rows; track row.name) {
            <ui-text
              [only]="row.only"
              [label]="row.name"
              [control]="fields.rows.controls[$index]"
              [hint]="rowProblem(row, typed().rows?.[$index] ?? '')"
            />
          }
        </div>
      }
      @if (asked.loan) {
        <ui-choice class="line" label="Is there a loan on the home?" [control]="fields.hasLoan" />
        @if (typed().hasLoan === 'Yes') {
          <ui-text [label]="asked.loan" [control]="fields.aboutLoan" />
        }
      }
    </ui-section>
  `,
})
export class BankDetailsComponent {
  readonly questions = input.required<BankQuestions>();
  readonly form = input.required<ReturnType<typeof bankForm>>();
  protected readonly typed = follow(this.form, ({ value }) => value);
  protected readonly rowProblem = rowProblem;
}
