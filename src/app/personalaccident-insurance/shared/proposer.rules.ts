/*
 * Carries the proposer's data between the accident record and the flat entries of the form.
 * Reading turns missing values into empty strings and masks the ID number; applying writes the
 * entries back into the same record object, with the names, the ID number and the KYC number going
 * through shared helpers.
 */
import { assignKnownFields } from '../../common/assign-to';
import { maskNumber } from '../../common/fields/masks';
import { applyCkycNumber } from '../../common/kyc/shared-kyc';
import { getAadhaarToSend, getNamesToSend, normalizeIdentity } from '../../common/people/identity';
import { AccidentRecord } from './accident.model';

const COPIED_FIELDS = [
  'mobileNumber',
  'emailId',
  'address1',
  'address2',
  'address3',
  'address4',
  'city',
  'state',
  'pinCode',
  'gstNumber',
] as const;
type CopiedFields = Record<(typeof COPIED_FIELDS)[number], string>;

/** Entries of the proposer's form. Fields that only some products ask for are optional. */
export type ProposerEntries = Partial<CopiedFields> &
  Record<
    'firstName' | 'lastName' | 'dateOfBirth' | 'aadharNumber' | 'cKYCNumber' | 'gstNumber',
    string
  >;

export function readProposerEntries({
  cKYCNumber,
  proposerDetails,
}: AccidentRecord): ProposerEntries {
  const { firstName, lastName, dateOfBirth } = normalizeIdentity(proposerDetails);
  const copiedEntries = COPIED_FIELDS.map((name) => [name, proposerDetails[name] ?? '']);
  return {
    ...{ firstName, lastName, dateOfBirth },
    ...(Object.fromEntries(copiedEntries) as CopiedFields),
    aadharNumber: maskNumber(proposerDetails.aadharNumber),
    cKYCNumber: cKYCNumber ?? '',
  };
}

export function applyProposerEntries(
  record: AccidentRecord,
  { aadharNumber, cKYCNumber, ...entries }: ProposerEntries,
): void {
  const { proposerDetails } = record;
  // The form starts out with a masked ID number, so the number in the record is passed along with
  // the entry. Both are read before anything is assigned, so the record still holds the earlier
  // number here.
  assignKnownFields(proposerDetails, entries, getNamesToSend(entries), {
    aadharNumber: getAadhaarToSend(aadharNumber, proposerDetails.aadharNumber),
    gstNumber: entries.gstNumber.toUpperCase(),
  });
  applyCkycNumber(record, cKYCNumber);
}
