import { ValidatorFn } from '@angular/forms';

/**
 * Creates a validator from `getErrorText`, which returns the error text for an entry, or '' if the entry is valid.
 * Empty fields are always valid.
 */
export function createErrorTextValidator<T = string>(
  getErrorText: (entry: T) => string,
): ValidatorFn {
  return ({ value }) => {
    const errorText = value ? getErrorText(value as T) : '';
    return errorText ? { rule: errorText } : null;
  };
}
