import { accepted, refusalOf, ResultReply } from '../backend/outcome';
import { isYes } from '../backend/reply-values';
import { YesNo } from '../common.model';
import { KycDetails, ProductKyc, RegisteredHome } from '../record/product-kyc';
import { isSelf } from '../record/who';

/** What products of several lines have in common in how they take over the result of a KYC check. */

export interface VerifiedRecord {
  eKYCVerified?: string;
  cKYCNumber?: string;
}

interface InsuredPerson {
  relationshipWithProposer?: string;
}

export interface DetailsRecord extends VerifiedRecord {
  proposerDetails: object;
  insuredDetails: InsuredPerson[];
}

/** No page asks for these, or shows them. The address for letters stays as it was entered. */
const toldByRegister = (details: KycDetails) => ({
  permanentAddress1: details.address1,
  permanentAddress2: details.address2,
  permanentAddress3: details.address3,
  permanentAddress4: details.address4,
  permanentCity: details.city,
  permanentState: details.state,
  middleName: details.middleName,
});

/** What the register has told of somebody goes with them. '' erases it in the saved quote, too. */
function forgetTold(proposer: Record<string, unknown>): void {
  for (const name of Object.keys(toldByRegister({}))) if (proposer[name]) proposer[name] = '';
}

/** As long as nobody knows the number in the register, none is sent: '' would erase it. */
export function enterCkycNumber(record: Pick<VerifiedRecord, 'cKYCNumber'>, typed = ''): void {
  if (typed || record.cKYCNumber) record.cKYCNumber = typed;
}

/** For records that hold the result at their top. */
export const IN_RECORD = {
  isVerified: (record: VerifiedRecord) => record.eKYCVerified === 'Yes',
  /** Only another name, birth date or PAN takes a "Yes" back. */
  mark(this: { proposer(record: object): object }, record: VerifiedRecord, verified: YesNo): void {
    const isOther = record.eKYCVerified === 'Yes' && verified === 'No';
    if (isOther) forgetTold(this.proposer(record) as Record<string, unknown>);
    record.eKYCVerified = verified;
  },
  ckycNo: (record: VerifiedRecord) => record.cKYCNumber,
  dropCkycNo: (record: VerifiedRecord) => void (record.cKYCNumber = ''),
  inRecord: ({ ckycNo }: KycDetails) => ({ cKYCNumber: ckycNo }),
  inProposer: (details: KycDetails) => ({
    ...toldByRegister(details),
    panNumber: details.panNumber || undefined,
  }),
};

/** Some back ends want the register's city so. */
export function inCapitals(home: RegisteredHome): RegisteredHome {
  return { ...home, city: home.city.toUpperCase() };
}

/** For records with `proposerDetails` and `insuredDetails`, whose back ends answer with `result`. */
export const DETAILS_KYC = {
  target: {
    ...IN_RECORD,
    proposer: (record) => record.proposerDetails,
    insured: (record) => record.insuredDetails.filter(isSelf),
  },
  // What isn't saved is refused, also without a word.
  readSaved: ({ data, result }: { result?: ResultReply; data?: object }) =>
    isYes(result?.Success) && data
      ? accepted(undefined)
      : refusalOf({ statusCode: 'E', ...result }),
} satisfies Partial<ProductKyc<DetailsRecord>>;
