import { AuthenticationData, YesNo } from '../common/common.model';
import { KycRecord } from '../common/kyc/shared-kyc';
import { Fact } from '../common/look/facts.component';
import { genderOf, isChild, labelPeople } from '../common/people/relations';
import { NEW_SALE_FLAGS } from '../common/product/new-sale';
import { Insured } from '../common/proposal/insured.rules';
import { termFact } from '../common/summary/facts';
import { SummaryRecord } from '../common/summary/summary.rules';
import { ProposerDetailsData } from '../health-insurance/shared/health.model';
import { PersonPlan, planText } from './plans';

export interface InsuredDetail extends PersonPlan {
  /** "Son", also when there are several. */
  insuredRelationshipWithProposer: string;
  firstName: string;
  lastName: string;
  gender: string;
  dateOfBirth: string;
  occupation?: string;
  /** What somebody does whose occupation isn't listed. */
  otherDescP?: string;
}

/** Three fields have other names than in other health records. */
export type BrevolaProposer = Omit<
  Partial<ProposerDetailsData>,
  'emailId' | 'nomineeDateOfBirth' | 'proposerAadharNumber'
> & {
  customerCategory?: '1';
  email?: string;
  /** Who is mailed the next price, where that isn't the buyer. */
  emailId?: string;
  nomineeDob?: string;
  aadharNumber?: string;
  otherDescP?: string;
};

export interface QuoteDetails {
  /** Before taxes */
  grossPremium?: number;
  finalPremium: number;
  igst?: number;
  cgst?: number;
  sgst?: number;
  utgst?: number;
}

export interface DevazuBrevola extends SummaryRecord, KycRecord {
  quoteId: string;
  authenticationData: AuthenticationData;
  insuredDetails: InsuredDetail[];
  proposerDetails: BrevolaProposer;
  /** In years */
  periodOfInsurance: number;
  premiumResponse?: { data: { premiumDetails: { quoteDetails: QuoteDetails } } };
  policyStartDate?: string;
  policyEndDate?: string;
  referralStatus?: string;
  /** Why an underwriter has to look at it; '' where nothing is told. */
  referalReason: string;
  /** Who made the quote, as its back end tells it. */
  agentdetails?: { agentId?: string };
  /** Who sells it. Only saved quotes tell: "RUVIVOUser" or "callCenterUser", in any letter case. */
  usertype?: string;
  /** "No" for the customers of a bank and of the call centre. */
  isdirectCustomer: YesNo;
  /** The name of the sales person, whose code is with the proposer. Saved quotes tell only the code. */
  spName?: string;
}

export type BrevolaPerson = Insured & Pick<InsuredDetail, 'otherDescP'>;

/** The insured as the shared blocks know people. */
export function insuredPeople({
  insuredDetails,
}: Pick<DevazuBrevola, 'insuredDetails'>): BrevolaPerson[] {
  return insuredDetails.map(({ insuredRelationshipWithProposer, ...person }) => ({
    relationshipWithProposer: insuredRelationshipWithProposer,
    firstName: person.firstName,
    lastName: person.lastName,
    gender: person.gender,
    dateOfBirth: person.dateOfBirth,
    occupation: person.occupation,
    otherDescP: person.otherDescP,
  }));
}

type RecordWithPrice = Pick<DevazuBrevola, 'premiumResponse'>;

export function priceDetailsOf({ premiumResponse }: RecordWithPrice): QuoteDetails | undefined {
  return premiumResponse?.data.premiumDetails.quoteDetails;
}

export function taxesIn(record: RecordWithPrice): number {
  const { igst = 0, cgst = 0, sgst = 0, utgst = 0 } = priceDetailsOf(record) ?? {};
  return igst + cgst + sgst + utgst;
}

export function premiumBeforeTaxes(record: RecordWithPrice): number {
  return (priceDetailsOf(record)?.finalPremium ?? 0) - taxesIn(record);
}

/** Everybody has a plan of their own. */
export function coverFacts(record: DevazuBrevola): Fact[] {
  const { insuredDetails, policyEndDate, policyStartDate } = record;
  return [
    ...labelPeople(insuredPeople(record)).map(({ name }, index): Fact => [
      name,
      planText(insuredDetails[index]),
    ]),
    termFact(policyStartDate, policyEndDate),
  ];
}

export function newBrevolaQuote(): DevazuBrevola {
  return {
    quoteId: '',
    ...NEW_SALE_FLAGS,
    otpVerified: false,
    isdirectCustomer: 'Yes',
    eKYCVerified: 'No',
    referalReason: '',
    authenticationData: {},
    insuredDetails: [newBrevolaInsured('Self')],
    proposerDetails: { customerCategory: '1' },
    periodOfInsurance: 1,
  };
}

/** Sons and daughters travel with their gender from the first price on. */
export function newBrevolaInsured(relation: string): InsuredDetail {
  return {
    insuredRelationshipWithProposer: relation,
    firstName: '',
    lastName: '',
    gender: isChild(relation) ? genderOf(relation) : '',
    dateOfBirth: '',
    planType: 'Silver',
    dailyBenefit: 500,
    isPersonalAccidentOptd: 'No',
  };
}
