import { YesNo } from '../../common/common.model';
import { formatRupeesShort } from '../../common/fields/money';
import { getChosenTermPrice } from '../shared/health-price';
import { newHealthRecordBase } from '../shared/health-product';
import {
  CalculatePremiumData,
  HealthPolicyRecord,
  InsuredDetailsData,
  newInsured,
  PremiumQuoteDetails,
} from '../shared/health.model';
import { TOP_UP } from '../shared/top-up-offer';

/** Whether a cover is chosen. The back end expects "on" and "off" for some covers, "Yes" and "No" for others. */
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
  /** Whether the customer works for the insurer, and therefore pays less for the top-up. */
  vtuIsKVEmployee?: YesNo;
  /** Whether the top-up also covers illnesses that a person already has. */
  vtuOptionalCoveragePEDOpted?: YesNo;
}

export interface DevazuInsured extends InsuredDetailsData {
  /**
   * The answer to the top-up's first health question. '' if the top-up was added, but the question isn't answered yet.
   */
  vtuMedicalQuestionOne?: YesNo | '';
  vtuMedicalQuestionTwo?: YesNo | '';
  vtuMedicalQuestionOneTem?: boolean;
  vtuMedicalQuestionTwoTem?: boolean;
}

export interface DevazuPolicyModel extends HealthPolicyRecord {
  /** Whether the top-up policy VarelTopUp is sold together with this policy. */
  isVTUOpted: YesNo;
  calculatePremiumData: DevazuPremiumData;
  insuredDetailsData: DevazuInsured[];
  vtuQuoteId?: string;
  ostrelDetails?: object;
}

export function newDevazuRecord(): DevazuPolicyModel {
  return {
    ...newHealthRecordBase(),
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

/**
 * Returns a new insured person for a sale without a seller. The back end requires the lists of claims and previous
 * policies, although no page asks for them.
 */
export function newInsuredWithEmptyLists(relationshipWithProposer: string): DevazuInsured {
  return { ...newInsured(relationshipWithProposer), claimDetails: [], portingDetails: [] };
}

export const NO_TOP_UP_ANSWERS: Partial<DevazuInsured> = {
  vtuMedicalQuestionOne: 'No',
  vtuMedicalQuestionTwo: 'No',
  vtuMedicalQuestionOneTem: false,
  vtuMedicalQuestionTwoTem: false,
};

export function newDevazuInsured(relationshipWithProposer: string): DevazuInsured {
  return { ...newInsuredWithEmptyLists(relationshipWithProposer), ...NO_TOP_UP_ANSWERS };
}

/**
 * Returns the price of the top-up, or 0 without a top-up. `vtuSumInsuredPremiums` has a price only for the chosen sum
 * insured.
 */
export function getTopUpPremium({ vtuSumInsuredPremiums }: PremiumQuoteDetails): number {
  return Object.values(vtuSumInsuredPremiums ?? {}).find((premium) => premium) ?? 0;
}

/** Returns the premium for the request that sends the customer a link. It excludes the price of the top-up. */
export function getPremiumWithoutTopUp(record: DevazuPolicyModel): number {
  const price = getChosenTermPrice(record)!;
  const topUpPrice = record.isVTUOpted === 'Yes' ? getTopUpPremium(price) : 0;
  return Math.round(Number((price.finalPremium - topUpPrice).toFixed(2)));
}

/** "VarelTopUp of ₹20 lakh with existing diseases", or '' without a top-up */
export function getTopUpText({ calculatePremiumData, isVTUOpted }: DevazuPolicyModel): string {
  const { vtuOptionalCoveragePEDOpted, vtuSumInsured } = calculatePremiumData;
  if (isVTUOpted !== 'Yes' || !vtuSumInsured) return '';
  const diseasesText = vtuOptionalCoveragePEDOpted === 'Yes' ? ' with existing diseases' : '';
  return `${TOP_UP.name} of ${formatRupeesShort(vtuSumInsured)}${diseasesText}`;
}

/**
 * Returns a price from a reply, with the top-up's price added if the top-up is chosen. Replies have the two prices
 * separately.
 */
export function withChosenTopUpPremium(
  { isVTUOpted }: Pick<DevazuPolicyModel, 'isVTUOpted'>,
  price: PremiumQuoteDetails,
): PremiumQuoteDetails {
  const topUpPrice = isVTUOpted === 'Yes' ? getTopUpPremium(price) : 0;
  return { ...price, finalPremium: Math.round((price.finalPremium + topUpPrice) * 100) / 100 };
}
