import { assignTo } from '../common/assign-to';
import { raiseFlags } from '../common/backend/quote-flags';
import { MemberEntries } from '../common/people/members.form';
import { isOtherOccupation } from '../common/people/occupation';
import { syncPersonCopies } from '../common/people/person-copies';
import type { Recipient } from '../common/quote/recipient-dialog.component';
import { applySaved } from '../common/saved-quote/saved-quote';
import { SellerService } from '../common/session/seller.service';
import { OfflinePaymentRules, ruvivoPaymentRules } from '../common/summary/offline-payment-rules';
import { HealthPolicyRecord } from '../health-insurance/shared/health.model';
import {
  AGENT_PAYMENT_RULES,
  callCentrePaymentRules,
} from '../health-insurance/shared/offline-payment-rules';
import { mergeSelfAndProposer } from '../health-insurance/shared/self-and-proposer';
import { BrevolaPrice, SavedBrevolaQuote } from './brevola-replies';
import { BrevolaPerson, DevazuBrevola, InsuredDetail, newBrevolaInsured } from './brevola.model';
import { BREVOLA } from './brevola.product';

export interface FamilyEntries {
  /** `known`: which one of the people before, or -1. */
  members: (MemberEntries & { known: number })[];
  staying: string[];
  place: { city: string; state: string };
  contact: { mobileNumber: string; emailId: string };
}

export function familyEntries(
  { proposerDetails: { city, email, mobileNumber, state } }: DevazuBrevola,
  people: readonly InsuredDetail[],
): FamilyEntries {
  return {
    members: people.map(({ dateOfBirth, insuredRelationshipWithProposer: relation }, index) => ({
      known: index,
      relation,
      dateOfBirth,
    })),
    staying: [],
    place: { city: city ?? '', state: state ?? '' },
    contact: { mobileNumber: mobileNumber ?? '', emailId: email ?? '' },
  };
}

/** `initialPeople`: the people to whom the entries refer. Whoever stays keeps what is known about them. */
export function applyFamily(
  record: DevazuBrevola,
  { members, place, contact: { mobileNumber, emailId: email } }: FamilyEntries,
  initialPeople: readonly InsuredDetail[],
): void {
  record.insuredDetails = members.map(({ dateOfBirth, known: previousIndex, relation }) => ({
    ...(initialPeople[previousIndex] ?? newBrevolaInsured(relation)),
    dateOfBirth,
  }));
  const proposer = record.proposerDetails;
  if (place.city !== proposer.city) proposer.pinCode = ''; // another city needs another address
  assignTo(proposer, place, { mobileNumber, email });
}

/** The same people, in the same order. */
export function applyInsured(record: DevazuBrevola, people: readonly BrevolaPerson[]): void {
  record.insuredDetails.forEach((insured, index) => {
    const { firstName, lastName, gender, dateOfBirth, occupation, otherDescP } = people[index];
    assignTo(insured, { firstName, lastName, gender, dateOfBirth, occupation });
    insured.otherDescP = isOtherOccupation(occupation) ? otherDescP?.trim() : '';
  });
}

export function findSelf({ insuredDetails }: DevazuBrevola): InsuredDetail | undefined {
  return insuredDetails.find((insured) => insured.insuredRelationshipWithProposer === 'Self');
}

/** The proposer under the names that other health records have. */
export function toHealthRecord({ cKYCNumber, proposerDetails }: DevazuBrevola): HealthPolicyRecord {
  const { aadharNumber, email, nomineeDob, ...proposer } = proposerDetails;
  const proposerDetailsData = {
    ...proposer,
    emailId: email,
    nomineeDateOfBirth: nomineeDob,
    proposerAadharNumber: aadharNumber,
  };
  const noInsuredPeople: HealthPolicyRecord['insuredDetailsData'] = [];
  return {
    cKYCNumber,
    insuredDetailsData: noInsuredPeople,
    proposerDetailsData,
  } as HealthPolicyRecord;
}

export function applyProposer(record: DevazuBrevola, healthRecord: HealthPolicyRecord): void {
  const {
    emailId: email,
    nomineeDateOfBirth: nomineeDob,
    proposerAadharNumber: aadharNumber,
    ...proposer
  } = healthRecord.proposerDetailsData;
  record.cKYCNumber = healthRecord.cKYCNumber;
  record.proposerDetails = { ...proposer, email, nomineeDob, aadharNumber };
}

/** A proposer who is insured too is one person. */
export function updateDependentFields(record: DevazuBrevola, before: DevazuBrevola): void {
  const { proposerDetails: proposer } = record;
  const self = findSelf(record);
  // Before anybody is named, the proposer may have the name under which the quote was sent.
  if (!self || !(self.firstName || proposer.dateOfBirth)) return;
  const fields = ['firstName', 'lastName', 'dateOfBirth', 'gender', 'otherDescP'] as const;
  // What a saved quote keeps to itself would seem to be emptied.
  const isOccupationKnown = [self, proposer].some(({ occupation }) => occupation !== undefined);
  syncPersonCopies(
    isOccupationKnown ? [...fields, 'occupation'] : fields,
    { now: self, before: findSelf(before) },
    { now: proposer, before: before.proposerDetails },
  );
  if (self.gender === 'Other') self.gender = ''; // insured people are men or women
}

