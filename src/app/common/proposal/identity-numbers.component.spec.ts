/*
 * Checks that a number which fails validation blocks the form only while it isn't marked as
 * verified. One form and one component go through four changes of that input, and each result
 * depends on those before it.
 */
import { FormGroup } from '@angular/forms';
import { TestBed } from '@angular/core/testing';
import { createNameAndBirthDateControls } from '../people/identity.form';
import {
  createIdentityNumberControls,
  IdentityNumbersComponent,
} from './identity-numbers.component';

it.each(['5000123456789', 'L50001234567890', 'XXXXXXXXXX4321'])(
  'validates the number %s only if it does not come from the register',
  async (cKYCNumber) => {
    const form = new FormGroup({
      ...createNameAndBirthDateControls(),
      ...createIdentityNumberControls(),
    });
    form.patchValue({ firstName: 'Arvind', dateOfBirth: '14/03/1978', cKYCNumber });
    const numbers = TestBed.createComponent(IdentityNumbersComponent);
    numbers.componentRef.setInput('form', form);
    // Waits until the component has reacted to the input before reading the form. The raw value
    // also has disabled controls, which `value` would leave out.
    const is = async (verified: boolean) => {
      numbers.componentRef.setInput('isKycVerified', verified);
      await numbers.whenStable();
      return [form.valid, form.getRawValue().cKYCNumber];
    };
    expect(await is(false)).toEqual([false, cKYCNumber]);
    expect(await is(true)).toEqual([true, cKYCNumber]); // disabled, but still sent
    expect(await is(false)).toEqual([true, '']); // cleared, because it may be another person now
    // The number returns after it was cleared, though nobody has typed it again.
    expect(await is(true)).toEqual([true, cKYCNumber]);
  },
);
