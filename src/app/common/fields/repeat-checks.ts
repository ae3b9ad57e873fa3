import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/** The error of a field that a back end has to check, if no reply came. */
export const UNCHECKED_ERROR = 'unanswered';

/** An error that only a step finds, and sets in its `prepare`. The next step removes it. */
export const STEP_ERROR = 'ofStep';

/** Fields that passed their check only because the back end did not reply. */
const uncheckedFields = new WeakSet<AbstractControl>();

/** Makes the next step repeat the field's check at the back end. */
export function markUnchecked(field: AbstractControl): void {
  uncheckedFields.add(field);
}

/** Repeats the unanswered checks of a control and of all controls in it. */
export function repeatOpenChecks(control: AbstractControl): void {
  const isCheckOpen = [UNCHECKED_ERROR, STEP_ERROR].some((error) => control.hasError(error));
  if (uncheckedFields.delete(control) || isCheckOpen) control.updateValueAndValidity();
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values<AbstractControl>(control.controls).forEach(repeatOpenChecks);
  }
}
