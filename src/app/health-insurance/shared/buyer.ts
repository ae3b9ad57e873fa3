import { VerifiedRecord } from '../../common/kyc/kyc-parts';
import { isSelf } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { TaxPapers } from '../../common/proposal/tax-papers.rules';
import { hasOtherBuyer } from './places';

/** Nor a Form 60, which only he had signed. '' erases it in the saved quote, too. */
const NO_PAPERS = {
  panNumber: '',
  validatePan: 'No',
  form60: 'No',
  uploadForm: '',
  fileName: '',
} as const satisfies TaxPapers;

/** Under the names that back ends have for them. */
const OWN = [
  ...['mobileNumber', 'emailId', 'email'],
  ...['proposerAadharNumber', 'aadharNumber', 'cKYCNumber'],
];

type Buyer = TaxPapers & { occupation?: string };

/**
 * Once somebody else buys, empties what only the one before could tell, unless it was entered along with that: it is asked
 * anew. What an identity check has found about him goes with that. `contact`: where it is kept apart from the `buyer`.
 */
export function settleBuyer<R extends VerifiedRecord>(
  record: R,
  before: R,
  peopleIn: (record: R) => readonly Insured[],
  buyerIn: (record: R) => Buyer,
  contactIn: (record: R) => object = buyerIn,
): void {
  const people = peopleIn(record);
  if (!hasOtherBuyer(people, peopleIn(before))) return;
  const [buyer, was] = [record, before].map(buyerIn);
  if (buyer.panNumber === was.panNumber) Object.assign(buyer, NO_PAPERS);
  buyer.occupation = people.find(isSelf)?.occupation ?? '';
  for (const partIn of [buyerIn, contactIn, (one: R) => one]) {
    const [now, known] = [record, before].map(partIn) as Record<string, unknown>[];
    for (const name of OWN) if (now[name] && now[name] === known[name]) now[name] = '';
  }
}

type Contact = Partial<Record<'mobileNumber' | 'emailId' | 'email', string>>;

/**
 * Whether somebody else buys by now who was not asked for all of that. `needsPaper`: a PAN or a Form 60. A saved quote leaves
 * out what is empty: only where it tells neither number nor address, nobody knows them.
 */
export function lacksBuyer(buyer: Buyer & Contact, needsPaper = true): boolean {
  const { email, emailId, mobileNumber } = buyer;
  const isReached = mobileNumber !== '' && !!(mobileNumber || emailId || email);
  return !isReached || (needsPaper && lacksPaper(buyer));
}

/** The same of the papers alone. A saved quote that keeps a PAN to itself still says that it counts. */
export function lacksPaper({ form60, panNumber, validatePan }: TaxPapers): boolean {
  return !panNumber && form60 === 'No' && validatePan === 'No';
}
