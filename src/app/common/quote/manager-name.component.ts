import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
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

/** A partner bank's relationship manager, where the bank has no codes for them. */
@Component({
  selector: 'ui-manager-name',
  imports: [TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-text label="Manager's name" [control]="form().controls.name" />
    <ui-text label="Manager's place" [control]="form().controls.place" />
  `,
  host: { class: 'fields' },
})
export class ManagerNameComponent {
  readonly form = input.required<ManagerNameForm>();
}
