/*
 * Builds a string control that is never null, flattening lists such as `required(...)` returns.
 */
import { FormControl, ValidatorFn } from '@angular/forms';

export function textControl(...validators: (ValidatorFn | ValidatorFn[])[]): FormControl<string> {
  return new FormControl('', { nonNullable: true, validators: validators.flat() });
}
