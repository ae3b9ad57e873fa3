import { accepted, readResultRefusal, ResultReply } from '../backend/outcome';
import { isYes } from '../backend/reply-values';
import { YesNo } from '../common.model';
import { KycDetails, ProductKyc, RegisteredAddress } from '../product/product-kyc';
import { isProposer } from '../record-people/people';

/** What products of several lines have in common in how they take over the result of a KYC check. */

export interface KycRecord {
  eKYCVerified?: string;
  cKYCNumber?: string;
}

interface InsuredPerson {
  relationshipWithProposer?: string;
}

export interface DetailsRecord extends KycRecord {
  proposerDetails: object;
  insuredDetails: InsuredPerson[];
}

/** No page asks for these, or shows them. The address for letters stays as it was entered. */
const registerOnlyFields = (details: KycDetails) => ({
  permanentAddress1: details.address1,
  permanentAddress2: details.address2,
  permanentAddress3: details.address3,
  permanentAddress4: details.address4,
  permanentCity: details.city,
  permanentState: details.state,
  middleName: details.middleName,
});

/** What the register has told of somebody goes with them. '' erases it in the saved quote, too. */
function clearRegisterFields(proposer: Record<string, unknown>): void {
  for (const name of Object.keys(registerOnlyFields({}))) if (proposer[name]) proposer[name] = '';
}

/** As long as nobody knows the number in the register, none is sent: '' would erase it. */
export function applyCkycNumber(record: Pick<KycRecord, 'cKYCNumber'>, ckycNumber = ''): void {
  if (ckycNumber || record.cKYCNumber) record.cKYCNumber = ckycNumber;
}

/** For records that hold the result at their top. */
export const RECORD_TARGET = {
  isVerified: (record: KycRecord) => record.eKYCVerified === 'Yes',
  /** Only another name, birth date or PAN takes a "Yes" back. */
  setVerified(
    this: { proposer(record: object): object },
    record: KycRecord,
    verified: YesNo,
  ): void {
    const isWithdrawn = record.eKYCVerified === 'Yes' && verified === 'No';
    if (isWithdrawn) clearRegisterFields(this.proposer(record) as Record<string, unknown>);
    record.eKYCVerified = verified;
  },
  ckycNo: (record: KycRecord) => record.cKYCNumber,
  dropCkycNo: (record: KycRecord) => void (record.cKYCNumber = ''),
  toRecordFields: ({ ckycNo }: KycDetails) => ({ cKYCNumber: ckycNo }),
  toProposerFields: (details: KycDetails) => ({
    ...registerOnlyFields(details),
    panNumber: details.panNumber || undefined,
  }),
};

/** Some back ends want the register's city so. */
export function withUppercaseCity(home: RegisteredAddress): RegisteredAddress {
  return { ...home, city: home.city.toUpperCase() };
}

/** For records with `proposerDetails` and `insuredDetails`, whose back ends answer with `result`. */
export const DETAILS_RECORD_KYC = {
  target: {
    ...RECORD_TARGET,
    proposer: (record) => record.proposerDetails,
    insuredProposers: (record) => record.insuredDetails.filter(isProposer),
  },
  // What isn't saved is refused, also without a word.
  readSaveReply: ({ data, result }: { result?: ResultReply; data?: object }) =>
    isYes(result?.Success) && data
      ? accepted(undefined)
      : readResultRefusal({ statusCode: 'E', ...result }),
} satisfies Partial<ProductKyc<DetailsRecord>>;
