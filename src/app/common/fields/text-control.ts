import { FormControl, ValidatorFn } from '@angular/forms';

/** Creates a text control. Its initial value is '', which a reset restores. */
export function textControl(...validators: (ValidatorFn | ValidatorFn[])[]): FormControl<string> {
  return new FormControl('', { nonNullable: true, validators: validators.flat() });
}
