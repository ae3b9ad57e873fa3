import { assignKnownFields } from '../../common/assign-to';
import { YesNo } from '../../common/common.model';
import { newHealthRecordBase } from '../shared/health-product';
import {
  CalculatePremiumData,
  HealthPolicyRecord,
  InsuredDetailsData,
  newInsured,
  newProposer,
} from '../shared/health.model';
import { RecordedAnswer } from './readings';

type OnOff = 'on' | 'off';

export interface TesselPremiumData extends CalculatePremiumData {
  coverageType?: string;
  hospitalPlusCoverage: YesNo;
  /** The cover for asthma, blood pressure, cholesterol and diabetes. */
  isAbcdCoverageSelected: YesNo;
  isHealthNWellnessBenefitCoverageSelected: YesNo;
  isInstallmentSelected: YesNo;
  pedExclusion: YesNo;
  /** Whether the proposer gets the discount for customers of the insurer's group. */
  isKVCustomer: YesNo;
  /** Whether the proposer gets the discount for employees of the insurer's group. */
  isKVEmployee: YesNo;
  isVoluntaryCoPaymentSelected: YesNo;
  voluntaryCoPaymentPercentage: number;
  elitePlusCoverSelected: YesNo;
  supremePlusCoverSelected: YesNo;
  hospitalCashbenefitOpted: OnOff;
  internationalTreatmentOpted: OnOff;
  opttopupOpted: OnOff;
}

export interface TesselInsured extends InsuredDetailsData {
  questionOneAnswer?: YesNo;
  questionTwoAnswer?: YesNo;
  /** The health questions with their answers. The last one also has health readings, such as the blood pressure. */
  MedicalQuestionAndAnswer?: RecordedAnswer[];
}

export interface ThpPolicyModel extends HealthPolicyRecord, UnsentTesselFields {
  calculatePremiumData: TesselPremiumData;
  insuredDetailsData: TesselInsured[];
  ruvivoDetails?: HealthPolicyRecord['ruvivoDetails'] & {
    ruvivoAccountNumber?: string;
  };
  isLoanApplicable: boolean;
  /** The company of the insurer's group where the proposer works. */
  empGroupCompanyName?: string;
  employeeCode?: string;
  /** The company of the insurer's group that has the proposer as a customer. */
  customerGroupCompanyName?: string;
  /** The number of the policy that the proposer has with another company of the insurer's group. */
  otherInsurancePolicyNumber?: string;
}

export interface UnsentTesselFields extends Pick<HealthPolicyRecord, 'premiumQuoteDetails'> {
  /** Whether the price screen switches on hospital cash when it opens for the first time. */
  startsWithHospitalCash?: boolean;
  /**
   * Whether the quote was complete when it was saved. If so, missing health readings are required only if the user
   * changes the quote.
   */
  isFinishedAsSaved?: boolean;
}

/** The campaign code of the edition for groups. The other edition has "THP1". */
export const GROUP_CAMPAIGN_CODE = 'GHP1';

/** Whether an employee of the insurer's group buys the policy without a seller. */
export function isBoughtByGroupEmployee({ userType }: Pick<ThpPolicyModel, 'userType'>): boolean {
  return userType === 'MicroSiteUser';
}

export function newTesselRecord(): ThpPolicyModel {
  const record = {
    ...newHealthRecordBase(),
    quoteId: '',
    campaignCode: 'THP1',
    sendConsentMail: 'No',
    userType: 'ravododUser',
    isOtherInsuranceOfKV: 'No',
    isLoanApplicable: false,
    calculatePremiumData: {
      elderMemberDob: '',
      hospitalPlusCoverage: 'No',
      isAbcdCoverageSelected: 'No',
      isHealthNWellnessBenefitCoverageSelected: 'No',
      isInstallmentSelected: 'No',
      isKVCustomer: 'No',
      isKVEmployee: 'No',
      isVoluntaryCoPaymentSelected: 'No',
      pedExclusion: 'No',
      voluntaryCoPaymentPercentage: 0,
      elitePlusCoverSelected: 'No',
      hospitalCashbenefitOpted: 'off',
      internationalTreatmentOpted: 'off',
      supremePlusCoverSelected: 'No',
      installmentTerm: '1',
      opttopupOpted: 'off',
      planType: '',
    },
    proposerDetailsData: assignKnownFields(newProposer(), { customerCategory: '1' }),
  } satisfies ThpPolicyModel & Record<string, unknown>;
  return record;
}

export function newTesselInsured(relation: string): TesselInsured {
  return { ...newInsured(relation), questionOneAnswer: 'No', questionTwoAnswer: 'No' };
}
