import { raiseFlags } from '../../common/backend/product-replies';
import { isSelf } from '../../common/kyc/kyc-parts';
import { Identity, namesToSend } from '../../common/people/identity';
import { renameNominees } from '../../common/people/nominees';
import { relationToSend } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { takeSaved } from '../../common/record/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { AccidentQuote, SavedAccident } from './accident-replies';
import { AccidentSale } from './accident-sale';
import { AccidentInsured, AccidentRecord } from './accident.model';
import { ACCIDENT_RECORD } from './accident.product';

const CLAIMS_ADMINISTRATOR = 'Medi Assist Insurance (TPA) Pvt Ltd';

/** Takes the answer to a priced or saved record into it. */
export function takePrice(record: AccidentRecord, quote: AccidentQuote): void {
  const { deathCovers, flags, price, quoteId, referral, settled } = quote;
  if (quoteId) record.quoteId = quoteId;
  if (price) record.price = price;
  if (referral) record.referalReason = referral;
  Object.assign(record.product, settled);
  record.insuredDetails.forEach((person, at) => {
    person.deathCoverLimit = deathCovers[at] ?? person.deathCoverLimit;
  });
  raiseFlags(record, flags);
}

/** What is known to be paid stays so. */
export function takeSavedQuote<R extends AccidentRecord>(
  sale: Pick<AccidentSale<R>, 'settle'>,
  record: R,
  quote: SavedAccident<R>,
  seller: SellerService,
): void {
  const before = record.quoteId === quote.parts.quoteId ? { ...record } : undefined;
  takeSaved(ACCIDENT_RECORD, record, quote, seller);
  if (before?.isPaymentDone === 'Yes') record.isPaymentDone = 'Yes';
  sale.settle(record, seller, before?.insuredDetails ?? []);
}

/** Names and nominees are entered on one screen. "." stands for a missing last name. */
export function areNamed({ insuredDetails }: AccidentRecord): boolean {
  return insuredDetails.every((one) => one.dateOfBirth && one.nomineeLastName);
}

/** The screen at which a proposal goes on; '' when it is complete. */
export function missingDetails(record: AccidentRecord): string {
  if (!areNamed(record)) return 'insurer-details';
  return record.proposerDetails.address1 ? '' : 'proposer-details';
}

export type NomineeEntries = Identity & { relation: string };

/** Takes the insured people as they were entered, each with a nominee. The first one is the proposer. */
export function enterPeople(
  record: AccidentRecord,
  people: readonly Insured[],
  relations: readonly string[],
): void {
  record.insuredDetails = people.map((typed) => {
    const { nominee, ...person } = typed as AccidentInsured & { nominee: NomineeEntries };
    const names = namesToSend(nominee);
    return {
      ...person,
      nomineeRelationship: relationToSend(nominee.relation, relations),
      nomineeFirstName: names.firstName,
      nomineeLastName: names.lastName,
      nomineeDateOfBirth: nominee.dateOfBirth,
      nomineeGender: nominee.gender,
    };
  });
  copySelf(record);
}

/** The proposer is the insured "Self". */
export function copySelf({ insuredDetails, proposerDetails }: AccidentRecord): void {
  const self = insuredDetails.find(isSelf);
  if (!self) return;
  const { firstName, lastName, dateOfBirth, gender, occupation, occupationDesc } = self;
  Object.assign(proposerDetails, {
    ...{ firstName, lastName, dateOfBirth, gender, occupation },
    ...(occupationDesc !== undefined && { otherDescP: occupationDesc }),
    tpaName: CLAIMS_ADMINISTRATOR,
  });
}

/** Writes into a record to whom its quote goes. */
export function addressTo(
  record: AccidentRecord,
  { email, mobile, name }: { email: string; mobile: string; name: string },
): void {
  const { insuredDetails, proposerDetails } = record;
  const named = { ...proposerDetails, firstName: name };
  renameNominees(ACCIDENT_RECORD.nominees(record), [proposerDetails], [named]);
  Object.assign(proposerDetails, { firstName: name, mobileNumber: mobile, emailId: email });
  for (const one of insuredDetails.filter(isSelf)) one.firstName = name;
}
