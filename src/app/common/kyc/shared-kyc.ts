import { acceptedOutcome, readResultRefusal, ResultReply } from '../backend/outcome';
import { isYes } from '../backend/reply-values';
import { YesNo } from '../common.model';
import { KycDetails, ProductKyc, RegisteredAddress } from '../product/product-kyc';
import { isProposer } from '../record-people/people';

/** KYC settings that several products share. */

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

/** Fields that only the KYC register fills in, and no page shows. The entered postal address stays as it is. */
const registerOnlyFields = (details: KycDetails) => ({
  permanentAddress1: details.address1,
  permanentAddress2: details.address2,
  permanentAddress3: details.address3,
  permanentAddress4: details.address4,
  permanentCity: details.city,
  permanentState: details.state,
  middleName: details.middleName,
});

/**
 * Clears the KYC register's details of a former proposer. Sets them to '', so that they are cleared in the saved quote,
 * too.
 */
function clearRegisterFields(proposer: Record<string, unknown>): void {
  for (const name of Object.keys(registerOnlyFields({}))) if (proposer[name]) proposer[name] = '';
}

/**
 * Writes the KYC number into the record. Leaves the field out while the number is unknown, because '' would erase a
 * saved one.
 */
export function applyCkycNumber(record: Pick<KycRecord, 'cKYCNumber'>, ckycNumber = ''): void {
  if (ckycNumber || record.cKYCNumber) record.cKYCNumber = ckycNumber;
}

/** For records with the result of the KYC check in top-level fields. */
export const RECORD_TARGET = {
  isVerified: (record: KycRecord) => record.eKYCVerified === 'Yes',
  /**
   * Writes whether the KYC check has passed. A "Yes" becomes "No" only after another name, birth date or PAN, so the
   * register's details are then about a former proposer, and are cleared.
   */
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

/** Some back ends need the city from the KYC register in capitals. */
export function withUppercaseCity(home: RegisteredAddress): RegisteredAddress {
  return { ...home, city: home.city.toUpperCase() };
}

/** For records with `proposerDetails` and `insuredDetails`, whose back ends reply with a `result`. */
export const DETAILS_RECORD_KYC = {
  target: {
    ...RECORD_TARGET,
    proposer: (record) => record.proposerDetails,
    insuredProposers: (record) => record.insuredDetails.filter(isProposer),
  },
  // A reply without success is a refusal, even without a message.
  readSaveReply: ({ data, result }: { result?: ResultReply; data?: object }) =>
    isYes(result?.Success) && data
      ? acceptedOutcome(undefined)
      : readResultRefusal({ statusCode: 'E', ...result }),
} satisfies Partial<ProductKyc<DetailsRecord>>;
