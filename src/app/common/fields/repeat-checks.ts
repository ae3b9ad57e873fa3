import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/** The error key for a field that the back end has to check, but for which no reply came. */
export const UNCHECKED_ERROR = 'unanswered';

/**
 * The error key for problems that are found only after the user has pressed "Continue", for example by a back end.
 * Pressing "Continue" again removes the error.
 */
export const STEP_ERROR = 'ofStep';

/** Fields whose entries were accepted without a check, because the back end did not reply. */
const fieldsToRecheck = new WeakSet<AbstractControl>();

export function markFieldForRecheck(field: AbstractControl): void {
  fieldsToRecheck.add(field);
}

/** Repeats the validation of fields that the back end could not check, and of fields with a `STEP_ERROR`. */
export function revalidateFieldsNeedingRecheck(control: AbstractControl): void {
  const needsRecheck = [UNCHECKED_ERROR, STEP_ERROR].some((error) => control.hasError(error));
  if (fieldsToRecheck.delete(control) || needsRecheck) control.updateValueAndValidity();
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values<AbstractControl>(control.controls).forEach(revalidateFieldsNeedingRecheck);
  }
}
