import { differenceInCalendarDays } from 'date-fns';
import { environment } from '../../../environments/environment';
import { AuthenticationData, YesNo } from '../../common/common.model';
import { toDate } from '../../common/fields/dates';
import { toPaise } from '../../common/fields/money';
import { nomineeIn } from '../../common/people/nominees';
import { asCustomer, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { SummaryRecord } from '../../common/summary/summary.rules';
import { daysInWords } from '../shared/trip-dates';

/** Dates are dd/MM/yyyy. */
export interface Student {
  sponsors: Partial<
    Record<'firstName' | 'lastName' | 'dateofBirth' | 'contactNumber' | 'city' | 'state', string>
  > & { relationshiptoInsured: string };
  university: Partial<Record<'name' | 'city' | 'state', string>>;
}

export interface TravellerDetail {
  /** "Self" is the proposer, who may also stay at home. */
  relationshipWithProposer: string;
  isSelfTraveller?: YesNo;
  title: string;
  firstName?: string;
  lastName?: string;
  dateofBirth?: string;
  gender?: string;
  occupation: string;
  passportNo: string;
  /** "No" from the start: it is an answer once there is a passport number, which is asked together with it. */
  anyPreExistingDisease: YesNo;
  countryGroup: string;
  nominee: {
    relationShip: string;
    firstName?: string;
    lastName?: string;
    dateOfBirth?: string;
  };
  student: Partial<Student>;
}

export interface Proposer extends Record<`addressLine${1 | 2 | 3 | 4}` | 'occupation', string> {
  firstName?: string;
  lastName?: string;
  dateofBirth?: string;
  gender?: string;
  mobileNumber?: string;
  email?: string;
  city?: string;
  state?: string;
  passportNo?: string;
}

/** As the back end tells it, whole. */
export interface PremiumDetails {
  quoteId?: string;
  /** Without taxes, like the next one. */
  premium?: number;
  grossPremium?: number;
  igst?: number;
  cgst?: number;
  utgst?: number;
  sgst?: number;
}

export interface DevududModel extends SummaryRecord {
  quoteId: string;
  declarationsReject: YesNo;
  rejectComment: string;
  sendConsentMail: YesNo;
  isPropserasInsured: boolean;
  travellerDetails: TravellerDetail[];
  authenticationDetails: AuthenticationData;
  proposer: Proposer;
  product: {
    allIndianCitizens: YesNo;
    travelCommenceFromIndia: YesNo;
    typeOfInsurnace: string;
    travelPurpose: string;
    countryGroup: string;
    planName: string;
    planType: string;
    sumInsured?: number;
    noOfTraveller?: number;
    /** In days, where several trips are covered. */
    maximumDurationPerTrip?: number;
    travelStartDate?: string;
    travelEndDate?: string;
  };
  premiumDetails: PremiumDetails;
}

export const DEVUDUD: Product<DevududModel> = {
  name: 'Devudud',
  recordKey: 'devududModel',
  agentKey: 'authenticationDetails',
  endsAtThankYou: true,
  root: '/travel-insurance/devudud',
  steps: {
    Trip: ['wf-travel-premium-form'],
    'Cover and price': ['wf-travel-premium'],
    Travellers: ['wf-insured-details', 'wf-student-details'],
    Proposer: ['wf-proposer-details'],
    'Check and pay': ['wf-quote-summary'],
  },
  skips: ({ product }) => (product.planName === 'Student' ? [] : ['wf-student-details']),
  staysOpen: true,
  summaryScreen: 'wf-quote-summary',
  terms: 'Devudud-Policy-Wording.pdf',
  consent: { key: 'Devudud', base: 'DEVUDUD_PATH', name: 'ZORIVAZARIROZ' },
  newRecord: () => ({
    quoteId: '',
    otpVerified: false,
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    declarationsReject: 'No',
    rejectComment: '',
    sendConsentMail: 'No',
    isPropserasInsured: false,
    travellerDetails: [],
    authenticationDetails: {},
    proposer: {
      addressLine1: '',
      addressLine2: '',
      addressLine3: '',
      addressLine4: '',
      occupation: '',
    },
    product: {
      allIndianCitizens: 'Yes',
      countryGroup: '',
      planName: '',
      planType: '',
      travelCommenceFromIndia: 'Yes',
      typeOfInsurnace: 'Buy Travel Insurance',
      travelPurpose: '',
    },
    premiumDetails: {},
  }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumDetails }) =>
    toPaise((premiumDetails.grossPremium ?? 0) + gstOf(premiumDetails)) / 100,
  term: ({ product: { planName, travelEndDate, travelStartDate } }) => {
    if (planName === 'Multi Trip') return termInWords();
    const nights = differenceInCalendarDays(toDate(travelEndDate), toDate(travelStartDate));
    return `${daysInWords(nights + 1)}, taxes included`;
  },
  priceLines: ({ premiumDetails, product }) => [
    { label: planInWords(product), amount: premiumDetails.grossPremium ?? 0 },
    { label: 'Taxes', amount: gstOf(premiumDetails) },
  ],
  cover: ({ product }) => `${planInWords(product)}, ${product.noOfTraveller} travelling`,
  customer: ({ proposer }) =>
    asCustomer({ ...proposer, dateOfBirth: proposer.dateofBirth, emailId: proposer.email }),
  nominees: ({ travellerDetails }) =>
    travellerDetails.map(({ nominee }) =>
      nomineeIn(nominee, 'firstName', 'lastName', 'dateOfBirth'),
    ),
};

function gstOf({ igst = 0, cgst = 0, utgst = 0, sgst = 0 }: PremiumDetails): number {
  return toPaise(igst + cgst + utgst + sgst) / 100;
}

export function planInWords({ planName, planType }: DevududModel['product']): string {
  return [planName, planType].filter(Boolean).join(' ');
}

/** "500,000": sums are paid abroad, and not in rupees. */
export function sumInWords(sum: number | string): string {
  const number = String(sum).replace(/\B(?=(\d{3})+$)/g, ',');
  return [environment.DEVUDUD_CURRENCY, number].filter(Boolean).join(' ');
}

export function newTraveller(): TravellerDetail {
  return {
    anyPreExistingDisease: 'No',
    passportNo: '',
    countryGroup: 'Excluding America Excluding Schengen',
    relationshipWithProposer: '',
    title: 'Mr or Mrs',
    occupation: '',
    nominee: { relationShip: '' },
    student: {},
  };
}
