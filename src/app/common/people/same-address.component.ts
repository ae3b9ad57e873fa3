import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
} from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { controlState } from '../fields/control-state';
import { enable } from '../fields/enable';
import { AddressComponent, addressFields, AddressForm } from './address.component';

export function sameAddressFields() {
  const address = addressFields();
  const sameAddress = new FormControl(true, { nonNullable: true });
  const follow = () =>
    Object.values(address).forEach((control) => enable(control, !sameAddress.value));
  follow();
  sameAddress.valueChanges.subscribe(follow);
  return { sameAddress, ...address };
}

/** An address that is asked for only when it isn't one that is known already. */
@Component({
  selector: 'ui-same-address',
  imports: [AddressComponent, MatCheckbox, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-checkbox [formControl]="form().controls.sameAddress">{{ label() }}</mat-checkbox>
    @if (!sameAddress.value()) {
      <ui-address [short]="short()" [form]="form()" />
    }
  `,
  host: { class: 'stack' },
})
export class SameAddressComponent {
  readonly form = input.required<{
    controls: AddressForm['controls'] & Pick<ReturnType<typeof sameAddressFields>, 'sameAddress'>;
  }>();
  readonly label = input('Lives at the same address');
  /** See ui-address */
  readonly short = input(false, { transform: booleanAttribute });
  protected readonly sameAddress = controlState(
    computed(() => this.form().controls.sameAddress),
    this.label,
  );
}
