import { assignTo } from '../../common/assign-to';
import { copyYesFlags } from '../../common/backend/quote-flags';
import { getNamesToSend, Identity } from '../../common/people/identity';
import { syncPersonCopies } from '../../common/people/person-copies';
import { toBackEndRelation, withChildRelation } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import type { Recipient } from '../../common/quote/recipient-dialog.component';
import { isEntryMissingForSome } from '../../common/saved-quote/missing-entries';
import { applySavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { AccidentUpdate, SavedAccidentQuote } from './accident-replies';
import { AccidentSaleSettings } from './accident-sale-settings';
import { AccidentInsured, AccidentPrice, AccidentRecord, NO_CAMPAIGN } from './accident.model';
import { ACCIDENT_PRODUCT_BASE } from './accident.product';

/** Writes a price reply into the record. Replies to a saved proposer have no price, so the known price stays. */
export function applyPrice(record: AccidentRecord, update: AccidentUpdate): void {
  const { flags, price, quoteId, referralReason, productDetails, peopleSums } = update;
  if (!record.quoteId) assignTo(record, NO_CAMPAIGN);
  if (quoteId) record.quoteId = quoteId;
  if (price) record.price = restorePolicyPeriod(price, record.price);
  if (referralReason) record.referalReason = referralReason;
  assignTo(record.product, productDetails);
  record.insuredDetails.forEach((person, index) => assignTo(person, peopleSums[index]));
  copyYesFlags(record, flags);
}

/** Clears the referral reason first: after a change in the first form, the old reason may no longer apply. */
export function applyFirstPrice(record: AccidentRecord, update: AccidentUpdate): void {
  record.referalReason = '';
  applyPrice(record, update);
}

/** Fills in policy dates that a price reply omits, unless the start date has changed. */
function restorePolicyPeriod(price: AccidentPrice, priceBefore?: AccidentPrice): AccidentPrice {
  const startDate = price.startDate || priceBefore?.startDate;
  if (!startDate || startDate !== priceBefore?.startDate) return price;
  return { ...price, startDate, expiryDate: price.expiryDate || priceBefore.expiryDate };
}

/**
 * Writes a saved quote into the record. If the record already has the same quote, it keeps values that the saved quote
 * omits.
 */
export function applySavedQuote<R extends AccidentRecord>(
  settings: Pick<AccidentSaleSettings<R>, 'completeSavedQuote'>,
  record: R,
  savedQuote: SavedAccidentQuote<R>,
  sellerService: SellerService,
): void {
  const recordBefore = record.quoteId === savedQuote.parts.quoteId ? { ...record } : undefined;
  applySavedQuoteParts(ACCIDENT_PRODUCT_BASE, record, savedQuote, sellerService);
  if (record.price) record.price = restorePolicyPeriod(record.price, recordBefore?.price);
  // The known sum of each person is only valid for the same requested sum. For another one, only the reply's sums count.
  if (record.product.sumInsured !== recordBefore?.product.sumInsured) {
    const { insuredDetails: savedPeople } = savedQuote.parts;
    savedPeople?.forEach(({ sumInsured }, index) =>
      assignTo(record.insuredDetails[index], { sumInsured }),
    );
  }
  record.referalReason = savedQuote.parts.referalReason || recordBefore?.referalReason || 'No';
  settings.completeSavedQuote(record, sellerService, recordBefore?.insuredDetails ?? []);
}

/**
 * Finds the same person by relationship and date of birth. The index may differ, because another user may have
 * removed people.
 */
export function findSamePerson<P extends AccidentInsured>(
  person: AccidentInsured,
  index: number,
  peopleBefore: readonly P[],
): P | undefined {
  return [...peopleBefore.slice(index, index + 1), ...peopleBefore].find(
    (candidate) =>
      candidate.relationshipWithProposer === person.relationshipWithProposer &&
      candidate.dateOfBirth === person.dateOfBirth,
  );
}

/**
 * Whether the form for the insured people was completed. Checks nominees instead of names, because both are entered on
 * the same screen and a last name may be missing.
 */
export function areInsuredDetailsEntered({ insuredDetails }: AccidentRecord): boolean {
  return insuredDetails.every((insured) => insured.dateOfBirth && hasNominee(insured));
}

function hasNominee({ nomineeFirstName, nomineeLastName }: AccidentInsured): boolean {
  return !!(nomineeFirstName || nomineeLastName);
}

/** True once all details are entered, because the address comes last. */
export function hasProposerAddress({ proposerDetails }: AccidentRecord): boolean {
  return !!proposerDetails.address1;
}

/**
 * Returns the first screen that lacks entries, or '' if the proposal is complete. `isChanged`: see
 * `AccidentSaleSettings`.
 */
export function firstIncompleteDetailsScreen(record: AccidentRecord, isChanged = false): string {
  const { insuredDetails: people } = record;
  const hasBirthDates = people.every(({ dateOfBirth }) => dateOfBirth);
  if (
    !hasBirthDates ||
    isEntryMissingForSome(people, hasNominee, hasProposerAddress(record) && !isChanged)
  ) {
    return 'insurer-details';
  }
  return hasProposerAddress(record) ? '' : 'proposer-details';
}

export type NomineeEntries = Identity & { relation: string };

/** `relations`: the nominees' relationships as the back end spells them. */
export function applyInsured(
  record: AccidentRecord,
  people: readonly Insured[],
  relations: readonly string[],
): void {
  record.insuredDetails = people.map((entry) => {
    const { nominee, ...person } = entry as AccidentInsured & { nominee: NomineeEntries };
    const names = getNamesToSend(nominee);
    return {
      ...withChildRelation(person),
      nomineeRelationship: toBackEndRelation(nominee.relation, relations),
      nomineeFirstName: names.firstName,
      nomineeLastName: names.lastName,
      nomineeDateOfBirth: nominee.dateOfBirth,
      nomineeGender: nominee.gender,
    };
  });
}

/**
 * The proposer is also the first insured person. The name can be changed in both places, the date of birth only with
 * the insured people.
 */
export function updateDependentFields(record: AccidentRecord, before: AccidentRecord): void {
  const {
    insuredDetails: [self],
    proposerDetails,
  } = record;
  syncPersonCopies(
    ['firstName', 'lastName'],
    { now: self, before: before.insuredDetails[0] },
    { now: proposerDetails, before: before.proposerDetails },
  );
  proposerDetails.dateOfBirth = self.dateOfBirth;
}

/**
 * Saves the recipient's contact details. The recipient's name is used only until the proposer is named, because the
 * quote may go to somebody else.
 */
export function applyRecipient(
  { insuredDetails: [self], proposerDetails }: AccidentRecord,
  { email: emailId, mobile: mobileNumber, ...names }: Recipient,
): void {
  assignTo(proposerDetails, { mobileNumber, emailId }, !self.nomineeLastName && names);
}
