import { assignKnownFields } from '../common/assign-to';
import { copyYesFlags } from '../common/backend/quote-flags';
import { MemberEntries } from '../common/people/members.form';
import { isOtherOccupation } from '../common/people/occupation';
import { syncPersonCopies } from '../common/people/person-copies';
import type { Recipient } from '../common/quote/recipient-dialog.component';
import { applySavedQuoteParts } from '../common/saved-quote/saved-quote';
import { SellerService } from '../common/session/seller.service';
import {
  createRuvivoPaymentRules,
  OfflinePaymentRules,
} from '../common/summary/offline-payment-rules';
import { HealthPolicyRecord } from '../health-insurance/shared/health.model';
import {
  AGENT_PAYMENT_RULES,
  createCallCentrePaymentRules,
} from '../health-insurance/shared/offline-payment-rules';
import { mergeSelfAndProposer } from '../health-insurance/shared/self-and-proposer';
import { BrevolaPrice, SavedBrevolaQuote } from './brevola-replies';
import {
  BrevolaPerson,
  createBrevolaInsuredPerson,
  DevazuBrevola,
  InsuredDetail,
} from './brevola.model';
import { BREVOLA } from './brevola.product';

export interface FamilyEntries {
  /** `known`: the member's index when the form opened, or -1 for a new member. */
  members: (MemberEntries & { known: number })[];
  staying: string[];
  place: { city: string; state: string };
  contact: { mobileNumber: string; emailId: string };
}

export function readFamilyFormEntries(
  { proposerDetails: { city, email, mobileNumber, state } }: DevazuBrevola,
  insuredPeople: readonly InsuredDetail[],
): FamilyEntries {
  return {
    members: insuredPeople.map(
      ({ dateOfBirth, insuredRelationshipWithProposer: relation }, index) => ({
        known: index,
        relation,
        dateOfBirth,
      }),
    ),
    staying: [],
    place: { city: city ?? '', state: state ?? '' },
    contact: { mobileNumber: mobileNumber ?? '', emailId: email ?? '' },
  };
}

/**
 * Writes the entries of the first form into the record. Members who were already insured keep their other details, such
 * as their plan. `initialPeople`: the insured people when the form opened.
 */
export function applyFamilyFormEntries(
  record: DevazuBrevola,
  { members, place, contact: { mobileNumber, emailId: email } }: FamilyEntries,
  initialPeople: readonly InsuredDetail[],
): void {
  record.insuredDetails = members.map(({ dateOfBirth, known: previousIndex, relation }) => ({
    ...(initialPeople[previousIndex] ?? createBrevolaInsuredPerson(relation)),
    dateOfBirth,
  }));
  const proposer = record.proposerDetails;
  if (place.city !== proposer.city) proposer.pinCode = ''; // the PIN code belongs to the old city
  assignKnownFields(proposer, place, { mobileNumber, email });
}

/** The people must have the same order as in the record. */
export function applyInsuredPeople(
  record: DevazuBrevola,
  enteredPeople: readonly BrevolaPerson[],
): void {
  record.insuredDetails.forEach((insured, index) => {
    const { firstName, lastName, gender, dateOfBirth, occupation, otherDescP } =
      enteredPeople[index];
    assignKnownFields(insured, { firstName, lastName, gender, dateOfBirth, occupation });
    insured.otherDescP = isOtherOccupation(occupation) ? otherDescP?.trim() : '';
  });
}

export function findInsuredProposer({ insuredDetails }: DevazuBrevola): InsuredDetail | undefined {
  return insuredDetails.find((insured) => insured.insuredRelationshipWithProposer === 'Self');
}

