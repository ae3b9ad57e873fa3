/*
 * Shows a list of questions, and gives each one its form and the insured people. The key in
 * `question.answer` does two jobs: it identifies the row when the list changes, and it finds the
 * form in `questionForms`. Keys must therefore be unique, and a form must exist for each listed
 * question, as `createQuestionForms` builds them.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormRecord } from '@angular/forms';
import { Person } from '../people/relations';
import { Question } from './medical.rules';
import { QuestionComponent } from './question.component';
import { QuestionForm } from './question.form';

@Component({
  selector: 'ui-questions',
  imports: [QuestionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (question of questions(); track question.answer) {
      <ui-question
        [question]="question"
        [form]="questionForms().controls[question.answer]"
        [insuredPeople]="insuredPeople()"
      />
    }
  `,
  host: { class: 'stack' },
  styles: `
    ui-question + ui-question {
      border-block-start: 1px solid var(--line);
      padding-block-start: 16px;
    }
  `,
})
export class QuestionsComponent {
  readonly questions = input.required<readonly Question[]>();
  readonly questionForms = input.required<FormRecord<QuestionForm>>();
  readonly insuredPeople = input.required<readonly Person[]>();
}
