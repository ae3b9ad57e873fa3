import { AbstractControl, ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { getAgeInYears, getInvalidDateText, isValidDate } from './dates';

/**
 * Creates a validator that reports `errorText` for an invalid entry. Empty fields are valid, so add
 * `Validators.required` if the field has to be filled in.
 */
export function createValidator<T = string>(
  isValid: (value: T) => boolean,
  errorText: string | ((value: T) => string),
): ValidatorFn {
  return ({ value }: AbstractControl<T>): ValidationErrors | null =>
    value === null || value === undefined || value === '' || isValid(value)
      ? null
      : { rule: typeof errorText === 'string' ? errorText : errorText(value) };
}

/**
 * Returns the validators for a required field whose label doesn't fit the default text, "Enter the …". They include
 * `Validators.required`, so that screen readers announce the field as required.
 */
export function required(errorText: string): ValidatorFn[] {
  return [Validators.required, requiredIf(() => true, errorText)];
}

export function requiredIf(isRequired: () => boolean, errorText: string): ValidatorFn {
  return ({ value }: AbstractControl<string>) =>
    !isRequired() || value?.trim() ? null : { rule: errorText };
}

export const mobileNumberValidator: ValidatorFn = createValidator(
  (text) => /^(?!(\d)\1*$)\d{10}$/.test(text),
  'Enter a 10-digit mobile number',
);
/**
 * Validates a person's name. Accepts everything except digits and symbols, because a list of allowed characters would
 * miss some letters or accents.
 */
export const nameValidator: ValidatorFn = createValidator(
  (text) => !/[\p{N}\p{So}]/u.test(text),
  'Enter the name without digits or symbols',
);
export const emailValidator: ValidatorFn = createValidator(
  (text) => /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/.test(text),
  'Enter an e-mail address, for example name@example.com',
);
export const panValidator: ValidatorFn = createValidator(
  (text) => /^[A-Z]{5}\d{4}[A-Z]$/i.test(text),
  ({ length }) =>
    length === 10
      ? 'A PAN has five letters, then four digits, then one letter'
      : 'Enter all 10 characters of the PAN',
);
export const pinCodeValidator: ValidatorFn = createValidator(
  (text) => /^[1-9]\d{5}$/.test(text),
  'Enter the 6-digit PIN code',
);
export const dateValidator: ValidatorFn = createValidator(isValidDate, getInvalidDateText);

export function minimumAgeValidator(minimumAge: number, errorText: string): ValidatorFn {
  return createValidator(
    (date) => !isValidDate(date) || getAgeInYears(date, new Date()) >= minimumAge,
    errorText,
  );
}

/** The options are passed as a function, because they may load after the form was created. */
export function oneOfValidator(options: () => readonly string[], errorText: string): ValidatorFn {
  return createValidator((entry) => options().includes(entry), errorText);
}
