import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/** The error of a field that a back end has to check, and which got no answer. */
export const UNANSWERED = 'unanswered';

/** The error of a field that only one step finds: set it in its `prepare`. The next step forgets it. */
export const OF_STEP = 'ofStep';

/** Makes such checks again. */
export function checkAgain(control: AbstractControl): void {
  if ([UNANSWERED, OF_STEP].some((error) => control.hasError(error))) {
    control.updateValueAndValidity();
  }
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values<AbstractControl>(control.controls).forEach(checkAgain);
  }
}
