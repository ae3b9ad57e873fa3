import { PremiumQuoteDetails } from '../health-insurance/shared/health.model';
import {
  newTopUpInsured,
  newTopUpRecord,
  TopUpInsured,
  VarelTopUpPolicyModel,
} from '../health-insurance/varel-topup/varel-topup.model';

/**
 * The record of VarelTopUp for banks. `usertype` is "RUVIVOUser", "CallCenterUser", "TAMRINUser" or, for employees of
 * Tamrin who buy without a seller, "MicroSite".
 */
export interface HealthPolicyModel extends VarelTopUpPolicyModel {
  branchCode?: string;
  /** Details that the bank requires about its employee. */
  bankinfo?: { bankDetails: { propertyName: string; propertyValue?: string }[] };
}

/** The payable price. It also contains the one-year price, which requests have to send back unchanged. */
export interface BankQuote extends PremiumQuoteDetails {
  OneYearQuoteDetails?: PremiumQuoteDetails;
}

export interface BankInsured extends TopUpInsured {
  questionThreeAnswer?: string;
  questionFourAnswer?: string;
  /** Copies of the health answers, with the wording of the questions. */
  MedicalQuestionAndAnswer?: { question: string; answer: string; questionNumber: string }[];
}

export function newBankTopUpRecord(): HealthPolicyModel {
  return newTopUpRecord({ campaignCode: 'tamrin1', isLoanApplicable: false });
}

export function newBankTopUpInsured(relation: string): BankInsured {
  return { ...newTopUpInsured(relation), questionThreeAnswer: 'No', questionFourAnswer: 'No' };
}

/**
 * Whether the policy is sold by the staff of the bank Tamrin, or bought by one of its employees. Quotes without a user
 * type are recognised by their campaign code.
 */
export function isTamrinSale({
  campaignCode,
  usertype = '',
}: Pick<HealthPolicyModel, 'campaignCode' | 'usertype'>): boolean {
  if (['TAMRINUser', 'MicroSite'].includes(usertype)) return true;
  const isOfOtherSeller = ['RUVIVOUser', 'CallCenterUser'].includes(usertype);
  return !isOfOtherSeller && campaignCode?.toLowerCase() === 'tamrin1';
}

export function isBoughtByTamrinEmployee(
  record: Pick<HealthPolicyModel, 'campaignCode' | 'usertype'>,
): boolean {
  return isTamrinSale(record) && record.usertype !== 'TAMRINUser';
}
