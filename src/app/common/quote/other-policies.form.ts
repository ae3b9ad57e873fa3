import { FormControl, FormGroup, Validators } from '@angular/forms';
import { OtherInsurancePolicyDetail } from '../common.model';
import { enableAfterYes } from '../fields/enable-after-yes';
import { textControl } from '../fields/text-control';
import { previousInsurerFields } from './previous-insurer.form';

export type OtherPoliciesForm = ReturnType<typeof otherPoliciesForm>;
export type OtherPoliciesEntries = ReturnType<OtherPoliciesForm['getRawValue']>;

/** What ties the customer to this insurer or another one already. */
export function otherPoliciesForm() {
  const answer = () => new FormControl('No', { nonNullable: true });
  const number = () => textControl(Validators.required);
  const form = new FormGroup({
    isMoving: answer(),
    previous: new FormGroup({ ...previousInsurerFields(), policyNumber: textControl() }),
    hasPolicy: answer(),
    policyNumber: number(),
    isEmployee: answer(),
    employeeNumber: number(),
  });
  const { isMoving, previous, hasPolicy, policyNumber, isEmployee, employeeNumber } = form.controls;
  enableAfterYes(isMoving, previous);
  enableAfterYes(hasPolicy, policyNumber);
  enableAfterYes(isEmployee, employeeNumber);
  return form;
}

export function otherInsurancePolicyDetails(
  entries: OtherPoliciesEntries,
): OtherInsurancePolicyDetail[] {
  const { hasPolicy, policyNumber, isEmployee, employeeNumber } = entries;
  return [hasPolicy, isEmployee].includes('Yes') ? [{ policyNumber, employeeNumber }] : [];
}
