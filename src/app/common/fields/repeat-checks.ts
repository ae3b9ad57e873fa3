import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/** The key of the error for a field that a back end has to check, if no reply came. */
export const UNCHECKED_ERROR = 'unanswered';

/**
 * The key of an error that is found only when the user continues, for example by a request. It is removed when the user
 * tries again.
 */
export const STEP_ERROR = 'ofStep';

/** Fields that passed their check only because the back end did not reply. */
const uncheckedFields = new WeakSet<AbstractControl>();

/** Notes that the back end didn't check the field, so that the check is repeated when the user continues. */
export function markFieldUnchecked(field: AbstractControl): void {
  uncheckedFields.add(field);
}

/**
 * Validates a control and all controls in it again, but only those whose last check got no reply or found a
 * `STEP_ERROR`.
 */
export function revalidateUncheckedFields(control: AbstractControl): void {
  const isCheckOpen = [UNCHECKED_ERROR, STEP_ERROR].some((error) => control.hasError(error));
  if (uncheckedFields.delete(control) || isCheckOpen) control.updateValueAndValidity();
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values<AbstractControl>(control.controls).forEach(revalidateUncheckedFields);
  }
}
