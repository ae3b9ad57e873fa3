/*
 * Moves the answer about a previous insurer from a record to a form and back. `readPortingEntries`
 * gives the values for a form from `createPortingForm`, the user edits them through
 * `PortingComponent`, and `applyPortingEntries` puts the result into the record. The record type
 * has no Yes/No field for this: a list with an entry means "Yes".
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ExistingInsurerData } from '../common.model';
import { ChoiceComponent } from '../fields/choice.component';
import { createFormSignal } from '../fields/control-state';
import { enableOrClearDetailsByAnswer } from '../fields/enable-after-yes';
import { PreviousInsurerComponent } from './previous-insurer.component';
import {
  createPreviousInsurerControls,
  readPreviousInsurerEntries,
  toExistingInsurerData,
} from './previous-insurer.form';

interface PortedRecord {
  existingInsurerData?: ExistingInsurerData[];
}

/**
 * Taken from the raw value, which includes disabled controls, so `previous` is there after a "No"
 * as well.
 */
export type PortingEntries = ReturnType<ReturnType<typeof createPortingForm>['getRawValue']>;

export function createPortingForm() {
  const isSwitchingInsurer = new FormControl('No', { nonNullable: true });
  const previousInsurer = new FormGroup(createPreviousInsurerControls());
  enableOrClearDetailsByAnswer(isSwitchingInsurer, previousInsurer);
  return new FormGroup({ isMoving: isSwitchingInsurer, previous: previousInsurer });
}

/**
 * A missing list is read as an empty one, so both give "No"; a list with one insurer gives "Yes".
 */
export function readPortingEntries({
  existingInsurerData: existingInsurers = [],
}: PortedRecord): PortingEntries {
  return {
    isMoving: existingInsurers.length ? 'Yes' : 'No',
    previous: readPreviousInsurerEntries(existingInsurers),
  };
}

/**
 * Writes the form's entries into the record. "No" empties an existing list of previous insurers, but doesn't add an
 * empty list, because "No" is also the default answer.
 */
export function applyPortingEntries(
  record: PortedRecord,
  { isMoving, previous }: PortingEntries,
): void {
  // The conversion takes the recorded insurers along with the new entries. After "No", undefined
  // stays undefined, while an empty and a filled list both become [].
  const { existingInsurerData: recordedInsurers } = record;
  if (isMoving === 'Yes')
    record.existingInsurerData = toExistingInsurerData(previous, recordedInsurers);
  else if (recordedInsurers) record.existingInsurerData = [];
}

/** Asks whether the family is switching from another insurer, and from which one. */
@Component({
  selector: 'ui-porting',
  imports: [ChoiceComponent, PreviousInsurerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-choice class="line" [label]="question()" [control]="form().controls.isMoving" />
    @if (portingAnswer() === 'Yes') {
      <ui-previous-insurer [form]="form().controls.previous" />
    }
  `,
  host: { class: 'stack' },
})
export class PortingComponent {
  /** Any form that has the controls of `createPortingForm`. */
  readonly form = input.required<Pick<ReturnType<typeof createPortingForm>, 'controls'>>();
  readonly question = input('Is the family switching from another insurer?');
  /**
   * A required input can't be read while the class is still being created, so the control is
   * looked up inside a computed, which also looks again if another form is passed in.
   */
  protected readonly portingAnswer = createFormSignal(
    computed(() => this.form().controls.isMoving),
    ({ value }) => value,
  );
}
