import { FormControl, ValidatorFn } from '@angular/forms';

/** An entry of a form that begins empty, and is empty again after a reset. */
export function textControl(...validators: (ValidatorFn | ValidatorFn[])[]): FormControl<string> {
  return new FormControl('', { nonNullable: true, validators: validators.flat() });
}
