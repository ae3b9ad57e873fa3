import {
  AdditionMedicalDetail,
  AuthenticationData,
  ExistingInsurerData,
  QuoteFlags,
  YesNo,
} from '../../common/common.model';
import { KycRecord } from '../../common/kyc/shared-kyc';
import { ProposerDetails } from '../../common/product/describe';
import { NEW_SALE_FLAGS } from '../../common/product/new-sale';
import { Insured } from '../../common/proposal/insured.rules';
import { TaxPapers } from '../../common/proposal/tax-papers.rules';
import { MedicalDetails } from '../shared/health.model';

/** "off" until the price screen has asked for its first price. */
type Switch = 'off' | YesNo;

export interface KinfoldProduct {
  name: string;
  /** The price rests on it, and the proposer lives there. */
  city: string;
  sumInsured: string;
  periodOfInsurance: string;
  /** Payments a year. 0 where a saved quote doesn't tell: then it counts as one, but for a cheque. */
  installmentTerm: number;
  isHospitalCashOpted: YesNo;
  consumableItemsCoverageOpted: Switch;
  isVoluntaryCoPaymentSelected: Switch;
  /** As a saved quote tells it. What is sent follows from the people. */
  isHealthNWellnessBenefitCoverageSelected?: Switch;
  voluntaryCoPaymentPercentage: number;
}

/** Who somebody is. The wellness benefit is taken person by person. */
export interface InsuredInformation extends Omit<Insured, 'weight' | 'bmi' | 'mobileNumber'> {
  weightInKgs?: number;
  bmi?: number;
}

export type HabitAnswer = 'isAlcoholic' | 'isSmoking' | 'isOtherSubtancesUsed' | 'isNarcoticsUsed';
type HabitTick = 'alcohol1' | 'smoking1' | 'anyOtherSubstance1' | 'narcotics1';
type HabitAmount =
  | 'alcoholCumsumeWeekly'
  | 'noOfYearsOfSomsumtion'
  | 'smokingDailyWeekly'
  | 'noOfYearsSmoking'
  | 'otherSubstancePerDay'
  | 'noOfYearsUsing'
  | 'quantityOfNarcoticUsed'
  | 'noOfYearsNarcoticUses';

export type LifeStyleInformation = Record<
  HabitAnswer | 'otherHabits' | 'otherHabitsPastYear',
  YesNo
> &
  Record<HabitTick, boolean> &
  Record<HabitAmount, string>;

export interface InsuredDetail {
  insuredInformation: InsuredInformation;
  /** Missing as long as nobody has answered. */
  medicalQuestions?: MedicalDetails;
  lifeStyleInformation?: LifeStyleInformation;
  additionalMedicalQuestions?: AdditionMedicalDetail[];
}

interface ContactDetails {
  addressOne?: string;
  addressTwo?: string;
  addressThree?: string;
  addressFour?: string;
  city?: string;
  state?: string;
  pincode?: string;
  mobileNumber?: string;
  emailId?: string;
}

interface ProposerInfo
  extends Omit<ProposerDetails, 'panNumber' | 'mobileNumber' | 'emailId'>, TaxPapers {
  middleName?: string;
  gender?: string;
  occupation?: string;
  nationality?: string;
  aadharNumber?: string;
  form49: YesNo;
  /** The nominee lives at the proposer's address. */
  addressCheck: boolean;
}

/** The nominee. */
interface GeneralDetails {
  nomineeRelationship?: string;
  nomineeFirstname?: string;
  nomineeLastname?: string;
  nomineeDob?: string;
  nomineeGender?: string;
  nomineeAddressOne?: string;
  nomineeAddressTwo?: string;
  nomineeCity?: string;
  nomineeState?: string;
  nomineeAddressPincode?: string;
}

/** The price of one term. */
export interface KinfoldQuote {
  QUOTE_ID: string;
  /** Missing where this term can't be had. */
  FINALPREMIUM?: number;
  BASEPREMIUMWITHTPASTAX?: number;
  CGST?: number;
  SGST?: number;
  IGST?: number;
  UTGST?: number;
  /** "1", "2" or "Zone 2" */
  ZONE?: string;
  POLICYSTARTDATE?: string;
}

/** What only follows from it is worked out when it is sent: see `toRequest`. */
export interface KinfoldModel extends QuoteFlags, KycRecord {
  appName: string;
  ifoundryHits: number;
  userId: string;
  policyType: string;
  otpVerified: boolean;
  isOfflinePaymentDone: YesNo;
  declarationsReject: YesNo;
  rejectComment: string;
  offlineConsent: YesNo;
  offline: YesNo;
  quoteId: string;
  quoteStatus?: string;
  referralStatus?: string;
  autoRenewal?: string;
  /** What a KYC check asks the back end to do. */
  process?: string;
  auth: AuthenticationData;
  agentdetails: object;
  /** The back end wants it, though nothing is kept there: empty at first, null of a saved quote. */
  gaTrackerData: object | null;
  /** How the customer is reached before the proposer is known. */
  proposer: { mobile?: string; email?: string };
  /** Whose name goes with the next price, as the quote is sent to them. */
  recipient?: string;
  proposerInfo: ProposerInfo;
  contactDetails: ContactDetails;
  generalDetails: GeneralDetails;
  product: KinfoldProduct;
  insuredDetails: InsuredDetail[];
  /** Missing where nobody knows it. */
  existingInsurerData?: ExistingInsurerData[];
  /** For one, two and three years, or only for the chosen term. */
  premiumQuoteDetails: KinfoldQuote[];
}

export function newKinfoldPolicy(): KinfoldModel {
  return {
    appName: 'Ravodod',
    ifoundryHits: 3,
    userId: 'string',
    policyType: 'string',
    otpVerified: false,
    eKYCVerified: 'No',
    ...NEW_SALE_FLAGS,
    declarationsReject: 'No',
    rejectComment: '',
    quoteId: '',
    auth: {},
    gaTrackerData: {},
    agentdetails: {},
    proposer: {},
    proposerInfo: { addressCheck: false, validatePan: 'No', form60: 'No', form49: 'No' },
    contactDetails: {},
    generalDetails: {},
    product: {
      name: 'Kinfold Online',
      city: '',
      sumInsured: '1000000',
      periodOfInsurance: '1',
      installmentTerm: 1,
      isHospitalCashOpted: 'No',
      consumableItemsCoverageOpted: 'off',
      isVoluntaryCoPaymentSelected: 'off',
      voluntaryCoPaymentPercentage: 0,
    },
    insuredDetails: [],
    existingInsurerData: [],
    premiumQuoteDetails: [],
  };
}

export function newKinfoldInsured(relationshipWithProposer: string): InsuredDetail {
  return {
    insuredInformation: {
      relationshipWithProposer,
      firstName: '',
      lastName: '',
      dateOfBirth: '',
      gender: '',
      isHealthNWellnessBenefitCoverageSelected: 'No',
    },
  };
}
