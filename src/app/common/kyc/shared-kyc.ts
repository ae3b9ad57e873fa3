import { acceptedOutcome, readRefusalOrFieldErrors, ResultReply } from '../backend/outcome';
import { isYes } from '../backend/reply-values';
import { YesNo } from '../common.model';
import { KycDetails, ProductKyc, RegisteredAddress } from '../product/product-kyc';
import { isProposer } from '../record-people/people';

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

/**
 * Returns the proposer's fields that only the KYC register fills in. The address that the user enters is stored in
 * other fields.
 */
const toRegisterOnlyFields = (details: KycDetails) => ({
  permanentAddress1: details.address1,
  permanentAddress2: details.address2,
  permanentAddress3: details.address3,
  permanentAddress4: details.address4,
  permanentCity: details.city,
  permanentState: details.state,
  middleName: details.middleName,
});

/**
 * Clears the proposer's fields that came from the KYC register, because they are about a former proposer. Sets them to
 * '' instead of deleting them, so that they are cleared in the saved quote, too.
 */
function clearKycRegisterFields(proposer: Record<string, unknown>): void {
  for (const name of Object.keys(toRegisterOnlyFields({}))) if (proposer[name]) proposer[name] = '';
}

/**
 * Writes the CKYC number. A record without one gets no empty field, which would erase the number in the saved quote.
 */
export function applyCkycNumber(record: Pick<KycRecord, 'cKYCNumber'>, ckycNumber = ''): void {
  if (ckycNumber || record.cKYCNumber) record.cKYCNumber = ckycNumber;
}

/** KYC settings for records with the top-level fields `eKYCVerified` and `cKYCNumber`. */
export const KYC_RECORD_TARGET = {
  isVerified: (record: KycRecord) => record.eKYCVerified === 'Yes',
  /**
   * Writes whether the proposer has passed the KYC check. If a "Yes" becomes "No", clears the details from the KYC
   * register, because they belong to a former proposer.
   */
  applyVerification(
    this: { proposer(record: object): object },
    record: KycRecord,
    verified: YesNo,
  ): void {
    const isNoLongerVerified = record.eKYCVerified === 'Yes' && verified === 'No';
    if (isNoLongerVerified)
      clearKycRegisterFields(this.proposer(record) as Record<string, unknown>);
    record.eKYCVerified = verified;
  },
  ckycNo: (record: KycRecord) => record.cKYCNumber,
  dropCkycNo: (record: KycRecord) => void (record.cKYCNumber = ''),
  toRecordFields: ({ ckycNo }: KycDetails) => ({ cKYCNumber: ckycNo }),
  toProposerFields: (details: KycDetails) => ({
    ...toRegisterOnlyFields(details),
    panNumber: details.panNumber || undefined,
  }),
};

/** Returns the address with the city in capitals, which some back ends need. */
export function withUppercaseCity(home: RegisteredAddress): RegisteredAddress {
  return { ...home, city: home.city.toUpperCase() };
}

/** KYC settings for records with `proposerDetails` and `insuredDetails`, whose back ends reply with a `result`. */
export const DETAILS_RECORD_KYC = {
  target: {
    ...KYC_RECORD_TARGET,
    proposer: (record) => record.proposerDetails,
    insuredProposers: (record) => record.insuredDetails.filter(isProposer),
  },
  // Without `Success`, the back end has refused to save the record, even if the reply has no message
  readSaveReply: ({ data, result }: { result?: ResultReply; data?: object }) =>
    isYes(result?.Success) && data
      ? acceptedOutcome(undefined)
      : readRefusalOrFieldErrors({ statusCode: 'E', ...result }),
} satisfies Partial<ProductKyc<DetailsRecord>>;
