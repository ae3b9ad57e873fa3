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

export function setRequiredFieldErrors(
  requiredFields: readonly RequiredField[],
): AbstractControl[] {
  const invalidFields = requiredFields.filter(([field, , isWrong = isEmpty]) =>
    isWrong(field.value),
  );
  for (const [field, errorText = true] of invalidFields)
    field.setErrors({ required: true, [STEP_ERROR]: errorText });
  return invalidFields.map(([field]) => field);
}
