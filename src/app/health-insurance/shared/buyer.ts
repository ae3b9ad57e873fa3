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
