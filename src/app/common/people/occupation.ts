import { setEnabled } from '../fields/set-enabled';
import { textControl } from '../fields/text-control';
import { oneOfValidator, required } from '../fields/validators';

export function occupationControl(occupations: () => readonly string[]) {
  return textControl(
    required('Choose the occupation'),
    oneOfValidator(occupations, 'Choose an occupation from the list'),
  );
}

/** "Other", "OTHERS": what the list doesn't have is told in a few words. */
export function isOtherOccupation(occupation = ''): boolean {
  return /^other/i.test(occupation);
}

/** For these words. `ui-other-occupation` asks for them. */
export function otherOccupationControl(occupation = '', description = '') {
  const control = textControl(required('Enter the occupation'));
  control.setValue(description);
  setEnabled(control, isOtherOccupation(occupation));
  return control;
}

/** What somebody does, in the words that tell most. */
export function occupationText(occupation = '', description = ''): string {
  return (isOtherOccupation(occupation) && description) || occupation;
}
