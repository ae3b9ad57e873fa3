import { without } from '../../common/backend/request-body';
import { YesNo } from '../../common/common.model';
import { rupeesInWords } from '../../common/fields/money';
import { Product } from '../../common/record/product';
import { coversIn } from '../shared/covers';
import { HEALTH_KYC, HEALTH_KYC_PRICE } from '../shared/health-kyc';
import { chosenQuote, priceLines } from '../shared/health-price';
import { HEALTH_RECORD, newHealthRecord, withoutIllnesses } from '../shared/health-product';
import { PremiumReply } from '../shared/health-replies';
import {
  CalculatePremiumData,
  HealthPolicyRecord,
  InsuredDetailsData,
  newInsured,
  newProposer,
} from '../shared/health.model';
import { COVERS } from './covers';
import { RecordedAnswer } from './readings';

type Switch = 'on' | 'off';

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
  hospitalCashbenefitOpted: Switch;
  internationalTreatmentOpted: Switch;
  opttopupOpted: Switch;
}

export interface TesselInsured extends InsuredDetailsData {
  /** The questions as they were asked, with the answers; the sixth with the readings. */
  MedicalQuestionAndAnswer?: RecordedAnswer[];
}

export interface ThpPolicyModel extends HealthPolicyRecord {
  calculatePremiumData: TesselPremiumData;
  insuredDetailsData: TesselInsured[];
  ruvivoDetails?: HealthPolicyRecord['ruvivoDetails'] & {
    /** Of the loan that the policy is for */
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

/** The edition for members of a group. The other one is "THP1". */
export const GROUP_EDITION = 'GHP1';

export const THP: Product<ThpPolicyModel> = {
  ...HEALTH_RECORD,
  name: 'Tessel',
  recordKey: 'thpPolicyModel',
  root: '/health-insurance/thp',
  steps: {
    Family: ['thp-premium-form'],
    'Plan and price': ['thp-premium'],
    People: ['insurer-details'],
    'Health questions': ['medical-questions', 'subquestions', 'additional-medical'],
    'Extra covers': ['additional-covers'],
    Proposer: ['proposer-details'],
    'Check and pay': ['policy-summary', 'offlinepayments'],
  },
  skips: (record) => [
    ...withoutIllnesses(record),
    ...(record.insuredDetailsData.some((one) => one.medicalDetails?.medicalQuestionSix === 'Yes')
      ? []
      : ['subquestions']),
  ],
  summaryScreen: 'policy-summary',
  offlineScreen: 'offlinepayments',
  terms: 'Tessel Health Insurance Policy Wordings.pdf',
  consent: { key: 'THP1', base: 'THP_PATH', nameAtCheck: 'Devazu', offlineStatus: 'afterotp' },
  kyc: {
    ...HEALTH_KYC,
    key: 'THP1',
    save: { base: 'THP_PATH', path: '/Product/Tessel/SaveProposerAndInsuredDetails' },
    staysAtProposer: isEmployee,
    quoteParameter: 'quoteId',
    price: {
      ...HEALTH_KYC_PRICE,
      address: { base: 'THP_PATH', path: '/Product/Tessel/CalculatePremium' },
      take: (record, reply: PremiumReply) => {
        if (!HEALTH_KYC_PRICE.take(record, reply)) return false;
        record.premiumQuoteDetails = [chosenQuote(record)!]; // the others are no longer on offer
        return true;
      },
    },
  },
  isBankUser: ({ userType }) => userType === 'ruvivoUser',
  newRecord: newTesselPolicy,
  body: asSent,
  premium: (record) => chosenQuote(record)?.finalPremium ?? 0,
  extraCovers: (record) => coversIn(COVERS, record),
  priceLines: (record) => {
    const quote = chosenQuote(record);
    const { planType, sumInsured } = record.calculatePremiumData;
    if (!quote || !sumInsured) return []; // another plan has no price yet
    const label = [planType, rupeesInWords(sumInsured), ...coversIn(COVERS, record)].join(', ');
    return priceLines(label, quote);
  },
};

/** An employee of the group, who buys without a seller. */
export function isEmployee({ userType }: Pick<ThpPolicyModel, 'userType'>): boolean {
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
    proposerDetailsData: Object.assign(newProposer(), { customerCategory: '1' }),
  } satisfies ThpPolicyModel & Record<string, unknown>;
  return record;
}

export function newTesselInsured(relation: string): TesselInsured {
  return newInsured(relation);
}

/** The back end wants amounts and measures as numbers, and no prices: it has made them. */
function asSent(record: ThpPolicyModel): object {
  const { calculatePremiumData: data, proposerDetailsData: proposer } = record;
  const numbers = <T extends object>(from: T, ...fields: (keyof T)[]) => ({
    ...from,
    ...Object.fromEntries(fields.filter((one) => from[one]).map((one) => [one, Number(from[one])])),
  });
  return {
    ...without<ThpPolicyModel>('premiumQuoteDetails')(record),
    calculatePremiumData: numbers(data, 'sumInsured'),
    insuredDetailsData: record.insuredDetailsData.map((person) =>
      numbers(person, 'heightInFeet', 'heightInInch', 'weight'),
    ),
    // Without either paper nothing is said about it.
    proposerDetailsData: {
      ...proposer,
      validatePan: proposer.panNumber || proposer.form60 === 'Yes' ? proposer.validatePan : '',
    },
  };
}
