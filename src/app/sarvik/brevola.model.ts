import { AuthenticationData, YesNo } from '../common/common.model';
import { KycRecord } from '../common/kyc/shared-kyc';
import { Fact } from '../common/look/facts.component';
import { inferGenderFromRelation, isChild, toLabelledPeople } from '../common/people/relations';
import { NEW_SALE_FLAGS } from '../common/product/new-sale';
import { Insured } from '../common/proposal/insured.rules';
import { createPolicyPeriodFact } from '../common/summary/facts';
import { SummaryRecord } from '../common/summary/summary.rules';
import { ProposerDetailsData } from '../health-insurance/shared/health.model';
import { describePlan, PersonPlan } from './plans';

export interface InsuredDetail extends PersonPlan {
  /** The relationship to the proposer. It isn't unique: two sons both have "Son". */
  insuredRelationshipWithProposer: string;
  firstName: string;
  lastName: string;
  gender: string;
  dateOfBirth: string;
  occupation?: string;
  /** The occupation as typed, if it isn't in the list. */
  otherDescP?: string;
}

/** The proposer's details. Other health products use other names for `email`, `nomineeDob` and `aadharNumber`. */
export type BrevolaProposer = Omit<
  Partial<ProposerDetailsData>,
  'emailId' | 'nomineeDateOfBirth' | 'proposerAadharNumber'
> & {
  customerCategory?: '1';
  email?: string;
  /** The address to which the next quote document is e-mailed, if it isn't the proposer's. */
  emailId?: string;
  nomineeDob?: string;
  aadharNumber?: string;
  otherDescP?: string;
};

export interface QuoteDetails {
  /** The premium before taxes. */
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
  /** The policy term in years. */
  periodOfInsurance: number;
  premiumResponse?: { data: { premiumDetails: { quoteDetails: QuoteDetails } } };
  policyStartDate?: string;
  policyEndDate?: string;
  referralStatus?: string;
  /** Why an underwriter has to review the quote. '' if no reason is known. */
  referalReason: string;
  /** The agent who made a saved quote. */
  agentdetails?: { agentId?: string };
  /** Who made a saved quote, such as "RUVIVOUser" or "callCenterUser", in any letter case. Undefined in new quotes. */
  usertype?: string;
  /** "No" if a bank or the call centre sells the policy. */
  isdirectCustomer: YesNo;
  /** The sales person's name. Saved quotes have only the code, in `proposerDetails.checkerId`. */
  spName?: string;
}

export type BrevolaPerson = Insured & Pick<InsuredDetail, 'otherDescP'>;

/** Returns the insured people in the format that the shared components expect. */
export function getInsuredPeople({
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

export function getPriceDetails({ premiumResponse }: RecordWithPrice): QuoteDetails | undefined {
  return premiumResponse?.data.premiumDetails.quoteDetails;
}

export function sumTaxes(record: RecordWithPrice): number {
  const { igst = 0, cgst = 0, sgst = 0, utgst = 0 } = getPriceDetails(record) ?? {};
  return igst + cgst + sgst + utgst;
}

export function getPremiumBeforeTaxes(record: RecordWithPrice): number {
  return (getPriceDetails(record)?.finalPremium ?? 0) - sumTaxes(record);
}

export function getPlanAndTermFacts(record: DevazuBrevola): Fact[] {
  const { insuredDetails, policyEndDate, policyStartDate } = record;
  return [
    ...toLabelledPeople(getInsuredPeople(record)).map(({ name }, index): Fact => [
      name,
      describePlan(insuredDetails[index]),
    ]),
    createPolicyPeriodFact(policyStartDate, policyEndDate),
  ];
}

export function createBrevolaRecord(): DevazuBrevola {
  return {
    quoteId: '',
    ...NEW_SALE_FLAGS,
    otpVerified: false,
    isdirectCustomer: 'Yes',
    eKYCVerified: 'No',
    referalReason: '',
    authenticationData: {},
    insuredDetails: [createBrevolaInsuredPerson('Self')],
    proposerDetails: { customerCategory: '1' },
    periodOfInsurance: 1,
  };
}

export function createBrevolaInsuredPerson(relation: string): InsuredDetail {
  return {
    insuredRelationshipWithProposer: relation,
    firstName: '',
    lastName: '',
    gender: isChild(relation) ? inferGenderFromRelation(relation) : '',
    dateOfBirth: '',
    planType: 'Silver',
    dailyBenefit: 500,
    isPersonalAccidentOptd: 'No',
  };
}
