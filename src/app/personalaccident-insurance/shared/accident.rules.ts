import { assignKnownFields } from '../../common/assign-to';
import { copyYesFlags } from '../../common/backend/quote-flags';
import { getNamesToSend, Identity } from '../../common/people/identity';
import { syncPersonCopies } from '../../common/people/person-copies';
import { specifyChildRelation, toBackEndRelation } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import type { Recipient } from '../../common/quote/recipient-dialog.component';
import { isEntryMissingForSome } from '../../common/saved-quote/missing-entries';
import { applySavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { AccidentUpdate, SavedAccidentQuote } from './accident-replies';
import { AccidentSaleSettings } from './accident-sale-settings';
import { AccidentInsured, AccidentPrice, AccidentRecord, NO_CAMPAIGN } from './accident.model';
import { ACCIDENT_PRODUCT_BASE } from './accident.product';

/** Writes a reply into the record. Replies to `saveProposer` have no price, so the record's price stays as it was. */
export function applyQuoteUpdate(record: AccidentRecord, update: AccidentUpdate): void {
  const {
    flags,
    price,
    quoteId,
    referralReason,
    productDetails,
    peopleSums: sumsPerPerson,
  } = update;
  if (!record.quoteId) assignKnownFields(record, NO_CAMPAIGN);
  if (quoteId) record.quoteId = quoteId;
  if (price) record.price = addMissingPolicyDates(price, record.price);
  if (referralReason) record.referalReason = referralReason;
  assignKnownFields(record.product, productDetails);
  record.insuredDetails.forEach((person, index) => assignKnownFields(person, sumsPerPerson[index]));
  copyYesFlags(record, flags);
}

/** Writes the first form's price into the record. Clears the previous referral reason, which may be outdated. */
export function applyFirstPrice(record: AccidentRecord, update: AccidentUpdate): void {
  record.referalReason = '';
  applyQuoteUpdate(record, update);
}

/** Adds the previous price's policy dates to a price that lacks them, unless the start date has changed. */
function addMissingPolicyDates(price: AccidentPrice, previousPrice?: AccidentPrice): AccidentPrice {
  const startDate = price.startDate || previousPrice?.startDate;
  if (!startDate || startDate !== previousPrice?.startDate) return price;
  return { ...price, startDate, expiryDate: price.expiryDate || previousPrice.expiryDate };
}

/**
 * Writes a saved quote into the record. If the record has the same quote already, values that the saved quote omits are
 * kept.
 */
export function applySavedAccidentQuote<R extends AccidentRecord>(
  settings: Pick<AccidentSaleSettings<R>, 'addOmittedQuoteFields'>,
  record: R,
  savedQuote: SavedAccidentQuote<R>,
  sellerService: SellerService,
): void {
  const previousRecord = record.quoteId === savedQuote.parts.quoteId ? { ...record } : undefined;
  applySavedQuoteParts(ACCIDENT_PRODUCT_BASE, record, savedQuote, sellerService);
  if (record.price) record.price = addMissingPolicyDates(record.price, previousRecord?.price);
  // Each person's sum depends on the requested sum. If that has changed, the people's previous sums are no longer
  // valid.
  if (record.product.sumInsured !== previousRecord?.product.sumInsured) {
    const { insuredDetails: savedPeople } = savedQuote.parts;
    savedPeople?.forEach(({ sumInsured }, index) =>
      assignKnownFields(record.insuredDetails[index], { sumInsured }),
    );
  }
  record.referalReason = savedQuote.parts.referalReason || previousRecord?.referalReason || 'No';
  settings.addOmittedQuoteFields(record, sellerService, previousRecord?.insuredDetails ?? []);
}

/**
 * Returns the person in the previous list who has the same relationship and date of birth. The index alone isn't
 * reliable, because another user may have removed people.
 */
export function findMatchingPreviousPerson<P extends AccidentInsured>(
  person: AccidentInsured,
  expectedIndex: number,
  previousPeople: readonly P[],
): P | undefined {
  return [...previousPeople.slice(expectedIndex, expectedIndex + 1), ...previousPeople].find(
    (candidate) =>
      candidate.relationshipWithProposer === person.relationshipWithProposer &&
      candidate.dateOfBirth === person.dateOfBirth,
  );
}

/** Whether the form for the insured people was completed. Only this form asks for nominees. */
export function hasBirthDatesAndNominees({ insuredDetails }: AccidentRecord): boolean {
  return insuredDetails.every((insured) => insured.dateOfBirth && hasNomineeName(insured));
}

function hasNomineeName({ nomineeFirstName, nomineeLastName }: AccidentInsured): boolean {
  return !!(nomineeFirstName || nomineeLastName);
}

/**
 * Whether the proposer's address is known. The proposer's form is the last one, so this also means that all forms were
 * completed.
 */
export function hasProposerAddress({ proposerDetails }: AccidentRecord): boolean {
  return !!proposerDetails.address1;
}

/**
 * Returns the form where details of the insured people or the proposer are missing, or ''. `isQuoteChanged`: whether the
 * user has changed a form. Until then, nominees aren't required if a saved quote omits them all.
 */
export function findIncompleteDetailsScreen(
  record: AccidentRecord,
  isQuoteChanged = false,
): string {
  const { insuredDetails: people } = record;
  const hasBirthDates = people.every(({ dateOfBirth }) => dateOfBirth);
  if (
    !hasBirthDates ||
    isEntryMissingForSome(people, hasNomineeName, hasProposerAddress(record) && !isQuoteChanged)
  ) {
    return 'insurer-details';
  }
  return hasProposerAddress(record) ? '' : 'proposer-details';
}

export type NomineeEntries = Identity & { relation: string };

/** `nomineeRelations`: the nominees' possible relationships, as the back end spells them. */
export function applyInsuredPeople(
  record: AccidentRecord,
  people: readonly Insured[],
  nomineeRelations: readonly string[],
): void {
  record.insuredDetails = people.map((personEntries) => {
    const { nominee, ...person } = personEntries as AccidentInsured & { nominee: NomineeEntries };
    const nomineeNames = getNamesToSend(nominee);
    return {
      ...specifyChildRelation(person),
      nomineeRelationship: toBackEndRelation(nominee.relation, nomineeRelations),
      nomineeFirstName: nomineeNames.firstName,
      nomineeLastName: nomineeNames.lastName,
      nomineeDateOfBirth: nominee.dateOfBirth,
      nomineeGender: nominee.gender,
    };
  });
}

/**
 * Copies changes between the proposer and the first insured person, who are the same person. The name can be changed in
 * two forms, the date of birth only in the form for insured people.
 */
export function syncSelfAndProposer(record: AccidentRecord, previousRecord: AccidentRecord): void {
  const {
    insuredDetails: [self],
    proposerDetails,
  } = record;
  syncPersonCopies(
    ['firstName', 'lastName'],
    { now: self, before: previousRecord.insuredDetails[0] },
    { now: proposerDetails, before: previousRecord.proposerDetails },
  );
  proposerDetails.dateOfBirth = self.dateOfBirth;
}

/**
 * Copies the recipient's contact details. Copies the name only before the form for the insured people is filled in, which
 * asks for the proposer's own name. That form also asks for the nominee, so it is filled in if there is a nominee.
 */
export function applyRecipientToProposer(
  { insuredDetails: [self], proposerDetails }: AccidentRecord,
  { email: emailId, mobile: mobileNumber, ...names }: Recipient,
): void {
  assignKnownFields(proposerDetails, { mobileNumber, emailId }, !self.nomineeLastName && names);
}
