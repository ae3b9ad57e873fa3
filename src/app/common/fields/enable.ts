import { AbstractControl } from '@angular/forms';

/**
 * A field that isn't asked for is neither checked nor reported. One that is asked for from now on shows
 * no error yet, even if the form was refused before.
 */
export function enable(control: AbstractControl | undefined, on: boolean): void {
  if (!control || control.enabled === on) return; // else the form reports a change where none is
  if (!on) return control.disable({ emitEvent: false });
  control.markAsUntouched();
  control.enable({ emitEvent: false });
}
