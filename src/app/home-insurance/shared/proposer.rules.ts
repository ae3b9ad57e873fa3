/*
 * Translates between the proposer's part of a home policy record and the entries of a form, in
 * both directions. getHomeProposerEntries turns the record into entries, and
 * applyHomeProposerEntries writes entries back into the same record object. The spouse is stored
 * in the home product instead of the proposer, so both directions pass that part through the
 * accident cover helpers. The list of persons and the nominee updates start from the same reading
 * function, while the address sync compares the record with its previous state.
 */
import { assignKnownFields } from '../../common/assign-to';
import { applyCkycNumber } from '../../common/kyc/shared-kyc';
import { getNamesToSend } from '../../common/people/identity';
import { ProductNominees } from '../../common/product/product-nominees';
import { PolicyPerson } from '../../common/product/product-people';
import { updateNomineeFields } from '../../common/record-people/nominees';
import {
  getProposerAddressEntries,
  HomeAddress,
  isSameAddress,
  setProposerAddress,
  toHomeAddressEntries,
} from './home-address';
import { HomePolicyRecord, HomeProposer } from './home.model';
import {
  applySpouseEntries,
  deriveSpouseGender,
  findCoveredSpouse,
  getGenderToSend,
  getNomineeToSend,
  NomineeEntries,
  normalizeNomineeEntries,
  normalizePersonEntries,
  PersonEntries,
  SpouseEntries,
  toSpouseEntries,
} from './proposer-accident.rules';

export interface HomeProposerRecord extends Pick<
  HomePolicyRecord,
  'bankinfo' | 'homeProduct' | 'proposer'
> {
  /**
   * Fallback for proposer.cKycNumber, which takes precedence when the entries are read. Note the
   * different capitals in the two names.
   */
  cKYCNumber?: string;
  /** The proposer's customer number at the partner bank Ruvivo. Quotes that were made in this app don't have it. */
  ruvivoDetails?: { ruvivoCustomerId?: string };
}

export interface HomeProposerEntries {
  proposer: PersonEntries & Record<'mobileNumber' | 'emailId' | 'cKYCNumber', string>;
  /** The proposer's address. */
  home: HomeAddress & { sameAddress: boolean };
  spouse: SpouseEntries;
  nominee: NomineeEntries;
}

export function getHomeProposerEntries(record: HomeProposerRecord): HomeProposerEntries {
  const { homeProduct, proposer } = record;
  const address = getProposerAddressEntries(proposer);
  // A proposer without a first address line counts as living in the insured home, so a new quote
  // starts with sameAddress set.
  const sameAddress = !address.address1 || isSameAddress(address, getInsuredHomeAddress(record));
  return {
    proposer: {
      ...normalizePersonEntries({ ...proposer, dateOfBirth: proposer.dateofBirth }),
      mobileNumber: proposer.mobileNumber ?? '',
      emailId: proposer.email ?? '',
      cKYCNumber: proposer.cKycNumber ?? record.cKYCNumber ?? '',
    },
    // If the proposer lives in the insured home, the address fields start empty. A user who clears `sameAddress` then
    // has to enter the whole address.
    home: { ...(sameAddress ? toHomeAddressEntries({}) : address), sameAddress },
    spouse: toSpouseEntries(findCoveredSpouse(homeProduct)),
    nominee: normalizeNomineeEntries({
      firstName: proposer.nomineFirstName,
      lastName: proposer.nomineLastName,
      dateOfBirth: proposer.nomineeDOB,
      gender: proposer.nomineeGender,
      occupation: proposer.nomineeOccupation,
      relation: proposer.nomineeRelationShipWithProposer,
    }),
  };
}

