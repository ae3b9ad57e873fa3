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

/** Whether a cover is chosen. "off" until the price screen requests its first price. */
type Switch = 'off' | YesNo;

export interface KinfoldProduct {
  name: string;
  /** The proposer's city, on which the price depends. */
  city: string;
  sumInsured: string;
  periodOfInsurance: string;
  /**
   * The number of payments a year, or 0 if the saved quote omits it. Both 0 and 1 mean a single payment, but only with
   * 1 can a cheque be up to ₹100 less than the premium.
   */
  installmentTerm: number;
  isHospitalCashOpted: YesNo;
  consumableItemsCoverageOpted: Switch;
  isVoluntaryCoPaymentSelected: Switch;
  /**
   * Whether anybody has the wellness benefit. Set only in a saved quote. Requests derive it from the insured people.
   */
  isHealthNWellnessBenefitCoverageSelected?: Switch;
  voluntaryCoPaymentPercentage: number;
}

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
  /** The answers to the health questions. Missing until the person has answered them. */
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
  /** Whether the nominee lives at the proposer's address. */
  addressCheck: boolean;
}

/** The nominee's details. */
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
  /** Missing if this term isn't available. */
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

/**
 * The record of a Kinfold sale. It has no values that can be derived from others, such as the number of children.
 * `toKinfoldRequest` adds these to each request.
 */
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
  /**
   * Tells the back end what a request is for. Set to "calculatePremium" after a KYC check has requested a new price.
   */
  process?: string;
  auth: AuthenticationData;
  agentdetails: object;
  /** Required by the back end, but never used. {} in a new quote, null in a saved quote. */
  gaTrackerData: object | null;
  /** The customer's contact details. Once the proposer's form is completed, `contactDetails` also has them. */
  proposer: { mobile?: string; email?: string };
  /** The name of the person who receives the quote. It is sent with the next price request only. */
  recipient?: string;
  proposerInfo: ProposerInfo;
  contactDetails: ContactDetails;
  generalDetails: GeneralDetails;
  product: KinfoldProduct;
  insuredDetails: InsuredDetail[];
  /** The customer's previous insurers. [] if there are none, undefined if the saved quote omits them. */
  existingInsurerData?: ExistingInsurerData[];
  /** The prices for one, two and three years, or only the price for the chosen term. */
  premiumQuoteDetails: KinfoldQuote[];
}

export function newKinfoldRecord(): KinfoldModel {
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
