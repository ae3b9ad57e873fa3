import { PremiumQuoteDetails } from '../health-insurance/shared/health.model';
import {
  newTopUpInsured,
  newTopUpRecord,
  TopUpInsured,
  VarelTopUpPolicyModel,
} from '../health-insurance/varel-topup/varel-topup.model';

/** `usertype`: "RUVIVOUser", "CallCenterUser", "TAMRINUser" or "MicroSite". */
export interface HealthPolicyModel extends VarelTopUpPolicyModel {
  branchCode?: string;
  /** What the bank wants to know of its employees. */
  bankinfo?: { bankDetails: { propertyName: string; propertyValue?: string }[] };
}

/** What is to be paid. Banks are told the price of the year apart, and it goes back as it came. */
export interface BankQuote extends PremiumQuoteDetails {
  OneYearQuoteDetails?: PremiumQuoteDetails;
}

export interface BankInsured extends TopUpInsured {
  questionThreeAnswer?: string;
  questionFourAnswer?: string;
  /** What was asked, word for word. */
  MedicalQuestionAndAnswer?: { question: string; answer: string; questionNumber: string }[];
}

export function newBankPolicy(): HealthPolicyModel {
  return newTopUpRecord({ campaignCode: 'tamrin1', isLoanApplicable: false });
}

export function newBankInsured(relation: string): BankInsured {
  return { ...newTopUpInsured(relation), questionThreeAnswer: 'No', questionFourAnswer: 'No' };
}

/** Sold to an employee of this bank. Some quotes tell it only by their campaign. */
export function isTamrinSale({
  campaignCode,
  usertype = '',
}: Pick<HealthPolicyModel, 'campaignCode' | 'usertype'>): boolean {
  if (['TAMRINUser', 'MicroSite'].includes(usertype)) return true;
  const isOfOtherSeller = ['RUVIVOUser', 'CallCenterUser'].includes(usertype);
  return !isOfOtherSeller && campaignCode?.toLowerCase() === 'tamrin1';
}

/** Bought by one of its employees, not sold by its staff. */
export function isBoughtByEmployee(
  record: Pick<HealthPolicyModel, 'campaignCode' | 'usertype'>,
): boolean {
  return isTamrinSale(record) && record.usertype !== 'TAMRINUser';
}
