import { assignKnownFields } from '../../common/assign-to';
import { YesNo } from '../../common/common.model';
import { formatRupeesShort } from '../../common/fields/money';
import { newHealthRecordBase } from '../shared/health-product';
import {
  CalculatePremiumData,
  HealthPolicyRecord,
  InsuredDetailsData,
  MedicalDetails,
  newInsured,
} from '../shared/health.model';

export const DEDUCTIBLE_OPTIONS = [200000, 300000, 400000, 500000];

export interface TopUpPremiumData extends CalculatePremiumData {
  /** The amount that the customer or another policy pays each year before this plan pays. */
  deductibleAmount?: string;
  coverageType?: string;
  optionalCoverPEDOpted: YesNo;
  isHealthNWellnessBenefitCoverageSelected: YesNo;
  /** Whether the customer works for the insurer or one of its group companies, and therefore pays less. */
  isKVEmployee: YesNo;
}

/** "Not" if the question isn't answered yet, as in a quote that was made as the top-up of another policy. */
type YesNoOrUnanswered = YesNo | 'Not';

export interface TopUpInsured extends InsuredDetailsData {
  questionOneAnswer: YesNoOrUnanswered;
  questionTwoAnswer: YesNoOrUnanswered;
  medicalDetails?: MedicalDetails & {
    questionOneAnswer?: YesNoOrUnanswered;
    questionTwoAnswer?: YesNoOrUnanswered;
  };
}

export interface VarelTopUpPolicyModel extends HealthPolicyRecord {
  calculatePremiumData: TopUpPremiumData;
  insuredDetailsData: TopUpInsured[];
  /**
   * Who sells the quote: "RUVIVOUser" for the bank's staff, "CallCenterUser" for its call centre, or "micrositeUser" if
   * an employee of a group company buys. Undefined for agents.
   */
  usertype?: string;
}

export function isBoughtByGroupEmployee({ usertype }: VarelTopUpPolicyModel): boolean {
  return usertype === 'micrositeUser';
}

/** "₹10 lakh above ₹2 lakh" */
export function formatSumAndDeductible({ deductibleAmount, sumInsured }: TopUpPremiumData): string {
  return sumInsured
    ? `${formatRupeesShort(sumInsured)} above ${formatRupeesShort(deductibleAmount ?? 0)}`
    : '';
}

export function newVarelTopUpRecord(): VarelTopUpPolicyModel {
  const record = newTopUpRecord({
    isPortablePolicy: 'No',
    isVTUCrossSell: 'No',
    campaignCode: 'VTU1',
  });
  assignKnownFields(record.proposerDetailsData, { customerCategory: '1' });
  return record;
}

export function newTopUpRecord(editionFields: object): VarelTopUpPolicyModel {
  const record = {
    ...newHealthRecordBase(),
    ...editionFields,
    sendConsentMail: 'No',
    ruvivoDetails: {},
    calculatePremiumData: {
      elderMemberDob: '',
      isKVEmployee: 'No',
      optionalCoverPEDOpted: 'No',
      isHealthNWellnessBenefitCoverageSelected: 'No',
      installmentTerm: '1',
      planType: '',
    },
  } satisfies Omit<VarelTopUpPolicyModel, 'quoteId'> & Record<string, unknown>;
  return record as unknown as VarelTopUpPolicyModel; // the quote id comes with the first price
}

export function newTopUpInsured(relation: string): TopUpInsured {
  return { ...newInsured(relation), questionOneAnswer: 'No', questionTwoAnswer: 'No' };
}

/**
 * Returns the price data as requests need it. `sumInsuredFieldName` and `deductibleFieldName`: the names under which
 * this edition sends the sum insured and the deductible as formatted text, such as "10,00,000".
 */
export function getPremiumDataForRequest(
  { calculatePremiumData: premiumData }: VarelTopUpPolicyModel,
  sumInsuredFieldName: string,
  deductibleFieldName: string,
): object {
  const formatAmount = (amount?: string) => Number(amount ?? 0).toLocaleString('en-IN');
  return {
    ...premiumData,
    noOfAdults: String(premiumData.noOfAdults ?? 0),
    noOfChilds: String(premiumData.noOfChilds ?? 0),
    noOfPersons: String(premiumData.noOfPersons ?? 0),
    [sumInsuredFieldName]: formatAmount(premiumData.sumInsured),
    [deductibleFieldName]: formatAmount(premiumData.deductibleAmount),
  };
}
