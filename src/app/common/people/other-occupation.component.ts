/*
 * Shows a text field for describing the occupation only while the occupation is an "other" one,
 * and keeps the parent's control enabled or disabled to match.
 */
import { ChangeDetectionStrategy, Component, computed, effect, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { setEnabled } from '../fields/set-enabled';
import { TextComponent } from '../fields/text.component';
import { isOtherOccupation } from './occupation';

@Component({
  selector: 'ui-other-occupation',
  imports: [TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (needsOccupationDescription()) {
      <ui-text [label]="label()" hint="Describe it in a few words" [control]="control()" />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class OtherOccupationComponent {
  readonly occupation = input.required<string>();
  readonly label = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  protected readonly needsOccupationDescription = computed(() =>
    isOtherOccupation(this.occupation()),
  );

  constructor() {
    // Hiding the field isn't enough, because the control belongs to the parent's form and a
    // required but invisible field would block it. The effect runs again when the occupation or
    // the control changes.
    effect(() => setEnabled(this.control(), this.needsOccupationDescription()));
  }
}
