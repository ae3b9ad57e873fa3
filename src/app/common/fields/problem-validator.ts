import { ValidatorFn } from '@angular/forms';

/**
 * Creates a validator from a function that returns the error text, or '' if the entry is valid. It may also read other
 * fields.
 */
export function errorTextValidator<T = string>(getErrorText: (entry: T) => string): ValidatorFn {
  return ({ value }) => {
    const errorText = value ? getErrorText(value as T) : '';
    return errorText ? { rule: errorText } : null;
  };
}
