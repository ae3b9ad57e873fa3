/*
 * Converts between the record and the entries of the price screen. Reading fills gaps with empty
 * strings and "No", so applying has to distinguish such defaults from real answers before it
 * changes the record in place.
 */
import { ManagerCodeForm } from '../../../common/quote/manager-code.component';
import { OtherPoliciesEntries } from '../../../common/quote/other-policies.form';
import {
  applyOtherAndPreviousPolicies,
  createRelationshipManagerFields,
  readOtherAndPreviousPolicies,
} from '../../shared/price-screen';
import { TopUpEdition } from '../edition';
import { isBoughtByGroupEmployee, VarelTopUpPolicyModel } from '../varel-topup.model';

export interface PriceScreenEntries {
  others: OtherPoliciesEntries;
  manager: ReturnType<ManagerCodeForm['getRawValue']>;
  loan: string;
  loanNumber: string;
}

export function getPriceScreenEntries(record: VarelTopUpPolicyModel): PriceScreenEntries {
  const bankDetails = record.ruvivoDetails;
  return {
    others: readOtherAndPreviousPolicies(record, record.calculatePremiumData.isKVEmployee),
    manager: { code: bankDetails?.ruvivoAccountManagerCode ?? '', name: bankDetails?.lgName ?? '' },
    loan: record.isLoanApplicable ? 'Yes' : 'No',
    loanNumber: bankDetails?.loanNumber ?? '',
  };
}

export function applyPriceScreenEntries(
  record: VarelTopUpPolicyModel,
  { others: otherPolicies, manager, loan, loanNumber }: PriceScreenEntries,
  { previousInsurerFields }: Pick<TopUpEdition, 'previousInsurerFields'>,
): void {
  applyOtherAndPreviousPolicies(record, otherPolicies);
  // The insurer's own fields come last and win over the defaults. A missing list stays missing.
  record.existingInsurerData = record.existingInsurerData?.map((existingInsurer) => ({
    ...previousInsurerFields,
    ...existingInsurer,
  }));
  // A record without a value here doesn't get one.
  if (record.isPortablePolicy)
    record.isPortablePolicy = otherPolicies.isMoving === 'Yes' ? 'Yes' : 'No';
  // If the record has no answer about a loan yet, the form's "No" can be just a default, so it isn't applied.
  if (loan === 'Yes' || record.isLoanApplicable !== undefined) {
    record.isLoanApplicable = loan === 'Yes';
  }
  // An employee of a group company counts as an employee even if the answer is "No". An empty
  // answer leaves the recorded discount alone.
  const isEmployee = otherPolicies.isEmployee === 'Yes' || isBoughtByGroupEmployee(record);
  if (otherPolicies.isEmployee)
    record.calculatePremiumData.isKVEmployee = isEmployee ? 'Yes' : 'No';
  if (record.usertype === 'RUVIVOUser') {
    // A recorded loan number is also overwritten after the answer changes to "No", so the old
    // number doesn't stay behind.
    record.ruvivoDetails = {
      ...record.ruvivoDetails, // keeps the bank's customer number
      ...createRelationshipManagerFields(manager, record.ruvivoDetails),
      ...((loan === 'Yes' || record.ruvivoDetails?.loanNumber) && {
        loanNumber: loanNumber.trim(),
      }),
    };
  }
}
