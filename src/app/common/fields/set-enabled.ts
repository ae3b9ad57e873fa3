import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/**
 * A field that isn't asked for is neither checked nor reported. One that is asked for from now on shows
 * no error yet, even if the form was refused before.
 */
export function setEnabled(control: AbstractControl | undefined, isEnabled: boolean): void {
  if (!control || control.enabled === isEnabled) return; // else the form reports a change where none is
  if (!isEnabled) return control.disable({ emitEvent: false });
  control.markAsUntouched();
  control.enable({ emitEvent: false });
  revalidatePending(control);
}

/** A check by the back end would end in silence otherwise, and a form that waits for it would wait for ever. */
function revalidatePending(control: AbstractControl): void {
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values<AbstractControl>(control.controls).forEach(revalidatePending);
  } else if (control.pending) control.updateValueAndValidity({ onlySelf: true });
}
