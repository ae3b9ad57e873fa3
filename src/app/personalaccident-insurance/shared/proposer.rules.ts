import { maskTail } from '../../common/fields/masks';
import { isSelf } from '../../common/kyc/kyc-parts';
import { aadhaarToSend, identityOf, namesToSend } from '../../common/people/identity';
import { renameNominees } from '../../common/people/nominees';
import { AccidentRecord } from './accident.model';
import { ACCIDENT_RECORD } from './accident.product';

const KNOWN = [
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
type Known = Record<(typeof KNOWN)[number], string>;

/** Not every product asks for all that may be known. */
export type ProposerEntries = Partial<Known> &
  Record<
    'firstName' | 'lastName' | 'dateOfBirth' | 'aadharNumber' | 'cKYCNumber' | 'gstNumber',
    string
  >;

export function proposerEntries({ cKYCNumber, proposerDetails }: AccidentRecord): ProposerEntries {
  const { firstName, lastName, dateOfBirth } = identityOf(proposerDetails);
  const known = KNOWN.map((name) => [name, proposerDetails[name] ?? '']);
  return {
    ...{ firstName, lastName, dateOfBirth },
    ...(Object.fromEntries(known) as Known),
    aadharNumber: maskTail(proposerDetails.aadharNumber),
    cKYCNumber: cKYCNumber ?? '',
  };
}

/** The proposer is the insured "Self", and is called the same there. */
export function enterProposer(
  record: AccidentRecord,
  { aadharNumber, cKYCNumber, ...entries }: ProposerEntries,
): void {
  const { insuredDetails, proposerDetails } = record;
  const names = namesToSend({ ...entries, gender: '' });
  renameNominees(ACCIDENT_RECORD.nominees(record), [proposerDetails], [names]);
  Object.assign(proposerDetails, entries, names, {
    aadharNumber: aadhaarToSend(aadharNumber, proposerDetails.aadharNumber),
    gstNumber: entries.gstNumber.toUpperCase(),
  });
  for (const self of insuredDetails.filter(isSelf)) Object.assign(self, names);
  record.cKYCNumber = cKYCNumber;
}