export function applyHomeProposerEntries(
  record: HomeProposerRecord,
  entries: HomeProposerEntries,
): void {
  const { homeProduct, proposer } = record;
  const { cKYCNumber, emailId, mobileNumber, ...person } = entries.proposer;
  const { sameAddress, ...address } = entries.home;
  const nominee = getNomineeToSend(entries.nominee);
  // The number can be in two places under two names. This temporary object gives applyCkycNumber
  // the one field name it works on, and the result is read back from it below.
  const ckycRecord = { cKYCNumber: proposer.cKycNumber ?? record.cKYCNumber };
  applyCkycNumber(ckycRecord, cKYCNumber);
  if (proposer.kycDone) proposer.cKycNumber = ckycRecord.cKYCNumber;
  else record.cKYCNumber = ckycRecord.cKYCNumber;
  if (sameAddress) copyHomeAddressToProposer(record);
  else setProposerAddress(proposer, address);
  assignKnownFields(proposer, {
    ...getNamesToSend(person),
    dateofBirth: person.dateOfBirth,
    gender: getGenderToSend(person.gender),
    occupation: person.occupation,
    mobileNumber,
    email: emailId,
    nomineFirstName: nominee.firstName,
    nomineLastName: nominee.lastName,
    nomineeDOB: nominee.dateOfBirth,
    nomineeGender: nominee.gender,
    nomineeOccupation: nominee.occupation,
    nomineeRelationShipWithProposer: nominee.relation,
  } satisfies Partial<HomeProposer>);

  applySpouseEntries(homeProduct, entries.spouse);
}

/**
 * Returns the proposer first and then the spouse, if one is covered. The persons are new objects,
 * so changing their top-level fields doesn't change the record.
 */
export function getProposerAndCoveredSpouse(record: HomeProposerRecord): PolicyPerson[] {
  const { proposer, spouse } = getHomeProposerEntries(record);
  const proposerPerson = { ...proposer, relationshipWithProposer: 'Self' };
  // This has to ask the record, because the spouse entries are an object even if no spouse is
  // covered.
  if (!findCoveredSpouse(record.homeProduct)) return [proposerPerson];
  // The spouse's gender follows from the proposer's. It stays empty until the proposer's gender is
  // known.
  const gender = proposer.gender && deriveSpouseGender(proposer.gender);
  return [proposerPerson, { ...spouse, gender, relationshipWithProposer: 'Spouse' }];
}

export const HOME_NOMINEES: ProductNominees<HomeProposerRecord> = {
  hasOnePerInsured: true,
  updateEach: (record, update) => {
    updateNomineeFields(record.proposer, update, {
      firstName: 'nomineFirstName',
      lastName: 'nomineLastName',
      dateOfBirth: 'nomineeDOB',
      relation: 'nomineeRelationShipWithProposer',
    });
    const { spouse } = getHomeProposerEntries(record);
    // Covers two cases: there is no spouse, or the spouse has no nominee yet. In both, update
    // isn't called for the spouse.
    if (!spouse.nominee.firstName) return;
    // Fields that the update doesn't return keep their old values. The 1 is the spouse's position
    // after the proposer.
    const nominee = { ...spouse.nominee, ...update(spouse.nominee, 1) };
    applySpouseEntries(record.homeProduct, { ...spouse, nominee });
  },
};

/** Copies the insured home's new address to the proposer, if the proposer lived at its old address. */
export function syncProposerAddressWithHome(
  record: HomeProposerRecord,
  previousRecord: HomeProposerRecord,
): void {
  const [insuredHomeAddress, previousHomeAddress] = [record, previousRecord].map(
    getInsuredHomeAddress,
  );
  // An empty address doesn't count as the same home here, unlike in getHomeProposerEntries. A
  // proposer who had no address yet therefore gets none from this sync.
  const livedInInsuredHome =
    !!previousRecord.proposer.addressLine1 &&
    isSameAddress(getProposerAddressEntries(previousRecord.proposer), previousHomeAddress);
  // Example: proposer and home were both at 12 Lake Road, and the home is now 14 Lake Road, so the
  // proposer moves along. If the home's address is unchanged, the proposer's address fields are
  // left alone.
  if (livedInInsuredHome && !isSameAddress(insuredHomeAddress, previousHomeAddress))
    copyHomeAddressToProposer(record);
}

function getInsuredHomeAddress({ homeProduct }: HomeProposerRecord): HomeAddress {
  return toHomeAddressEntries(homeProduct.propertyDetails);
}

/**
 * The order matters: setProposerAddress overwrites the district, so the known district has to be
 * written after it.
 */
function copyHomeAddressToProposer(record: HomeProposerRecord): void {
  const { proposer } = record;
  setProposerAddress(proposer, getInsuredHomeAddress(record));
  // `setProposerAddress` uses the city as the district. Replaces it with the district of the PIN code, if known.
  proposer.district = record.homeProduct.propertyDetails.district ?? proposer.district;
}
