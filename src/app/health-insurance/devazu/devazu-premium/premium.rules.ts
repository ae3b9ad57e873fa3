import { YesNo } from '../../../common/common.model';
import { ManagerCodeForm } from '../../../common/quote/manager-code.component';
import { OtherPoliciesEntries } from '../../../common/quote/other-policies.form';
import { isTermLimitedToOneYear, paysInInstalments } from '../../shared/price-choices';
import {
  applyOtherAndPreviousPolicies,
  createRelationshipManagerFields,
  readOtherAndPreviousPolicies,
} from '../../shared/price-screen';
import { DevazuPolicyModel } from '../devazu.model';
import { removeTopUp } from './top-up.rules';

interface PriceScreenEntries {
  others: OtherPoliciesEntries;
  manager: ReturnType<ManagerCodeForm['getRawValue']>;
}

/**
 * Adjusts the record if the customer pays in instalments: removes the top-up, and limits the term of direct customers
 * to one year.
 */
export function applyInstalmentLimits(record: DevazuPolicyModel): void {
  if (isTermLimitedToOneYear(record)) record.calculatePremiumData.periodOfInsurance = '1';
  if (paysInInstalments(record)) removeTopUp(record);
}

/** Whether the quote needs the code of a bank's relationship manager. Quotes of the bank Ostrel don't need it. */
export function needsManagerCode({ isdirectCustomer, userType }: DevazuPolicyModel): boolean {
  return isdirectCustomer === 'No' && userType !== 'ostrelUser';
}

export function getPriceScreenEntries(record: DevazuPolicyModel): PriceScreenEntries {
  const bankDetails = record.ruvivoDetails;
  return {
    others: readOtherAndPreviousPolicies(record, record.calculatePremiumData.vtuIsKVEmployee),
    manager: { code: bankDetails?.ruvivoAccountManagerCode ?? '', name: bankDetails?.lgName ?? '' },
  };
}

export function applyPriceScreenEntries(
  record: DevazuPolicyModel,
  { others: otherPolicies, manager }: PriceScreenEntries,
): void {
  applyOtherAndPreviousPolicies(record, otherPolicies);
  const { calculatePremiumData: premiumData } = record;
  if (otherPolicies.isEmployee && premiumData.vtuIsKVEmployee)
    premiumData.vtuIsKVEmployee = otherPolicies.isEmployee as YesNo;
  if (needsManagerCode(record)) {
    record.ruvivoDetails = {
      ...record.ruvivoDetails, // keeps the bank's customer number
      ...createRelationshipManagerFields(manager, record.ruvivoDetails),
    };
  }
}
