import {
  AdditionMedicalDetail,
  AuthenticationData,
  ExistingInsurerData,
  QuoteFlags,
  YesNo,
} from '../../common/common.model';
import { rupeesInWords } from '../../common/fields/money';
import { IN_RECORD, isSelf, VerifiedRecord } from '../../common/kyc/kyc-parts';
import { childrenIn } from '../../common/people/family.rules';
import { nomineeIn } from '../../common/people/nominees';
import { Insured } from '../../common/proposal/insured.rules';
import { TaxPapers } from '../../common/proposal/tax-papers.rules';
import { asCustomer, peopleInWords, ProposerDetails } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { coversIn } from '../shared/covers';
import { priceLines } from '../shared/health-price';
import { paidTerm } from '../shared/health-product';
import { MedicalDetails } from '../shared/health.model';
import { COVERS } from './covers';
import { hasPrice, PremiumReply, readPrice, readSavedProposer } from './kinfold-replies';
import { asSent } from './kinfold-request';
import { chosenQuote, takePrice } from './price.rules';

/** "off" until the price screen has asked for its first price. */
type Switch = 'off' | YesNo;

export interface KinfoldProduct {
  name: string;
  /** The price rests on it, and the proposer lives there. */
  city: string;
  sumInsured: string;
  periodOfInsurance: string;
  /** Payments a year. */
  installmentTerm: number;
  isHospitalCashOpted: YesNo;
  consumableItemsCoverageOpted: Switch;
  isVoluntaryCoPaymentSelected: Switch;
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
  memberId: number;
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
  FINALPREMIUM: number;
  BASEPREMIUMWITHTPASTAX?: number;
  CGST?: number;
  SGST?: number;
  IGST?: number;
  UTGST?: number;
  /** "1", "2" or "Zone 2" */
  ZONE?: string;
  POLICYSTARTDATE?: string;
}

/** What only follows from it is worked out when it is sent: see `asSent`. */
export interface KinfoldModel extends QuoteFlags, VerifiedRecord {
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
  /** How the customer is reached before the proposer is known. */
  proposer: {
    clientCode: string;
    isSelfInsured: YesNo;
    name?: string;
    mobile?: string;
    email?: string;
  };
  proposerInfo: ProposerInfo;
  contactDetails: ContactDetails;
  generalDetails: GeneralDetails;
  product: KinfoldProduct;
  insuredDetails: InsuredDetail[];
  existingInsurerData: ExistingInsurerData[];
  /** For one, two and three years, or only for the chosen term. */
  premiumQuoteDetails: KinfoldQuote[];
}

export const KINFOLD: Product<KinfoldModel> = {
  name: 'Kinfold',
  recordKey: 'kinfoldPolicyModel',
  agentKey: 'auth',
  root: '/health-insurance/kinfold',
  steps: {
    Family: ['kinfold-premium-form'],
    'Cover and price': ['kinfold-premium'],
    People: ['insured-details'],
    'Health questions': ['medical-questions', 'additional-medical'],
    Proposer: ['proposer-details'],
    'Check and pay': ['policy-summary', 'offlinepayments'],
  },
  skips: ({ insuredDetails }) =>
    insuredDetails.some((one) => one.additionalMedicalQuestions?.some((ill) => ill.nameOfIllness))
      ? []
      : ['additional-medical'],
  summaryScreen: 'policy-summary',
  offlineScreen: 'offlinepayments',
  terms: 'Policy Wording_Kinfold.pdf',
  consent: { key: 'Kinfold', base: 'KF_PATH' },
  kyc: {
    key: 'Kinfold',
    target: {
      ...IN_RECORD,
      proposer: (record) => record.proposerInfo,
      insured: (record) =>
        record.insuredDetails.map((insured) => insured.insuredInformation).filter(isSelf),
    },
    save: { base: 'KF_PATH', path: '/Product/Kinfold/SaveProposerDetails' },
    readSaved: readSavedProposer,
    price: {
      address: { base: 'KF_PATH', path: '/Product/Kinfold/CalculatePremium' },
      screen: 'proposer-details',
      home: (record) => record.contactDetails,
      enterHome: (record, home) => {
        record.product.city = home.city;
        Object.assign(record.contactDetails, {
          addressOne: home.address1,
          addressTwo: home.address2,
          addressThree: home.address3,
          addressFour: home.address4,
          city: home.city,
          state: home.state,
          pincode: home.pinCode,
        });
      },
      take: (record, reply: PremiumReply) => {
        const price = hasPrice(reply) && readPrice(reply);
        if (!price || !price.ok) return false;
        takePrice(record, price.value);
        return true;
      },
    },
  },
  newRecord: newKinfoldPolicy,
  // The save after the price of a KYC check still asks for that.
  body: (record) => ({ process: 'SaveProposerDetails', ...asSent(record) }),
  quoteId: (record) => record.quoteId,
  premium: (record) => chosenQuote(record)?.FINALPREMIUM ?? 0,
  term: ({ product }) => paidTerm(product.periodOfInsurance, product.installmentTerm),
  payments: ({ product }) => product.installmentTerm,
  cover: ({ insuredDetails, product: { sumInsured } }) => {
    const family = insuredDetails.map((one) => one.insuredInformation.relationshipWithProposer);
    const children = childrenIn(family);
    return [
      peopleInWords(family.length - children, children),
      sumInsured && rupeesInWords(sumInsured),
    ]
      .filter(Boolean)
      .join(', ');
  },
  extraCovers: (record) => coversIn(COVERS, record),
  priceLines: (record) => {
    const quote = chosenQuote(record);
    if (!quote) return [];
    const label = [rupeesInWords(record.product.sumInsured), ...coversIn(COVERS, record)];
    return priceLines(label.join(', '), { ...quote, finalPremium: quote.FINALPREMIUM });
  },
  customer: ({ contactDetails, insuredDetails, proposer, proposerInfo }) => {
    const self = insuredDetails.map((one) => one.insuredInformation).find(isSelf);
    return asCustomer({
      ...(proposerInfo.firstName ? proposerInfo : self),
      panNumber: proposerInfo.panNumber ?? undefined,
      mobileNumber: contactDetails.mobileNumber || proposer.mobile,
      emailId: contactDetails.emailId || proposer.email,
    });
  },
  nominees: ({ generalDetails }) => [
    nomineeIn(generalDetails, 'nomineeFirstname', 'nomineeLastname', 'nomineeDob'),
  ],
};

export function newKinfoldPolicy(): KinfoldModel {
  return {
    appName: 'Ravodod',
    ifoundryHits: 3,
    userId: 'string',
    policyType: 'string',
    otpVerified: false,
    eKYCVerified: 'No',
    isOfflinePaymentDone: 'No',
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    declarationsReject: 'No',
    rejectComment: '',
    offlineConsent: 'No',
    offline: 'No',
    quoteId: '',
    auth: {},
    agentdetails: {},
    proposer: { clientCode: 'string', isSelfInsured: 'Yes' },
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
    memberId: 15161,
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
