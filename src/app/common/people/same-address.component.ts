import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { createFormSignal } from '../fields/control-state';
import { setEnabled } from '../fields/set-enabled';
import { AddressComponent } from './address.component';
import { AddressForm } from './address.form';

/**
 * Returns the address controls, and a control for the checkbox "same address". While the box is checked, the address
 * controls are disabled.
 */
export function createSameAddressControls<A extends AddressForm['controls']>(addressControls: A) {
  const sameAddress = new FormControl(true, { nonNullable: true });
  const enableAddressIfDifferent = () =>
    Object.values(addressControls).forEach((control) => setEnabled(control, !sameAddress.value));
  enableAddressIfDifferent();
  sameAddress.valueChanges.subscribe(enableAddressIfDifferent);
  return { sameAddress, ...addressControls };
}

/**
 * Asks whether two people, such as the proposer and the nominee, have the same address. If not, asks for the second
 * person's address.
 */
@Component({
  selector: 'ui-same-address',
  imports: [AddressComponent, MatCheckbox, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-checkbox [formControl]="form().controls.sameAddress">{{ label() }}</mat-checkbox>
    @if (!isSameAddress()) {
      <ui-address [requiresKnownState]="requiresKnownState()" [form]="form()" />
    }
  `,
  host: { class: 'stack' },
})
export class SameAddressComponent {
  readonly form = input.required<{
    controls: AddressForm['controls'] & { sameAddress: FormControl<boolean> };
  }>();
  readonly label = input('Lives at the same address');
  /** Whether to refuse a city whose state can't be found. */
  readonly requiresKnownState = input(true);
  protected readonly isSameAddress = createFormSignal(
    computed(() => this.form().controls.sameAddress),
    ({ value }) => value,
  );
}
