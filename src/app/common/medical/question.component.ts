/*
 * Draws the controls of one question form: first the yes/no choice, then, after a "Yes" to a
 * question that isn't about the household, the choice of people and the amounts for each chosen
 * person. The class stores no answers of its own. The template hands the form's controls to the
 * field components, and two signals read the form back to decide which parts are visible. Enabling
 * and resetting of controls happens in `createQuestionForm`, so a change here alters only what is
 * shown.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ChoiceComponent } from '../fields/choice.component';
import { createFormSignal } from '../fields/control-state';
import { TextComponent } from '../fields/text.component';
import { PeopleChoiceComponent } from '../people/people-choice.component';
import { Person } from '../people/relations';
import { Question } from './medical.rules';
import { QuestionForm } from './question.form';

/** One yes/no question about the family. After a "Yes", the user also chooses whom the answer is about. */
@Component({
  selector: 'ui-question',
  imports: [ChoiceComponent, TextComponent, PeopleChoiceComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let asked = question();
    @let fields = form().controls;
    <ui-choice
      class="line"
      [label]="asked.ask"
      [hint]="asked.hint ?? ''"
      [control]="fields.answer"
    />
    @if (answer() === 'Yes' && !asked.household) {
      @if (insuredPeople().length > 1) {
        <ui-people-choice
          [question]="asked.ask"
          [selectablePeople]="insuredPeople()"
          [control]="fields.who"
        />
      }
      @if (asked.amount; as amount) {
        @for (person of peopleWithYes(); track person.id) {
          @let amounts = fields.amounts.controls[person.id].controls;
          <fieldset [attr.data-of]="person.name">
            <legend>{{ person.name }}</legend>
            <div class="pair">
              <ui-text
                format="digits"
                [label]="amount.unit"
                [maxLength]="3"
                [control]="amounts.quantity"
              />
              <ui-text
                label="How many years"
                format="digits"
                [maxLength]="2"
                [control]="amounts.years"
              />
            </div>
          </fieldset>
        }
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 14px;
    }
    legend {
      padding: 0;
      margin-block-end: 8px;
      font-weight: 600;
    }
  `,
})
export class QuestionComponent {
  readonly question = input.required<Question>();
  readonly form = input.required<QuestionForm>();
  /**
   * The template reads `fields.amounts.controls[person.id].controls` for people from this list, so
   * a question with amounts needs a form that was created with the same people. A chosen person
   * without a group would break the rendering.
   */
  readonly insuredPeople = input.required<readonly Person[]>();

  protected readonly answer = createFormSignal(this.form, ({ controls }) => controls.answer.value);
  /**
   * The result follows the order of `insuredPeople`, not the order of the clicks: with Self and
   * Son insured, ['Son', 'Self'] gives Self, then Son. An id of somebody who isn't insured is
   * dropped.
   */
  protected readonly peopleWithYes = createFormSignal(this.form, ({ controls }) =>
    this.insuredPeople().filter(({ id }) => controls.who.value.includes(id)),
  );
}
