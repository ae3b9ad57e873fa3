import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { createFormSignal } from '../fields/control-state';
import { setEnabled } from '../fields/set-enabled';
import { AddressComponent } from './address.component';
import { AddressForm } from './address.form';

/** Adds a checkbox that disables the address fields while it is checked. */
export function createSameAddressFields<A extends AddressForm['controls']>(address: A) {
  const sameAddress = new FormControl(true, { nonNullable: true });
  const updateFields = () =>
    Object.values(address).forEach((control) => setEnabled(control, !sameAddress.value));
  updateFields();
  sameAddress.valueChanges.subscribe(updateFields);
  return { sameAddress, ...address };
}

/** Checkbox for "same address". The address fields are shown only while it isn't checked. */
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
  /** False if the back end accepts a city without a known state. */
  readonly needsState = input(true);
  protected readonly sameAddress = createFormSignal(
    computed(() => this.form().controls.sameAddress),
    ({ value }) => value,
  );
}
