import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl, FormGroup, FormRecord } from '@angular/forms';
import { betweenBands } from '../../../../environments/insurer/health';
import { askAfterYes } from '../../../common/fields/ask-after-yes';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { follow } from '../../../common/fields/control-state';
import { textControl } from '../../../common/fields/text-control';
import { filled } from '../../../common/fields/validators';
import { joined } from '../../../common/summary/facts';
import { CONDITIONS, newReadings } from '../readings';

type Condition = (typeof CONDITIONS)[number];
export type ConditionForm = ReturnType<typeof conditionForm>;

/** `bands`: by the place of the reading. */
export function conditionForm({ readings }: Condition) {
  const form = new FormGroup({
    has: new FormControl('No', { nonNullable: true }),
    bands: new FormRecord(
      Object.fromEntries(
        readings.map((at) => [at, textControl(filled('Choose the measured value'))]),
      ),
    ),
  });
  askAfterYes(form.controls.has, form.controls.bands);
  return form;
}

/** One condition of a person, and how severe it is. */
@Component({
  selector: 'app-condition',
  imports: [ChoiceComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-choice class="line" [label]="condition().name" [control]="form().controls.has" />
    @if (has() === 'Yes') {
      @for (one of asked(); track one.at) {
        <ui-choice
          [label]="one.label"
          [hint]="one.hint"
          [options]="one.options"
          [control]="form().controls.bands.controls[one.at]"
        />
      }
    }
  `,
  host: { class: 'stack' },
})
export class ConditionComponent {
  readonly condition = input.required<Condition>();
  readonly form = input.required<ConditionForm>();

  protected readonly has = follow(this.form, ({ controls }) => controls.has.value);
  protected readonly asked = computed(() => {
    const readings = newReadings();
    return this.condition().readings.map((at) => {
      const { optionOne, optionTwo, optionThree, question } = readings[at];
      const bound = optionOne.replace('Below ', '');
      const [label, measured] = question.replace(')', '').split('(');
      const hint = joined([measured, betweenBands(bound, optionOne)], '. ');
      return { at, label: label.trim(), hint, options: [optionOne, optionTwo, optionThree] };
    });
  });
}
