/*
 * Builds a form of three Yes/No questions with their details, and turns the entries about the
 * policy and the job into a list for the record. Each question is tied to its details, so these
 * only count after a "Yes". The entries about the previous insurer are not part of that list.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { OtherInsurancePolicyDetail } from '../common.model';
import { enableOrClearDetailsByAnswer } from '../fields/enable-after-yes';
import { textControl } from '../fields/text-control';
import { createPreviousInsurerControls } from './previous-insurer.form';

export type OtherPoliciesForm = ReturnType<typeof createOtherPoliciesForm>;
export type OtherPoliciesEntries = ReturnType<OtherPoliciesForm['getRawValue']>;

/**
 * Creates the form that asks about a switch from another insurer, another policy with Vudedev, and a job at Vudedev.
 */
export function createOtherPoliciesForm() {
  const createYesNoControl = () => new FormControl('No', { nonNullable: true });
  const createRequiredTextControl = () => textControl(Validators.required);
  // The `policyNumber` in `previous` has no validator; placed after the spread, it replaces any
  // control of that name from there.
  const form = new FormGroup({
    isMoving: createYesNoControl(),
    previous: new FormGroup({ ...createPreviousInsurerControls(), policyNumber: textControl() }),
    hasPolicy: createYesNoControl(),
    policyNumber: createRequiredTextControl(),
    isEmployee: createYesNoControl(),
    employeeNumber: createRequiredTextControl(),
  });
  const {
    isMoving: isSwitchingInsurer,
    previous: previousInsurer,
    hasPolicy,
    policyNumber,
    isEmployee,
    employeeNumber,
  } = form.controls;
  // The form starts valid although two text controls are required, because these calls take the
  // details out of validation while the answer is "No".
  enableOrClearDetailsByAnswer(isSwitchingInsurer, previousInsurer);
  enableOrClearDetailsByAnswer(hasPolicy, policyNumber);
  enableOrClearDetailsByAnswer(isEmployee, employeeNumber);
  return form;
}

export function toOtherPolicyDetails(entries: OtherPoliciesEntries): OtherInsurancePolicyDetail[] {
  const { hasPolicy, policyNumber, isEmployee, employeeNumber } = entries;
  // One "Yes" is enough for an entry, and it holds both numbers: an employee without a policy gets
  // an empty policy number beside the employee number.
  return [hasPolicy, isEmployee].includes('Yes') ? [{ policyNumber, employeeNumber }] : [];
}
