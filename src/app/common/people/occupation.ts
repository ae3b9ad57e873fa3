import { textControl } from '../fields/text-control';
import { filled, listed } from '../fields/validators';

export function occupationControl(occupations: () => readonly string[]) {
  return textControl(
    filled('Choose the occupation'),
    listed(occupations, 'Choose an occupation from the list'),
  );
}
