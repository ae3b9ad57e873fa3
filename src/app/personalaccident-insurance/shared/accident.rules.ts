import { assignTo } from '../../common/assign-to';
import { raiseFlags } from '../../common/backend/quote-flags';
import { Identity, namesToSend } from '../../common/people/identity';
import { syncPersonCopies } from '../../common/people/person-copies';
import { backEndRelation, withChildRelation } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import type { Recipient } from '../../common/quote/recipient-dialog.component';
import { isMissingForSome } from '../../common/saved-quote/missing-entries';
import { applySaved } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { AccidentUpdate, SavedAccidentQuote } from './accident-replies';
import { AccidentSaleSettings } from './accident-sale-settings';
import { AccidentInsured, AccidentPrice, AccidentRecord, NO_CAMPAIGN } from './accident.model';
import { ACCIDENT_PRODUCT_BASE } from './accident.product';

/** Takes the answer to a priced or saved record into it. */
export function applyPrice(record: AccidentRecord, update: AccidentUpdate): void {
  const { flags, price, quoteId, referralReason, productDetails, peopleSums } = update;
  if (!record.quoteId) assignTo(record, NO_CAMPAIGN);
  if (quoteId) record.quoteId = quoteId;
  if (price) record.price = restorePolicyPeriod(price, record.price);
  if (referralReason) record.referalReason = referralReason;
  assignTo(record.product, productDetails);
  record.insuredDetails.forEach((person, index) => assignTo(person, peopleSums[index]));
  raiseFlags(record, flags);
}

/** The first form changes what an underwriter had to look at: a reason that isn't told again is gone. */
export function applyFirstPrice(record: AccidentRecord, update: AccidentUpdate): void {
  record.referalReason = '';
  applyPrice(record, update);
}

/** A price may leave out when the policy starts or ends. Then it is as it was known. */
function restorePolicyPeriod(price: AccidentPrice, priceBefore?: AccidentPrice): AccidentPrice {
  const startDate = price.startDate || priceBefore?.startDate;
  if (!startDate || startDate !== priceBefore?.startDate) return price;
  return { ...price, startDate, expiryDate: price.expiryDate || priceBefore.expiryDate };
}

/** What the saved quote leaves out stays as it was known of it. */
export function applySavedQuote<R extends AccidentRecord>(
  settings: Pick<AccidentSaleSettings<R>, 'completeSavedQuote'>,
  record: R,
  savedQuote: SavedAccidentQuote<R>,
  sellerService: SellerService,
): void {
  const recordBefore = record.quoteId === savedQuote.parts.quoteId ? { ...record } : undefined;
  applySaved(ACCIDENT_PRODUCT_BASE, record, savedQuote, sellerService);
  if (record.price) record.price = restorePolicyPeriod(record.price, recordBefore?.price);
  // What the insurer has settled for each person stands as long as the sum does that was asked for.
  if (record.product.sumInsured !== recordBefore?.product.sumInsured) {
    const { insuredDetails: savedPeople } = savedQuote.parts;
    savedPeople?.forEach(({ sumInsured }, index) =>
      assignTo(record.insuredDetails[index], { sumInsured }),
    );
  }
  record.referalReason = savedQuote.parts.referalReason || recordBefore?.referalReason || 'No';
  settings.completeSavedQuote(record, sellerService, recordBefore?.insuredDetails ?? []);
}

/** The same person before, whose place may be another one: somebody else may have removed others. */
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

/** Names and nominees are entered on one screen. "." stands for a missing last name. */
export function areInsuredDetailsEntered({ insuredDetails }: AccidentRecord): boolean {
  return insuredDetails.every((insured) => insured.dateOfBirth && hasNominee(insured));
}

function hasNominee({ nomineeFirstName, nomineeLastName }: AccidentInsured): boolean {
  return !!(nomineeFirstName || nomineeLastName);
}

/** The address is asked for last. */
export function hasProposerAddress({ proposerDetails }: AccidentRecord): boolean {
  return !!proposerDetails.address1;
}

/** The screen at which a proposal goes on; '' when it is complete. `isChanged`: see `SaleRules`. */
export function firstIncompleteDetailsScreen(record: AccidentRecord, isChanged = false): string {
  const { insuredDetails: people } = record;
  const hasBirthDates = people.every(({ dateOfBirth }) => dateOfBirth);
  if (
    !hasBirthDates ||
    isMissingForSome(people, hasNominee, hasProposerAddress(record) && !isChanged)
  ) {
    return 'insurer-details';
  }
  return hasProposerAddress(record) ? '' : 'proposer-details';
}

export type NomineeEntries = Identity & { relation: string };

/** Takes the insured people as they were entered, each with a nominee. */
export function applyInsured(
  record: AccidentRecord,
  people: readonly Insured[],
  relations: readonly string[],
): void {
  record.insuredDetails = people.map((entry) => {
    const { nominee, ...person } = entry as AccidentInsured & { nominee: NomineeEntries };
    const names = namesToSend(nominee);
    return {
      ...withChildRelation(person),
      nomineeRelationship: backEndRelation(nominee.relation, relations),
      nomineeFirstName: names.firstName,
      nomineeLastName: names.lastName,
      nomineeDateOfBirth: nominee.dateOfBirth,
      nomineeGender: nominee.gender,
    };
  });
}

/**
 * The first of the insured people is the proposer, whose name is asked at both places, and the birth date only among
 * the insured.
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

/** The quote may go to somebody else, who is the proposer only as long as nobody is named. */
export function applyRecipient(
  { insuredDetails: [self], proposerDetails }: AccidentRecord,
  { email: emailId, mobile: mobileNumber, ...names }: Recipient,
): void {
  assignTo(proposerDetails, { mobileNumber, emailId }, !self.nomineeLastName && names);
}
