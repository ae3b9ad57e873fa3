/*
 * Builds the controls for an occupation and for the free text that explains an "other" one, and
 * joins the two values into one text to show.
 */
import { setEnabled } from '../fields/set-enabled';
import { textControl } from '../fields/text-control';
import { oneOfValidator, required } from '../fields/validators';

export function createOccupationControl(getOccupations: () => readonly string[]) {
  return textControl(
    required('Choose the occupation'),
    oneOfValidator(getOccupations, 'Choose an occupation from the list'),
  );
}

/** Whether the chosen occupation is "Other" or "OTHERS". The user then has to describe the occupation. */
export function isOtherOccupation(occupation = ''): boolean {
  // Tests only the start, in upper or lower case, so a longer text such as "Other services"
  // matches too.
  return /^other/i.test(occupation);
}

export function createOtherOccupationControl(occupation = '', description = '') {
  const control = textControl(required('Enter the occupation'));
  control.setValue(description);
  setEnabled(control, isOtherOccupation(occupation));
  return control;
}

export function describeOccupation(occupation = '', description = ''): string {
  // "Others" with "Beekeeper" gives "Beekeeper", and with '' it gives "Others". For "Teacher", a
  // leftover description is ignored.
  return (isOtherOccupation(occupation) && description) || occupation;
}
