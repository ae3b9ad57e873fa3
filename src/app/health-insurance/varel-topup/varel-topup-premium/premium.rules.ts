import { ManagerForm } from '../../../common/quote/manager-code.component';
import { OtherPolicies } from '../../../common/quote/other-policies.form';
import { enterOtherPolicies, managerIn, otherPoliciesIn } from '../../shared/price-screen';
import { Edition } from '../edition';
import { isOfGroupCompany, VarelTopUpPolicyModel } from '../varel-topup.model';

export interface PremiumEntries {
  others: OtherPolicies;
  manager: ReturnType<ManagerForm['getRawValue']>;
  loan: string;
  loanNumber: string;
}

export function entriesOf(record: VarelTopUpPolicyModel): PremiumEntries {
  const manager = record.ruvivoDetails;
  return {
    others: otherPoliciesIn(record, record.calculatePremiumData.isKVEmployee),
    manager: { code: manager?.ruvivoAccountManagerCode ?? '', name: manager?.lgName ?? '' },
    loan: record.isLoanApplicable ? 'Yes' : 'No',
    loanNumber: manager?.loanNumber ?? '',
  };
}

export function enter(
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
      ...managerIn(manager, record.ruvivoDetails),
      ...((loan === 'Yes' || record.ruvivoDetails?.loanNumber) && {
        loanNumber: loanNumber.trim(),
      }),
    };
  }
}
