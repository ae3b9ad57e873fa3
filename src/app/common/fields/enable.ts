import { AbstractControl } from '@angular/forms';

/** A field that isn't asked for is neither checked nor reported. */
export function enable(control: AbstractControl | undefined, on: boolean): void {
  if (on) control?.enable({ emitEvent: false });
  else control?.disable({ emitEvent: false });
}