/** Whoever gets the link buys. They have the name of the proposer only as long as nobody is named. */
export function applyRecipient(
  { proposerDetails: proposer }: DevazuBrevola,
  { email, mobile: mobileNumber, ...names }: Recipient,
): void {
  assignTo(proposer, { mobileNumber, email }, !proposer.dateOfBirth && names);
}

/** The quote may be mailed to somebody else: the code to agree still goes to the buyer. */
export function applyMailRecipient(
  { proposerDetails: proposer }: DevazuBrevola,
  { email: emailId, firstName, lastName }: Recipient,
): void {
  assignTo(proposer, { emailId }, !proposer.dateOfBirth && { firstName, lastName });
}

/** A saved quote without a proposer doesn't tell how the customer is reached. */
export function applyContact(
  { proposerDetails }: DevazuBrevola,
  mobileNumber: string,
  email: string,
): void {
  assignTo(proposerDetails, { mobileNumber, email });
}

export function applyPrice(record: DevazuBrevola, price: BrevolaPrice): void {
  record.quoteId = price.quoteId;
  record.premiumResponse = price.response;
  record.policyStartDate = price.policyStartDate ?? record.policyStartDate;
  record.policyEndDate = price.policyEndDate ?? record.policyEndDate;
  delete record.proposerDetails.emailId;
  raiseFlags(record, price.flags);
}

type SalesChannel = 'agent' | 'ruvivo' | 'callCentre';

/** New quotes don't tell who sells them. */
export function salesChannelOf(
  { usertype = '' }: DevazuBrevola,
  sellerService: SellerService,
): SalesChannel {
  const userType = usertype.toLowerCase();
  if (sellerService.isAgentOf('ruvivo') || userType === 'ruvivouser') return 'ruvivo';
  const isCallCentre =
    sellerService.flags().enableCallcenterProducts || userType === 'callcenteruser';
  return isCallCentre ? 'callCentre' : 'agent';
}

export function setDirectCustomer(record: DevazuBrevola, sellerService: SellerService): void {
  record.isdirectCustomer = salesChannelOf(record, sellerService) === 'agent' ? 'Yes' : 'No';
}

export function applySavedQuote(
  record: DevazuBrevola,
  savedQuote: SavedBrevolaQuote,
  sellerService: SellerService,
): void {
  const { proposerDetails: proposerBefore, quoteId } = record;
  applySaved(BREVOLA, record, savedQuote, sellerService);
  record.premiumResponse = savedQuote.parts.premiumResponse; // requests repeat it as it came
  if (quoteId !== record.quoteId && !savedQuote.parts.insuredDetails) {
    record.insuredDetails = []; // a new record supposes somebody
  }
  if (record.proposerDetails.checkerId !== proposerBefore.checkerId) delete record.spName; // the name of somebody else
  mergeSelfAndProposer(findSelf(record), record.proposerDetails);
  setDirectCustomer(record, sellerService);
}

/** No price without it. A saved quote tells it only together with the proposer. */
export function hasCity({ proposerDetails }: DevazuBrevola): boolean {
  return !!proposerDetails.city;
}

/** The first screen that is not filled in; '' when the proposal is complete. */
export function firstIncompleteScreen(record: DevazuBrevola): string {
  const { insuredDetails, proposerDetails: proposer } = record;
  const wasCompleted = hasProposerAddress(record);
  const isNamed = ({ firstName, gender, lastName }: InsuredDetail) =>
    wasCompleted ? firstName || lastName : firstName && gender;
  if (!insuredDetails.length) return 'getQuote';
  if (!insuredDetails.every(isNamed)) return 'insureddetails';
  // A saved quote may not tell the PIN code: only for another city it is emptied.
  return wasCompleted && proposer.pinCode !== '' ? '' : 'proposerdetails';
}

/** The address is asked for last. */
export function hasProposerAddress({ proposerDetails }: DevazuBrevola): boolean {
  return !!proposerDetails.address1;
}

export function offlinePaymentRulesOf(
  record: DevazuBrevola,
  sellerService: SellerService,
): OfflinePaymentRules {
  const receiptSource = 'PUBLIC_WEB_URL_PREFIX';
  switch (salesChannelOf(record, sellerService)) {
    case 'ruvivo':
      return { ...ruvivoPaymentRules('Health'), receiptSource };
    case 'callCentre':
      return { ...callCentrePaymentRules(), receiptSource };
    default:
      return { ...AGENT_PAYMENT_RULES, receiptSource };
  }
}
