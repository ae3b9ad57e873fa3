import { ChangeDetectionStrategy, Component, input, OnInit } from '@angular/core';
import { FormArray, FormGroup, Validators } from '@angular/forms';
import { askAfterYes } from '../../common/fields/ask-after-yes';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { follow } from '../../common/fields/control-state';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { SectionComponent } from '../../common/look/section.component';
import { ManagerCodeComponent, managerForm } from '../../common/quote/manager-code.component';
import { OpenRecord } from '../../common/record/open-record';
import { BankEntries, BankQuestions } from './bank-questions';

export function bankForm({ rows, manager, loan }: BankQuestions) {
  const form = new FormGroup({
    rows: new FormArray(
      rows.map(({ rule }) => textControl(Validators.required, ...(rule ? [rule] : []))),
    ),
    manager: managerForm(),
    hasLoan: textControl(),
    aboutLoan: textControl(...(loan ? [Validators.required] : [])),
  });
  if (!manager) form.controls.manager.disable();
  askAfterYes(form.controls.hasLoan, form.controls.aboutLoan);
  return form;
}

@Component({
  selector: 'app-bank-details',
  imports: [ChoiceComponent, ManagerCodeComponent, SectionComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    @let asked = questions();
    <ui-section [heading]="asked.manager || asked.rows.length ? 'For the bank' : 'Loan'">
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
            />
          }
        </div>
      }
      @if (asked.loan !== undefined) {
        <ui-choice class="line" label="Is there a loan on the home?" [control]="fields.hasLoan" />
        @if (asked.loan && typed().hasLoan === 'Yes') {
          <ui-text [label]="asked.loan" [control]="fields.aboutLoan" />
        }
      }
    </ui-section>
  `,
})
export class BankDetailsComponent<R extends object> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly questions = input.required<BankQuestions>();
  readonly form = input.required<ReturnType<typeof bankForm>>();
  /** What the record says. */
  readonly entries = input.required<BankEntries>();
  protected readonly typed = follow(this.form, ({ value }) => value);

  ngOnInit(): void {
    this.form().setValue(this.record().draft(this.entries(), this.form()));
  }
}
