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
    for (const verified of [false, true, false]) {
      numbers.componentRef.setInput('verified', verified);
      await numbers.whenStable();
      expect(form.valid).toBe(verified);
      expect(form.getRawValue().cKYCNumber).toBe(cKYCNumber); // it goes out all the same
    }
  },
);
