import { assignKnownFields } from '../../common/assign-to';
import { copyYesFlags } from '../../common/backend/quote-flags';
import { MemberEntries } from '../../common/people/members.form';
import { syncPersonCopies } from '../../common/people/person-copies';
import { inferGenderFromRelation } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import type { Recipient } from '../../common/quote/recipient-dialog.component';
import { isProposer } from '../../common/record-people/people';
import { applySavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { NirvasaFlags, NirvasaPrice, SavedNirvasaQuote, SavedProposer } from './nirvasa-replies';
import { getHeightInCentimetres } from './nirvasa-request';
import { newNirvasaInsured, NirvasaInsured, RootObject } from './nirvasa.model';
import { NIRVASA } from './nirvasa.product';

export interface FamilyEntries {
  /** `known`: the member's index among the people who were insured when the form opened, or -1 for a new member. */
  members: (MemberEntries & { known: number })[];
  staying: string[];
  genderOfSelf: string;
  sumInsured: string;
  contact: { mobileNumber: string; emailId: string };
}

export function readFirstFormEntries(record: RootObject): FamilyEntries {
  const { insuredDetails, product, proposerDetails } = record;
  return {
    members: insuredDetails.map(({ dateOfBirth, relationshipWithProposer: relation }, index) => ({
      known: index,
      relation,
      dateOfBirth,
    })),
    staying: [],
    genderOfSelf: insuredDetails.find((insured) => isProposer(insured))?.gender ?? '',
    sumInsured: product.sumInsured,
    contact: {
      mobileNumber: proposerDetails.mobileNumber ?? '',
      emailId: proposerDetails.emailId ?? '',
    },
  };
}

/** People who stay insured keep the details that the first form doesn't ask for, such as their health answers. */
export function applyFirstFormEntries(
  record: RootObject,
  { members, genderOfSelf, sumInsured, contact }: FamilyEntries,
  initialInsuredPeople: readonly NirvasaInsured[],
): void {
  record.insuredDetails = members.map(({ dateOfBirth, known: previousIndex, relation }) => {
    const person = initialInsuredPeople[previousIndex] ?? newNirvasaInsured(relation);
    const gender =
      relation === 'Self' ? genderOfSelf : inferGenderFromRelation(relation, genderOfSelf);
    return { ...person, dateOfBirth, gender: gender || person.gender };
  });
  record.product.sumInsured = sumInsured;
  assignKnownFields(record.proposerDetails, contact);
}

export function applyInsuredPeople(record: RootObject, people: readonly Insured[]): void {
  record.insuredDetails = people.map((person) => ({
    ...person,
    height: getHeightInCentimetres(person),
  }));
}

export function syncSelfAndProposer(record: RootObject, previousRecord: RootObject): void {
  const self = record.insuredDetails.find(isProposer);
  if (!self) return;
  syncPersonCopies(
    ['firstName', 'lastName', 'dateOfBirth', 'gender'],
    { now: self, before: previousRecord.insuredDetails.find(isProposer) },
    { now: record.proposerDetails, before: previousRecord.proposerDetails },
  );
}

/**
 * Sets the spouse's gender to the opposite of the proposer's. Call this before the proposer is saved, because the
 * record may still have the gender from a draft.
 */
export function updateSpouseGender({
  insuredDetails: [firstInsured, ...relatives],
}: RootObject): void {
  if (!isProposer(firstInsured)) return;
  for (const relative of relatives) {
    if (relative.relationshipWithProposer !== 'Spouse') continue;
    relative.gender = inferGenderFromRelation('Spouse', firstInsured.gender) || relative.gender;
  }
}

/**
 * Writes the recipient's contact details into the proposer's. Until the insured people have names, the recipient's name
 * is also used for the proposer.
 */
export function applyRecipientToProposer(
  { insuredDetails, proposerDetails }: RootObject,
  { email: emailId, mobile: mobileNumber, ...names }: Recipient,
): void {
  assignKnownFields(proposerDetails, { mobileNumber, emailId });
  const self = insuredDetails.find(isProposer);
  if (!self || self.height) return; // a person with a height also has a name
  assignKnownFields(self, names);
  assignKnownFields(proposerDetails, names);
}

/**
 * Writes the flags of a reply into the record. Any flag can change back to "No", except those for the payment and for
 * the customer's link.
 */
export function applyQuoteFlags(record: RootObject, flags: NirvasaFlags): void {
  const { isPaymentDone, sendLinkToCustomer } = record;
  assignKnownFields(record, flags);
  copyYesFlags(record, { isPaymentDone, sendLinkToCustomer });
}

export function applyPrice(record: RootObject, { flags, prices, ...price }: NirvasaPrice): void {
  record.quoteId = price.quoteId || record.quoteId;
  record.source = price.source || record.source;
  record.policyStartDate = price.policyStartDate || record.policyStartDate;
  record.prices = { ...record.prices, ...prices };
  if (flags) applyQuoteFlags(record, flags);
}

/**
 * Writes the flags and the start date into the record after the proposer is saved. With an old start date, the proposal
 * would seem to change when the saved quote is read, and the declarations would be reset.
 */
export function applySavedStartDateAndFlags(
  record: RootObject,
  savedProposer: SavedProposer,
): void {
  record.policyStartDate = savedProposer.policyStartDate || record.policyStartDate;
  applyQuoteFlags(record, savedProposer.flags);
}

export function applySavedQuote(
  record: RootObject,
  savedQuote: SavedNirvasaQuote,
  sellerService: SellerService,
): void {
  const { sumInsured: previousSumInsured } = record.product;
  applySavedQuoteParts(NIRVASA, record, savedQuote, sellerService);
  const { prices = {}, product: savedProduct } = savedQuote.parts;
  const { product } = record;
  product.installmentTerm ??= '1';
  const [price] = savedProduct?.installmentTerm ? [] : Object.values(prices);
  // Replace all prices, because those for other numbers of payments a year can be for an earlier sum insured.
  if (Object.keys(prices).length || product.sumInsured !== previousSumInsured) {
    record.prices = price ? { [product.installmentTerm]: price } : prices;
  }
}
