/*
 * Carries the answer about a previous insurer between a record's `existingInsurerData` and a form.
 * `movingEntries` turns the record into form values, `movingForm` makes the controls that hold
 * them, and `enterMoving` writes them back. The component only shows the controls it is given,
 * with the insurer's fields after a "Yes".
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ExistingInsurerData } from '../common.model';
import { askAfterYes } from '../fields/ask-after-yes';
import { ChoiceComponent } from '../fields/choice.component';
import { follow } from '../fields/control-state';
import { PreviousInsurerComponent } from './previous-insurer.component';
import {
  existingInsurerData,
  previousInsurerFields,
  previousInsurerIn,
} from './previous-insurer.form';

interface Moved {
  existingInsurerData?: ExistingInsurerData[];
}

export type MovingEntries = ReturnType<ReturnType<typeof movingForm>['getRawValue']>;

export function movingForm() {
  const isMoving = new FormControl('No', { nonNullable: true });
  const previous = new FormGroup(previousInsurerFields());
  askAfterYes(isMoving, previous);
  return new FormGroup({ isMoving, previous });
}

/**
 * A record without a list and one with an empty list both give "No"; one entry is enough for
 * "Yes".
 */
export function movingEntries({ existingInsurerData: existing = [] }: Moved): MovingEntries {
  return { isMoving: existing.length ? 'Yes' : 'No', previous: previousInsurerIn(existing) };
}

/** A "No" stands there from the start. It says something only where a "Yes" was known. */
export function enterMoving(record: Moved, { isMoving, previous }: MovingEntries): void {
  // An empty list counts as known too, as an empty array is truthy. After "No", a missing list
  // stays missing, and a list of one becomes [].
  const { existingInsurerData: known } = record;
  if (isMoving === 'Yes') record.existingInsurerData = existingInsurerData(previous, known);
  else if (known) record.existingInsurerData = [];
}

/** Whether there was a policy with another insurer before, and which. */
@Component({
  selector: 'ui-moving',
  imports: [ChoiceComponent, PreviousInsurerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-choice class="line" [label]="question()" [control]="form().controls.isMoving" />
    @if (isMoving() === 'Yes') {
      <ui-previous-insurer [form]="form().controls.previous" />
    }
  `,
  host: { class: 'stack' },
})
export class MovingComponent {
  /** Also a larger form that has these fields. */
  readonly form = input.required<Pick<ReturnType<typeof movingForm>, 'controls'>>();
  readonly question = input('Is the family switching from another insurer?');
  /**
   * The computed delays reading `form`, which has no value yet while the fields are initialised.
   */
  protected readonly isMoving = follow(
    computed(() => this.form().controls.isMoving),
    ({ value }) => value,
  );
}
