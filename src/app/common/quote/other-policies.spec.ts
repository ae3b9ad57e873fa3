/*
 * Takes one form through a series of answers, each step building on the state the last one left,
 * and checks its validity and the data made from it.
 */
import { createOtherPoliciesForm, toOtherPolicyDetails } from './other-policies.form';
import { toExistingInsurerData } from './previous-insurer.form';

it('asks for details only after a "Yes", and clears them after a "No"', () => {
  const form = createOtherPoliciesForm();
  expect(form.valid).toBe(true);

  form.patchValue({ hasPolicy: 'Yes', isEmployee: 'Yes' });
  expect(form.valid).toBe(false);
  form.patchValue({ policyNumber: 'P-1', employeeNumber: 'E-1' });
  expect(form.valid).toBe(true);

  form.patchValue({ hasPolicy: 'No' });
  expect(toOtherPolicyDetails(form.getRawValue())).toEqual([
    { policyNumber: '', employeeNumber: 'E-1' },
  ]);
  form.patchValue({ isEmployee: 'No' });
  expect(toOtherPolicyDetails(form.getRawValue())).toEqual([]);

  // Untouched details don't greet the user with errors, so a new "Yes" must present them untouched
  // even after a failed submit.
  form.markAllAsTouched(); // like a submit with errors
  form.patchValue({ isMoving: 'Yes' });
  expect([form.valid, form.controls.previous.touched]).toEqual([false, false]);
  form.patchValue({ previous: { insurerName: 'Sagar Assurance' } });
  expect(form.valid).toBe(true);
  // The round trip through JSON drops properties that are undefined.
  expect(JSON.parse(JSON.stringify(toExistingInsurerData(form.getRawValue().previous)))).toEqual([
    { insurerName: 'Sagar Assurance', policyNumber: '', portingReason: [] },
  ]);
  form.patchValue({ isMoving: 'No' });
  expect(form.valid).toBe(true);
});