/** Returns the proposer's details in the format of other health products, because Brevola uses their proposer form. */
export function toHealthRecordWithProposer({
  cKYCNumber,
  proposerDetails,
}: DevazuBrevola): HealthPolicyRecord {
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

export function applyProposerFromHealthRecord(
  record: DevazuBrevola,
  healthRecord: HealthPolicyRecord,
): void {
  const {
    emailId: email,
    nomineeDateOfBirth: nomineeDob,
    proposerAadharNumber: aadharNumber,
    ...proposer
  } = healthRecord.proposerDetailsData;
  record.cKYCNumber = healthRecord.cKYCNumber;
  record.proposerDetails = { ...proposer, email, nomineeDob, aadharNumber };
}

/**
 * Copies changes between the proposer's details and those of the insured person who is the proposer, if there is one.
 */
export function syncSelfAndProposer(record: DevazuBrevola, previousRecord: DevazuBrevola): void {
  const { proposerDetails: proposer } = record;
  const insuredProposer = findInsuredProposer(record);
  // Until personal details are entered, the proposer's name may be that of the person who gets the quote, so it isn't
  // copied.
  if (!insuredProposer || !(insuredProposer.firstName || proposer.dateOfBirth)) return;
  const sharedFields = ['firstName', 'lastName', 'dateOfBirth', 'gender', 'otherDescP'] as const;
  // Without this check, an occupation that the saved quote omits would look as if the user had cleared it.
  const isOccupationKnown = [insuredProposer, proposer].some(
    ({ occupation }) => occupation !== undefined,
  );
  syncPersonCopies(
    isOccupationKnown ? [...sharedFields, 'occupation'] : sharedFields,
    { now: insuredProposer, before: findInsuredProposer(previousRecord) },
    { now: proposer, before: previousRecord.proposerDetails },
  );
  if (insuredProposer.gender === 'Other') insuredProposer.gender = ''; // insured people can only be male or female
}

/** Fills in the contact details of the person who gets the quote, and the name if the proposer is still unknown. */
export function applyRecipientToProposer(
  { proposerDetails: proposer }: DevazuBrevola,
  { email, mobile: mobileNumber, ...names }: Recipient,
): void {
  assignKnownFields(proposer, { mobileNumber, email }, !proposer.dateOfBirth && names);
}

/**
 * Sets the e-mail address to which the quote document is sent. The one-time code for the customer's consent still goes
 * to the proposer's own address.
 */
export function applyDocumentRecipient(
  { proposerDetails: proposer }: DevazuBrevola,
  { email: emailId, firstName, lastName }: Recipient,
): void {
  assignKnownFields(proposer, { emailId }, !proposer.dateOfBirth && { firstName, lastName });
}

/** Adds the customer's contact details to a quote that was saved without a proposer. */
export function applyCustomerContact(
  { proposerDetails }: DevazuBrevola,
  mobileNumber: string,
  email: string,
): void {
  assignKnownFields(proposerDetails, { mobileNumber, email });
}

export function applyBrevolaPrice(record: DevazuBrevola, price: BrevolaPrice): void {
  record.quoteId = price.quoteId;
  record.premiumResponse = price.premiumResponse;
  record.policyStartDate = price.policyStartDate ?? record.policyStartDate;
  record.policyEndDate = price.policyEndDate ?? record.policyEndDate;
  delete record.proposerDetails.emailId;
  copyYesFlags(record, price.flags);
}

type SalesChannel = 'agent' | 'ruvivo' | 'callCentre';

/** Returns who sells the policy. New quotes have no `usertype`, so the result depends on the signed-in seller. */
export function getSalesChannel(
  { usertype = '' }: DevazuBrevola,
  sellerService: SellerService,
): SalesChannel {
  const userType = usertype.toLowerCase();
  if (sellerService.isAgentOf('ruvivo') || userType === 'ruvivouser') return 'ruvivo';
  const isCallCentre =
    sellerService.getSellerFlags().enableCallcenterProducts || userType === 'callcenteruser';
  return isCallCentre ? 'callCentre' : 'agent';
}

export function updateDirectCustomerFlag(
  record: DevazuBrevola,
  sellerService: SellerService,
): void {
  record.isdirectCustomer = getSalesChannel(record, sellerService) === 'agent' ? 'Yes' : 'No';
}

export function applySavedBrevolaQuote(
  record: DevazuBrevola,
  savedQuote: SavedBrevolaQuote,
  sellerService: SellerService,
): void {
  const { proposerDetails: proposerBefore, quoteId: quoteIdBefore } = record;
  applySavedQuoteParts(BREVOLA, record, savedQuote, sellerService);
  record.premiumResponse = savedQuote.parts.premiumResponse; // replaced, not merged, because requests repeat the whole reply
  if (quoteIdBefore !== record.quoteId && !savedQuote.parts.insuredDetails) {
    record.insuredDetails = []; // removes the default person of a new record
  }
  if (record.proposerDetails.checkerId !== proposerBefore.checkerId) delete record.spName; // the name belongs to the previous sales person
  mergeSelfAndProposer(findInsuredProposer(record), record.proposerDetails);
  updateDirectCustomerFlag(record, sellerService);
}

/** The back end needs the city for a price. Quotes that were saved without a proposer lack it. */
export function hasProposerCity({ proposerDetails }: DevazuBrevola): boolean {
  return !!proposerDetails.city;
}

/** Returns the first screen with missing details, or '' if the proposal is complete. */
export function findFirstIncompleteScreen(record: DevazuBrevola): string {
  const { insuredDetails, proposerDetails: proposer } = record;
  const isProposalFinished = hasProposerAddress(record);
  const hasRequiredDetails = ({ firstName, gender, lastName }: InsuredDetail) =>
    isProposalFinished ? firstName || lastName : firstName && gender;
  if (!insuredDetails.length) return 'getQuote';
  if (!insuredDetails.every(hasRequiredDetails)) return 'insureddetails';
  // After a change of city, the PIN code is '' and has to be entered again. Undefined is accepted, because saved quotes
  // can omit it.
  return isProposalFinished && proposer.pinCode !== '' ? '' : 'proposerdetails';
}

/** The last form asks for the address, so this also means that all forms were completed. */
export function hasProposerAddress({ proposerDetails }: DevazuBrevola): boolean {
  return !!proposerDetails.address1;
}

export function createOfflinePaymentRules(
  record: DevazuBrevola,
  sellerService: SellerService,
): OfflinePaymentRules {
  const receiptSource = 'PUBLIC_WEB_URL_PREFIX';
  switch (getSalesChannel(record, sellerService)) {
    case 'ruvivo':
      return { ...createRuvivoPaymentRules('Health'), receiptSource };
    case 'callCentre':
      return { ...createCallCentrePaymentRules(), receiptSource };
    default:
      return { ...AGENT_PAYMENT_RULES, receiptSource };
  }
}
