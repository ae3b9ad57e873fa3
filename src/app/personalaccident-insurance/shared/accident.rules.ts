import { assignTo } from '../../common/assign-to';
import { raiseFlags } from '../../common/backend/quote-flags';
import { Identity, namesToSend } from '../../common/people/identity';
import { keepAlike } from '../../common/people/one-person';
import { relationToSend, withRelation } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import type { Recipient } from '../../common/quote/share-recipient.component';
import { takeSaved } from '../../common/record/saved-quote';
import { isMissing } from '../../common/record/told';
import { SellerService } from '../../common/session/seller.service';
import { AccidentQuote, SavedAccident } from './accident-replies';
import { AccidentSale } from './accident-sale';
import { AccidentInsured, AccidentPrice, AccidentRecord, NO_CAMPAIGN } from './accident.model';
import { ACCIDENT_RECORD } from './accident.product';

/** Takes the answer to a priced or saved record into it. */
export function takePrice(record: AccidentRecord, quote: AccidentQuote): void {
  const { flags, price, quoteId, referral, settled, sums } = quote;
  if (!record.quoteId) assignTo(record, NO_CAMPAIGN);
  if (quoteId) record.quoteId = quoteId;
  if (price) record.price = withTerm(price, record.price);
  if (referral) record.referalReason = referral;
  assignTo(record.product, settled);
  record.insuredDetails.forEach((person, at) => assignTo(person, sums[at]));
  raiseFlags(record, flags);
}

/** The first form changes what an underwriter had to look at: a reason that isn't told again is gone. */
export function takeFirstPrice(record: AccidentRecord, quote: AccidentQuote): void {
  record.referalReason = '';
  takePrice(record, quote);
}

/** A price may leave out when the policy starts or ends. Then it is as it was known. */
function withTerm(price: AccidentPrice, known?: AccidentPrice): AccidentPrice {
  const startDate = price.startDate || known?.startDate;
  if (!startDate || startDate !== known?.startDate) return price;
  return { ...price, startDate, expiryDate: price.expiryDate || known.expiryDate };
}

/** What the saved quote leaves out stays as it was known of it. */
export function takeSavedQuote<R extends AccidentRecord>(
  sale: Pick<AccidentSale<R>, 'settle'>,
  record: R,
  quote: SavedAccident<R>,
  seller: SellerService,
): void {
  const before = record.quoteId === quote.parts.quoteId ? { ...record } : undefined;
  takeSaved(ACCIDENT_RECORD, record, quote, seller);
  if (record.price) record.price = withTerm(record.price, before?.price);
  // What the insurer has settled for each person stands as long as the sum does that was asked for.
  if (record.product.sumInsured !== before?.product.sumInsured) {
    const { insuredDetails: told } = quote.parts;
    told?.forEach(({ sumInsured }, at) => assignTo(record.insuredDetails[at], { sumInsured }));
  }
  record.referalReason = quote.parts.referalReason || before?.referalReason || 'No';
  sale.settle(record, seller, before?.insuredDetails ?? []);
}

/** The same person before, whose place may be another one: somebody else may have removed others. */
export function knownAs<P extends AccidentInsured>(
  one: AccidentInsured,
  at: number,
  before: readonly P[],
): P | undefined {
  return [...before.slice(at, at + 1), ...before].find(
    (known) =>
      known.relationshipWithProposer === one.relationshipWithProposer &&
      known.dateOfBirth === one.dateOfBirth,
  );
}

/** Names and nominees are entered on one screen. "." stands for a missing last name. */
export function areNamed({ insuredDetails }: AccidentRecord): boolean {
  return insuredDetails.every((one) => one.dateOfBirth && hasNominee(one));
}

function hasNominee({ nomineeFirstName, nomineeLastName }: AccidentInsured): boolean {
  return !!(nomineeFirstName || nomineeLastName);
}

/** The address is asked for last. */
export function isFinished({ proposerDetails }: AccidentRecord): boolean {
  return !!proposerDetails.address1;
}

/** The screen at which a proposal goes on; '' when it is complete. `isChanged`: see `SaleRules`. */
export function missingDetails(record: AccidentRecord, isChanged = false): string {
  const { insuredDetails: people } = record;
  const isKnown = people.every(({ dateOfBirth }) => dateOfBirth);
  if (!isKnown || isMissing(people, hasNominee, isFinished(record) && !isChanged)) {
    return 'insurer-details';
  }
  return isFinished(record) ? '' : 'proposer-details';
}

export type NomineeEntries = Identity & { relation: string };

/** Takes the insured people as they were entered, each with a nominee. */
export function enterInsured(
  record: AccidentRecord,
  people: readonly Insured[],
  relations: readonly string[],
): void {
  record.insuredDetails = people.map((typed) => {
    const { nominee, ...person } = typed as AccidentInsured & { nominee: NomineeEntries };
    const names = namesToSend(nominee);
    return {
      ...withRelation(person),
      nomineeRelationship: relationToSend(nominee.relation, relations),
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
export function derive(record: AccidentRecord, before: AccidentRecord): void {
  const {
    insuredDetails: [self],
    proposerDetails,
  } = record;
  keepAlike(
    ['firstName', 'lastName'],
    { now: self, before: before.insuredDetails[0] },
    { now: proposerDetails, before: before.proposerDetails },
  );
  proposerDetails.dateOfBirth = self.dateOfBirth;
}

/** The quote may go to somebody else, who is the proposer only as long as nobody is named. */
export function addressTo(
  { insuredDetails: [self], proposerDetails }: AccidentRecord,
  { email: emailId, mobile: mobileNumber, ...names }: Recipient,
): void {
  assignTo(proposerDetails, { mobileNumber, emailId }, !self.nomineeLastName && names);
}
