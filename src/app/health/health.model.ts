import { PremiumQuoteDetails } from '../health-insurance/shared/health.model';
import {
  newTopUpInsured,
  newTopUpRecord,
  TopUpInsured,
  VarelTopUpPolicyModel,
} from '../health-insurance/varel-topup/varel-topup.model';

/** `usertype`: "RUVIVOUser", "CallCenterUser", "TAMRINUser" or, for employees who buy by themselves, "MicroSite". */
export interface HealthPolicyModel extends VarelTopUpPolicyModel {
  branchCode?: string;
  /** Details that the bank requires about its employee. */
  bankinfo?: { bankDetails: { propertyName: string; propertyValue?: string }[] };
}

/** The payable price. The one-year price is a separate part, which requests repeat unchanged. */
export interface BankQuote extends PremiumQuoteDetails {
  OneYearQuoteDetails?: PremiumQuoteDetails;
}

export interface BankInsured extends TopUpInsured {
  questionThreeAnswer?: string;
  questionFourAnswer?: string;
  /** The questions word for word, with the answers. */
  MedicalQuestionAndAnswer?: { question: string; answer: string; questionNumber: string }[];
}

export function newBankPolicy(): HealthPolicyModel {
  return newTopUpRecord({ campaignCode: 'tamrin1', isLoanApplicable: false });
}

export function newBankInsured(relation: string): BankInsured {
  return { ...newTopUpInsured(relation), questionThreeAnswer: 'No', questionFourAnswer: 'No' };
}

/**
 * Whether the policy is sold by Tamrin's staff or bought by one of its employees. Some quotes show this only by
 * their campaign code.
 */
export function isTamrinSale({
  campaignCode,
  usertype = '',
}: Pick<HealthPolicyModel, 'campaignCode' | 'usertype'>): boolean {
  if (['TAMRINUser', 'MicroSite'].includes(usertype)) return true;
  const isOfOtherSeller = ['RUVIVOUser', 'CallCenterUser'].includes(usertype);
  return !isOfOtherSeller && campaignCode?.toLowerCase() === 'tamrin1';
}

/** Whether an employee of Tamrin buys the policy, without the help of its staff. */
export function isBoughtByEmployee(
  record: Pick<HealthPolicyModel, 'campaignCode' | 'usertype'>,
): boolean {
  return isTamrinSale(record) && record.usertype !== 'TAMRINUser';
}
