import { FormGroup } from '@angular/forms';
import { TestBed } from '@angular/core/testing';
import { personFields } from '../people/identity.form';
import { identityNumberFields, IdentityNumbersComponent } from './identity-numbers.component';

it.each(['5000123456789', 'L50001234567890', 'XXXXXXXXXX4321'])(
  'judges the number %s only as long as the register has not told it',
  async (cKYCNumber) => {
    const form = new FormGroup({ ...personFields(), ...identityNumberFields() });
    form.patchValue({ firstName: 'Arvind', dateOfBirth: '14/03/1978', cKYCNumber });
    const numbers = TestBed.createComponent(IdentityNumbersComponent);
    numbers.componentRef.setInput('form', form);
    const is = async (verified: boolean) => {
      numbers.componentRef.setInput('verified', verified);
      await numbers.whenStable();
      return [form.valid, form.getRawValue().cKYCNumber];
    };
    expect(await is(false)).toEqual([false, cKYCNumber]);
    expect(await is(true)).toEqual([true, cKYCNumber]); // it goes out all the same
    expect(await is(false)).toEqual([true, '']); // it is nobody else's
    expect(await is(true)).toEqual([true, cKYCNumber]);
  },
);
