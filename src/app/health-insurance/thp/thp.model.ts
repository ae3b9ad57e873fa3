import { assignTo } from '../../common/assign-to';
import { YesNo } from '../../common/common.model';
import { newHealthRecord } from '../shared/health-product';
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
  /** Asthma, blood pressure, cholesterol and diabetes */
  isAbcdCoverageSelected: YesNo;
  isHealthNWellnessBenefitCoverageSelected: YesNo;
  isInstallmentSelected: YesNo;
  pedExclusion: YesNo;
  /** Customers and employees of the insurer's group pay less. */
  isKVCustomer: YesNo;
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
  /** The questions as they were asked, with the answers; the sixth with the readings. */
  MedicalQuestionAndAnswer?: RecordedAnswer[];
}

export interface ThpPolicyModel extends HealthPolicyRecord, UnsentTesselFields {
  calculatePremiumData: TesselPremiumData;
  insuredDetailsData: TesselInsured[];
  ruvivoDetails?: HealthPolicyRecord['ruvivoDetails'] & {
    /** Of the customer's account at the bank */
    ruvivoAccountNumber?: string;
  };
  isLoanApplicable: boolean;
  /** Where the proposer works, and as whom. */
  empGroupCompanyName?: string;
  employeeCode?: string;
  /** Whose customer the proposer is, and by which policy. */
  customerGroupCompanyName?: string;
  otherInsurancePolicyNumber?: string;
}

/** What stays in the browser. */
export interface UnsentTesselFields extends Pick<HealthPolicyRecord, 'premiumQuoteDetails'> {
  /** Hospital cash comes on with the prices, where everybody sees what it costs. */
  startsWithHospitalCash?: boolean;
  /** The saved quote was finished: how severe an illness is, which it leaves out, is only asked before a change. */
  isFinishedAsSaved?: boolean;
}

/** The edition for members of a group. The other one is "THP1". */
export const GROUP_CAMPAIGN_CODE = 'GHP1';

/** An employee of the group, who buys without a seller. */
export function isBoughtByEmployee({ userType }: Pick<ThpPolicyModel, 'userType'>): boolean {
  return userType === 'MicroSiteUser';
}

export function newTesselPolicy(): ThpPolicyModel {
  const record = {
    ...newHealthRecord(),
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
    proposerDetailsData: assignTo(newProposer(), { customerCategory: '1' }),
  } satisfies ThpPolicyModel & Record<string, unknown>;
  return record;
}

export function newTesselInsured(relation: string): TesselInsured {
  return { ...newInsured(relation), questionOneAnswer: 'No', questionTwoAnswer: 'No' };
}
