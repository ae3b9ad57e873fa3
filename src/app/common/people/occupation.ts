import { enable } from '../fields/enable';
import { textControl } from '../fields/text-control';
import { filled, listed } from '../fields/validators';

export function occupationControl(occupations: () => readonly string[]) {
  return textControl(
    filled('Choose the occupation'),
    listed(occupations, 'Choose an occupation from the list'),
  );
}

/** "Other", "OTHERS": what the list doesn't have is told in a few words. */
export function isOther(occupation = ''): boolean {
  return /^other/i.test(occupation);
}

/** For these words. `ui-other-occupation` asks for them. */
export function otherOccupationControl(occupation = '', words = '') {
  const control = textControl(filled('Enter the occupation'));
  control.setValue(words);
  enable(control, isOther(occupation));
  return control;
}

/** What somebody does, in the words that tell most. */
export function occupationInFull(occupation = '', words = ''): string {
  return (isOther(occupation) && words) || occupation;
}
