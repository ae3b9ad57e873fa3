import { homeIn } from '../common/kyc/kyc-parts';
import { Product } from '../common/record/product';
import { HEALTH_KYC } from '../health-insurance/shared/health-kyc';
import {
  dataToSend,
  newPolicy,
  newTopUpInsured,
  TopUpInsured,
  VAREL_TOPUP,
  VarelTopUpPolicyModel,
} from '../health-insurance/varel-topup/varel-topup.model';

/** `usertype`: "RUVIVOUser", "CallCenterUser", "TAMRINUser" or "MicroSite". */
export interface HealthPolicyModel extends VarelTopUpPolicyModel {
  branchCode?: string;
  /** What the bank wants to know of its employees. */
  bankinfo?: { bankDetails: { propertyName: string; propertyValue?: string }[] };
}

export interface BankInsured extends TopUpInsured {
  questionThreeAnswer: string;
  questionFourAnswer: string;
  /** What was asked, word for word. */
  MedicalQuestionAndAnswer?: { question: string; answer: string; questionNumber: string }[];
}

/** VarelTopUp for partner banks and the call centre. */
export const HEALTH: Product<HealthPolicyModel> = {
  ...VAREL_TOPUP,
  recordKey: 'HealthPolicyModel',
  root: '/health',
  steps: {
    ...VAREL_TOPUP.steps,
    Family: ['health-premium-form'],
    'Cover and price': ['health-premium'],
  },
  annexes: (record) => ({ annexure: annexureOf(record) }),
  consent: {
    key: 'Health',
    base: 'VTP_PATH',
    offlineStatus: 'afterotp',
    paysOffline: ({ campaignCode }) => campaignCode?.toUpperCase() === 'RUVIVO1',
  },
  kyc: {
    ...HEALTH_KYC,
    key: 'RUVIVO1',
    save: { base: 'VTP_PATH', path: '/Product/VarelTopUp/SaveProposerAndInsuredDetails' },
    quoteParameter: 'quoteId',
    home: { ...homeIn(HEALTH_KYC.target.proposer), screen: 'proposer-details' },
  },
  newRecord: newBankPolicy,
  body: (record) => {
    const { proposerDetailsData: proposer, premiumQuoteDetails } = record;
    const [quote] = premiumQuoteDetails;
    return {
      ...record,
      calculatePremiumData: dataToSend(record, 'sumInsuredAmt', 'deductibleAmt'),
      proposerDetailsData: { ...proposer, validatePan: proposer.panNumber ? 'Yes' : '' },
      premiumQuoteDetails: { QuoteDetails: quote, OneYearQuoteDetails: quote },
    };
  },
};

export function newBankPolicy(): HealthPolicyModel {
  return newPolicy({ campaignCode: 'tamrin1', isLoanApplicable: false });
}

export function newBankInsured(relation: string): BankInsured {
  return { ...newTopUpInsured(relation), questionThreeAnswer: 'No', questionFourAnswer: 'No' };
}

/** Sold to an employee of this bank. Some quotes tell it only by their campaign. */
export function isOfTamrin({
  campaignCode,
  usertype = '',
}: Pick<HealthPolicyModel, 'campaignCode' | 'usertype'>): boolean {
  if (['TAMRINUser', 'MicroSite'].includes(usertype)) return true;
  const isOfOther = ['RUVIVOUser', 'CallCenterUser'].includes(usertype);
  return !isOfOther && campaignCode?.toLowerCase() === 'tamrin1';
}

export function annexureOf(record: HealthPolicyModel): string {
  return isOfTamrin(record) ? 'Annexures_TAMRIN1.pdf' : 'Annexures_RUVIVO.pdf';
}
