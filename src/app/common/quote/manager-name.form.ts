/*
 * Creates the name and location controls of a manager and reports when either entry is missing.
 */
import { FormGroup } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { createValidator } from '../fields/validators';
import { RequiredField } from './required-fields';

export type ManagerNameForm = ReturnType<typeof createManagerNameForm>;

export function createManagerNameForm() {
  // The function returns true for text that may stay: "MG Road" passes, "M.G. Road" is refused,
  // and an empty text passes too.
  const noFullStopValidator = createValidator(
    (text) => !text.includes('.'),
    'Remove the full stop',
  );
  return new FormGroup({
    name: textControl(noFullStopValidator),
    place: textControl(noFullStopValidator),
  });
}

export function listRequiredManagerFields({ controls }: ManagerNameForm): readonly RequiredField[] {
  return [[controls.name], [controls.place]];
}

/**
 * Spaces alone count as missing, and one message covers both fields.
 */
export function findManagerNameProblems(name: string, location: string): readonly string[] {
  return name.trim() && location.trim()
    ? []
    : ["Enter the relationship manager's name and location"];
}
