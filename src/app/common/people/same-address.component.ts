import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { createFormSignal } from '../fields/control-state';
import { setEnabled } from '../fields/set-enabled';
import { AddressComponent } from './address.component';
import { AddressForm } from './address.form';

/** Returns the address controls and one for the checkbox "same address", which disables them while it is checked. */
export function createSameAddressFields<A extends AddressForm['controls']>(address: A) {
  const sameAddress = new FormControl(true, { nonNullable: true });
  const updateAddressControls = () =>
    Object.values(address).forEach((control) => setEnabled(control, !sameAddress.value));
  updateAddressControls();
  sameAddress.valueChanges.subscribe(updateAddressControls);
  return { sameAddress, ...address };
}

/** Asks whether an address is the same as another one. If not, asks for the address. */
@Component({
  selector: 'ui-same-address',
  imports: [AddressComponent, MatCheckbox, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-checkbox [formControl]="form().controls.sameAddress">{{ label() }}</mat-checkbox>
    @if (!sameAddress()) {
      <ui-address [needsState]="needsState()" [form]="form()" />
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
  readonly needsState = input(true);
  protected readonly sameAddress = createFormSignal(
    computed(() => this.form().controls.sameAddress),
    ({ value }) => value,
  );
}
