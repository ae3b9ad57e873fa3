import { ValidatorFn } from '@angular/forms';

/** A rule that says itself what is wrong, '' when nothing is. It may also read other fields. */
export function problemValidator<T = string>(problem: (entry: T) => string): ValidatorFn {
  return ({ value }) => {
    const text = value ? problem(value as T) : '';
    return text ? { rule: text } : null;
  };
}
