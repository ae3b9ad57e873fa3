import { AbstractControl } from '@angular/forms';

/**
 * A field that isn't asked for is neither checked nor reported. One that is asked for from now on shows
 * no error yet, even if the form was refused before.
 */
export function enable(control: AbstractControl | undefined, on: boolean): void {
  if (on && control?.disabled) control.markAsUntouched();
  if (on) control?.enable({ emitEvent: false });
  else control?.disable({ emitEvent: false });
}
