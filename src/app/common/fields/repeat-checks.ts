import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/** The error of a field that a back end has to check, and which got no answer. */
export const UNCHECKED_ERROR = 'unanswered';

/** The error of a field that only one step finds: set it in its `prepare`. The next step forgets it. */
export const STEP_ERROR = 'ofStep';

/** They passed because no back end has answered. */
const uncheckedFields = new WeakSet<AbstractControl>();

/** Lets the next step look up again what belongs to the entry. */
export function markUnchecked(field: AbstractControl): void {
  uncheckedFields.add(field);
}

/** Makes such checks again. */
export function repeatOpenChecks(control: AbstractControl): void {
  const isCheckOpen = [UNCHECKED_ERROR, STEP_ERROR].some((error) => control.hasError(error));
  if (uncheckedFields.delete(control) || isCheckOpen) control.updateValueAndValidity();
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values<AbstractControl>(control.controls).forEach(repeatOpenChecks);
  }
}
