import { ValidatorFn } from '@angular/forms';

/** A rule that says itself what is wrong, '' when nothing is. It may also read other fields. */
export function errorTextValidator<T = string>(getErrorText: (entry: T) => string): ValidatorFn {
  return ({ value }) => {
    const errorText = value ? getErrorText(value as T) : '';
    return errorText ? { rule: errorText } : null;
  };
}
