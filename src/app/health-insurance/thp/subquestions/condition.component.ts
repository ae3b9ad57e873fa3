/*
 * Builds the form for one health condition and shows it as a "Yes" or "No" choice, followed by a
 * choice of range for each reading of the condition. The parent creates the form with
 * `createConditionForm` and passes it in with the condition. Both have to belong to the same
 * condition, because the template finds the controls by the indexes of the condition's readings.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl, FormGroup, FormRecord } from '@angular/forms';
import { betweenBands } from '../../../../environments/insurer/health';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { createFormSignal } from '../../../common/fields/control-state';
import { enableOrClearDetailsByAnswer } from '../../../common/fields/enable-after-yes';
import { textControl } from '../../../common/fields/text-control';
import { required } from '../../../common/fields/validators';
import { joinTexts } from '../../../common/summary/facts';
import { HEALTH_CONDITIONS, newReadings } from '../readings';

type Condition = (typeof HEALTH_CONDITIONS)[number];
export type ConditionForm = ReturnType<typeof createConditionForm>;

/** Creates the form for a condition. `bands` has the chosen range for each reading, by the reading's index. */
export function createConditionForm({ readingIndexes }: Condition) {
  // High blood pressure gets two controls in `bands`, under the keys 1 and 2, and the other
  // conditions get one.
  const form = new FormGroup({
    has: new FormControl('No', { nonNullable: true }),
    bands: new FormRecord(
      Object.fromEntries(
        readingIndexes.map((index) => [index, textControl(required('Choose the measured value'))]),
      ),
    ),
  });
  enableOrClearDetailsByAnswer(form.controls.has, form.controls.bands);
  return form;
}

/** Asks whether a person has a condition, and how severe it is. */
@Component({
  selector: 'app-condition',
  imports: [ChoiceComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-choice class="line" [label]="condition().name" [control]="conditionForm().controls.has" />
    @if (conditionAnswer() === 'Yes') {
      @for (one of readingChoices(); track one.readingIndex) {
        <ui-choice
          [label]="one.label"
          [hint]="one.hint"
          [options]="one.options"
          [control]="conditionForm().controls.bands.controls[one.readingIndex]"
        />
      }
    }
  `,
  host: { class: 'stack' },
})
export class ConditionComponent {
  readonly condition = input.required<Condition>();
  readonly conditionForm = input.required<ConditionForm>();

  protected readonly conditionAnswer = createFormSignal(
    this.conditionForm,
    ({ controls }) => controls.has.value,
  );
  protected readonly readingChoices = computed(() => {
    const readings = newReadings();
    return this.condition().readingIndexes.map((index) => {
      const { optionOne, optionTwo, optionThree, question } = readings[index];
      // "Below 8%" becomes "8%". Below, the question "Diabetes (Your Latest HBA1C Value …)" is
      // split into the label "Diabetes" and the text in brackets for the hint. This needs exactly
      // one pair of brackets in the question.
      const lowestRangeEnd = optionOne.replace('Below ', '');
      const [label, measurement] = question.replace(')', '').split('(');
      const hint = joinTexts([measurement, betweenBands(lowestRangeEnd, optionOne)], '. ');
      // The option texts are also the values that end up in the saved reading, so a change to them
      // changes the stored data.
      return {
        readingIndex: index,
        label: label.trim(),
        hint,
        options: [optionOne, optionTwo, optionThree],
      };
    });
  });
}
