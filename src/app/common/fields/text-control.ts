import { FormControl, ValidatorFn } from '@angular/forms';

/** A text control that is empty at first, and again after a reset. */
export function textControl(...validators: (ValidatorFn | ValidatorFn[])[]): FormControl<string> {
  return new FormControl('', { nonNullable: true, validators: validators.flat() });
}
