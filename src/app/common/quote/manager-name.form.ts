import { FormGroup } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { rule } from '../fields/validators';

export type ManagerNameForm = ReturnType<typeof managerNameForm>;

export function managerNameForm() {
  const noFullStop = rule((text) => !text.includes('.'), 'Leave out the full stop');
  return new FormGroup({ name: textControl(noFullStop), place: textControl(noFullStop) });
}

/** For the steps that need the manager: a desk's `toGoOn`, a link's `prepare`. */
export function managerProblems(name: string, place: string): readonly string[] {
  return name.trim() && place.trim() ? [] : ["Enter the relationship manager's name and place"];
}
