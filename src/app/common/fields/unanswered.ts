import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/** The error of a field that a back end has to check, and which got no answer. */
export const UNANSWERED = 'unanswered';

/** The error of a field that only one step finds: set it in its `prepare`. The next step forgets it. */
export const OF_STEP = 'ofStep';

/** They passed because no back end has answered. */
const unanswered = new WeakSet<AbstractControl>();

/** Lets the next step look up again what belongs to the entry. */
export function noteUnanswered(field: AbstractControl): void {
  unanswered.add(field);
}

/** Makes such checks again. */
export function checkAgain(control: AbstractControl): void {
  const isOpen = [UNANSWERED, OF_STEP].some((error) => control.hasError(error));
  if (unanswered.delete(control) || isOpen) control.updateValueAndValidity();
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values<AbstractControl>(control.controls).forEach(checkAgain);
  }
}
