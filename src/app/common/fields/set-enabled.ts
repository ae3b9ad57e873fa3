import { AbstractControl, FormArray, FormGroup } from '@angular/forms';

/**
 * Enables or disables a control. A newly enabled control shows no error at first, even if the user has already tried to
 * submit the form.
 */
export function setEnabled(control: AbstractControl | undefined, isEnabled: boolean): void {
  if (!control || control.enabled === isEnabled) return; // enabling it again would hide its error
  if (!isEnabled) return control.disable({ emitEvent: false });
  control.markAsUntouched();
  control.enable({ emitEvent: false });
  revalidatePendingFields(control);
}

/**
 * Restarts pending asynchronous validators. `enable` has started them without events, so the form would never get their
 * result.
 */
function revalidatePendingFields(control: AbstractControl): void {
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values<AbstractControl>(control.controls).forEach(revalidatePendingFields);
  } else if (control.pending) control.updateValueAndValidity({ onlySelf: true });
}
