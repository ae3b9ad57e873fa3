import { FormControl, FormGroup, Validators } from '@angular/forms';
import { OtherInsurancePolicyDetail } from '../common.model';
import { enableDetailsByAnswer } from '../fields/enable-after-yes';
import { textControl } from '../fields/text-control';
import { createPreviousInsurerFields } from './previous-insurer.form';

export type OtherPoliciesForm = ReturnType<typeof createOtherPoliciesForm>;
export type OtherPoliciesEntries = ReturnType<OtherPoliciesForm['getRawValue']>;

/**
 * Creates the form that asks about a switch from another insurer, another policy with Vudedev, and a job at Vudedev.
 */
export function createOtherPoliciesForm() {
  const createYesNoControl = () => new FormControl('No', { nonNullable: true });
  const createRequiredTextControl = () => textControl(Validators.required);
  const form = new FormGroup({
    isMoving: createYesNoControl(),
    previous: new FormGroup({ ...createPreviousInsurerFields(), policyNumber: textControl() }),
    hasPolicy: createYesNoControl(),
    policyNumber: createRequiredTextControl(),
    isEmployee: createYesNoControl(),
    employeeNumber: createRequiredTextControl(),
  });
  const { isMoving, previous, hasPolicy, policyNumber, isEmployee, employeeNumber } = form.controls;
  enableDetailsByAnswer(isMoving, previous);
  enableDetailsByAnswer(hasPolicy, policyNumber);
  enableDetailsByAnswer(isEmployee, employeeNumber);
  return form;
}

export function toOtherPolicyDetails(entries: OtherPoliciesEntries): OtherInsurancePolicyDetail[] {
  const { hasPolicy, policyNumber, isEmployee, employeeNumber } = entries;
  return [hasPolicy, isEmployee].includes('Yes') ? [{ policyNumber, employeeNumber }] : [];
}
