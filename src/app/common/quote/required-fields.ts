import { AbstractControl } from '@angular/forms';
import { STEP_ERROR } from '../fields/repeat-checks';

/**
 * A field that is required only for some actions, such as sending a link. `text` replaces the usual error text.
 * `isWrong` returns whether a value is refused. By default, only an empty value is refused.
 */
export type RequiredField = readonly [
  field: AbstractControl<string>,
  text?: string,
  isWrong?: (value: string) => boolean,
];

const isEmpty = (value: string) => !value.trim();

/** Sets an error on each required field that is empty or wrong, and returns these fields. */
export function markMissingFields(requiredFields: readonly RequiredField[]): AbstractControl[] {
  const missingFields = requiredFields.filter(([field, , isWrong = isEmpty]) =>
    isWrong(field.value),
  );
  for (const [field, text = true] of missingFields)
    field.setErrors({ required: true, [STEP_ERROR]: text });
  return missingFields.map(([field]) => field);
}
