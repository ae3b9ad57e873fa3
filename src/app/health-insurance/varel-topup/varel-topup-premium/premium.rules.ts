import { ManagerCodeForm } from '../../../common/quote/manager-code.component';
import { OtherPoliciesEntries } from '../../../common/quote/other-policies.form';
import { enterOtherPolicies, managerFields, otherPoliciesEntries } from '../../shared/price-screen';
import { Edition } from '../edition';
import { isOfGroupCompany, VarelTopUpPolicyModel } from '../varel-topup.model';

export interface PremiumEntries {
  others: OtherPoliciesEntries;
  manager: ReturnType<ManagerCodeForm['getRawValue']>;
  loan: string;
  loanNumber: string;
}

export function premiumEntries(record: VarelTopUpPolicyModel): PremiumEntries {
  const manager = record.ruvivoDetails;
  return {
    others: otherPoliciesEntries(record, record.calculatePremiumData.isKVEmployee),
    manager: { code: manager?.ruvivoAccountManagerCode ?? '', name: manager?.lgName ?? '' },
    loan: record.isLoanApplicable ? 'Yes' : 'No',
    loanNumber: manager?.loanNumber ?? '',
  };
}

export function enterPremiumEntries(
  record: VarelTopUpPolicyModel,
  { others, manager, loan, loanNumber }: PremiumEntries,
  { previousInsurer }: Pick<Edition, 'previousInsurer'>,
): void {
  enterOtherPolicies(record, others);
  record.existingInsurerData = record.existingInsurerData?.map((one) => ({
    ...previousInsurer,
    ...one,
  }));
  if (record.isPortablePolicy) record.isPortablePolicy = others.isMoving === 'Yes' ? 'Yes' : 'No';
  // A "No" stands there from the start. It says something only where an answer is known.
  if (loan === 'Yes' || record.isLoanApplicable !== undefined) {
    record.isLoanApplicable = loan === 'Yes';
  }
  const isEmployee = others.isEmployee === 'Yes' || isOfGroupCompany(record);
  if (others.isEmployee) record.calculatePremiumData.isKVEmployee = isEmployee ? 'Yes' : 'No';
  if (record.usertype === 'RUVIVOUser') {
    record.ruvivoDetails = {
      ...record.ruvivoDetails, // the bank's number of the customer stays
      ...managerFields(manager, record.ruvivoDetails),
      ...((loan === 'Yes' || record.ruvivoDetails?.loanNumber) && {
        loanNumber: loanNumber.trim(),
      }),
    };
  }
}
