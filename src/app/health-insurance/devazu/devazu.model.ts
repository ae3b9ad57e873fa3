import { YesNo } from '../../common/common.model';
import { formatRupeesShort } from '../../common/fields/money';
import { chosenPrice } from '../shared/health-price';
import { newHealthRecord } from '../shared/health-product';
import {
  CalculatePremiumData,
  HealthPolicyRecord,
  InsuredDetailsData,
  newInsured,
  PremiumQuoteDetails,
} from '../shared/health.model';
import { TOP_UP } from '../shared/top-up-offer';

/** A cover switch: the back end takes "on" and "off" before the first price, "Yes" and "No" after it. */
export type Switch = 'on' | 'off' | YesNo;

export interface DevazuPremiumData extends CalculatePremiumData {
  elitePlusCoverSelected: YesNo;
  supremePlusCoverSelected: YesNo;
  hospitalCashbenefitOpted: Switch;
  internationalTreatmentOpted: Switch;
  opttopupOpted: Switch;
  consumableItemsCoverageOpted: Switch;
  isHealthNWellnessBenefitCoverageSelected: Switch;
  isVoluntaryCoPaymentSelected: Switch;
  voluntaryCoPaymentPercentage: number;
  vtuSumInsured?: string;
  /** An employee of the insurer pays less for the top-up. */
  vtuIsKVEmployee?: YesNo;
  /** The top-up pays for illnesses that somebody has already, too. */
  vtuOptionalCoveragePEDOpted?: YesNo;
}

export interface DevazuInsured extends InsuredDetailsData {
  /** Answers to the two questions of the top-up, where it can be bought. Empty: still to be asked. */
  vtuMedicalQuestionOne?: YesNo | '';
  vtuMedicalQuestionTwo?: YesNo | '';
  vtuMedicalQuestionOneTem?: boolean;
  vtuMedicalQuestionTwoTem?: boolean;
}

export interface DevazuPolicyModel extends HealthPolicyRecord {
  /** The top-up VarelTopUp is sold with it. */
  isVTUOpted: YesNo;
  calculatePremiumData: DevazuPremiumData;
  insuredDetailsData: DevazuInsured[];
  vtuQuoteId?: string;
  ostrelDetails?: object;
}

export function newDevazuPolicy(): DevazuPolicyModel {
  return {
    ...newHealthRecord(),
    isVTUOpted: 'No',
    isPortablePolicy: 'No',
    quoteId: '',
    calculatePremiumData: {
      elderMemberDob: '',
      elitePlusCoverSelected: 'No',
      hospitalCashbenefitOpted: 'off',
      internationalTreatmentOpted: 'off',
      supremePlusCoverSelected: 'No',
      installmentTerm: '1',
      opttopupOpted: 'off',
      planType: '',
      consumableItemsCoverageOpted: 'off',
      isHealthNWellnessBenefitCoverageSelected: 'off',
      isVoluntaryCoPaymentSelected: 'off',
      voluntaryCoPaymentPercentage: 0,
    },
  };
}

/** Devazu's back end is told of claims and of policies that move here, though no page asks for any. */
export function newInsuredForCustomers(relationshipWithProposer: string): DevazuInsured {
  return { ...newInsured(relationshipWithProposer), claimDetails: [], portingDetails: [] };
}

export const NO_TOP_UP_ANSWERS: Partial<DevazuInsured> = {
  vtuMedicalQuestionOne: 'No',
  vtuMedicalQuestionTwo: 'No',
  vtuMedicalQuestionOneTem: false,
  vtuMedicalQuestionTwoTem: false,
};

export function newDevazuInsured(relationshipWithProposer: string): DevazuInsured {
  return { ...newInsuredForCustomers(relationshipWithProposer), ...NO_TOP_UP_ANSWERS };
}

/** The price of the top-up in a quote, or 0: it is the only sum insured that has a price. */
export function topUpPremium({ vtuSumInsuredPremiums }: PremiumQuoteDetails): number {
  return Object.values(vtuSumInsuredPremiums ?? {}).find((premium) => premium) ?? 0;
}

/** The premium that the customer's link names leaves the top-up out. */
export function premiumWithoutTopUp(record: DevazuPolicyModel): number {
  const price = chosenPrice(record)!;
  const topUpPrice = record.isVTUOpted === 'Yes' ? topUpPremium(price) : 0;
  return Math.round(Number((price.finalPremium - topUpPrice).toFixed(2)));
}

/** The top-up, if it is sold along: "VarelTopUp of ₹20 lakh with existing diseases" */
export function topUpText({ calculatePremiumData, isVTUOpted }: DevazuPolicyModel): string {
  const { vtuOptionalCoveragePEDOpted, vtuSumInsured } = calculatePremiumData;
  if (isVTUOpted !== 'Yes' || !vtuSumInsured) return '';
  const diseasesText = vtuOptionalCoveragePEDOpted === 'Yes' ? ' with existing diseases' : '';
  return `${TOP_UP.name} of ${formatRupeesShort(vtuSumInsured)}${diseasesText}`;
}

/** While the top-up is chosen, the prices in the record include it. */
export function withTopUpPremium(
  { isVTUOpted }: Pick<DevazuPolicyModel, 'isVTUOpted'>,
  price: PremiumQuoteDetails,
): PremiumQuoteDetails {
  const topUpPrice = isVTUOpted === 'Yes' ? topUpPremium(price) : 0;
  return { ...price, finalPremium: Math.round((price.finalPremium + topUpPrice) * 100) / 100 };
}
