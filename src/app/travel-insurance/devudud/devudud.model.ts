import { environment } from '../../../environments/environment';
import { AuthenticationData, YesNo } from '../../common/common.model';
import { SummaryRecord } from '../../common/summary/summary.rules';

/** The sponsor and the university of a student who travels. Dates are dd/MM/yyyy. */
export interface Student {
  sponsors: Partial<
    Record<'firstName' | 'lastName' | 'dateofBirth' | 'contactNumber' | 'city' | 'state', string>
  > & { relationshiptoInsured?: string };
  university: Partial<Record<'name' | 'city' | 'state', string>>;
}

export interface TravellerDetail {
  /** "Self" if this traveller is the proposer. If the proposer stays at home, no traveller is "Self". */
  relationshipWithProposer: string;
  isSelfTraveller?: YesNo;
  title: string;
  firstName?: string;
  lastName?: string;
  dateofBirth?: string;
  gender?: string;
  occupation: string;
  passportNo: string;
  /**
   * Whether the traveller has an illness. The same form asks for the passport number, so a "No" without a passport
   * number is only the default. Undefined if the saved quote omits the answer.
   */
  anyPreExistingDisease?: YesNo;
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

export interface PremiumDetails {
  quoteId?: string;
  /** The price without taxes. Despite its name, `grossPremium` has no taxes either. */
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
    /** The longest trip in days, for a policy that covers several trips. */
    maximumDurationPerTrip?: number;
    travelStartDate?: string;
    travelEndDate?: string;
  };
  premiumDetails: PremiumDetails;
}

export function getTripAndPlanText({ planName, planType }: DevududModel['product']): string {
  return [planName, planType].filter(Boolean).join(' ');
}

/** Returns a sum insured such as "500,000". It isn't in rupees, because the insurer pays it abroad. */
export function formatSumInsured(sum: number | string): string {
  const groupedDigits = String(sum).replace(/\B(?=(\d{3})+$)/g, ',');
  return [environment.DEVUDUD_CURRENCY, groupedDigits].filter(Boolean).join(' ');
}

/** Returns the student's details if the trip is for a student. For other trips, the record may have outdated ones. */
export function getCurrentStudentDetails({
  product,
  travellerDetails: [firstTraveller],
}: Pick<DevududModel, 'product' | 'travellerDetails'>): Partial<Student> {
  return product.planName === 'Student' ? firstTraveller.student : {};
}

export function createDefaultTraveller(): TravellerDetail {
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
