import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/** The error of a field that a back end has to check, and which got no answer. */
export const UNANSWERED = 'unanswered';

/** Makes such checks again. */
export function checkAgain(control: AbstractControl): void {
  if (control.hasError(UNANSWERED)) control.updateValueAndValidity();
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values<AbstractControl>(control.controls).forEach(checkAgain);
  }
}
