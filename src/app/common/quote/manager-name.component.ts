/*
 * Draws the two manager fields, name and location, for a form that the parent creates and passes
 * in; the entries live in that form, not here.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TextComponent } from '../fields/text.component';
import { getTextForUser } from '../session/text-for-user';
import { ManagerNameForm } from './manager-name.form';

/** Fields for a relationship manager's name and location, for partner banks without manager codes. */
@Component({
  selector: 'ui-manager-name',
  imports: [TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-text label="Manager's name" [hint]="managerNameHint" [control]="form().controls.name" />
    <ui-text label="Manager's location" [control]="form().controls.place" />
  `,
  host: { class: 'fields' },
})
export class ManagerNameComponent {
  readonly form = input.required<ManagerNameForm>();

  /**
   * Worked out once when the component is created, so the hint doesn't follow a later change of
   * user.
   */
  protected readonly managerNameHint = getTextForUser(
    'Your contact at the bank. Your branch can tell you the name',
    '',
  );
}
