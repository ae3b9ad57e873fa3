import { setEnabled } from '../fields/set-enabled';
import { textControl } from '../fields/text-control';
import { oneOf, required } from '../fields/validators';

export function occupationControl(occupations: () => readonly string[]) {
  return textControl(
    required('Choose the occupation'),
    oneOf(occupations, 'Choose an occupation from the list'),
  );
}

/** "Other", "OTHERS": what the list doesn't have is told in a few words. */
export function isOtherOccupation(occupation = ''): boolean {
  return /^other/i.test(occupation);
}

/** For these words. `ui-other-occupation` asks for them. */
export function otherOccupationControl(occupation = '', words = '') {
  const control = textControl(required('Enter the occupation'));
  control.setValue(words);
  setEnabled(control, isOtherOccupation(occupation));
  return control;
}

/** What somebody does, in the words that tell most. */
export function occupationInFull(occupation = '', words = ''): string {
  return (isOtherOccupation(occupation) && words) || occupation;
}
