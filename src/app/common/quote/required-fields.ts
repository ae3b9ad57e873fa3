import { AbstractControl } from '@angular/forms';
import { STEP_ERROR } from '../fields/repeat-checks';

/**
 * A field that only some steps need, such as one that goes on, or a link. `text`: what it says then, if not the usual.
 * `isWrong`: what won't do, if not only an empty one.
 */
export type RequiredField = readonly [
  field: AbstractControl<string>,
  text?: string,
  isWrong?: (value: string) => boolean,
];

const isEmpty = (value: string) => !value.trim();

/** Marks the fields that are still empty, and gives them. */
export function markMissingFields(requiredFields: readonly RequiredField[]): AbstractControl[] {
  const missingFields = requiredFields.filter(([field, , isWrong = isEmpty]) =>
    isWrong(field.value),
  );
  for (const [field, text = true] of missingFields)
    field.setErrors({ required: true, [STEP_ERROR]: text });
  return missingFields.map(([field]) => field);
}
