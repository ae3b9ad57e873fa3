import { maskTail } from '../../common/fields/masks';
import { aadhaarToSend, namesToSend } from '../../common/people/identity';
import { nomineeIn, renameNominees } from '../../common/people/nominees';
import {
  addressEntries,
  HomeAddress,
  isSameAddress,
  moveProposer,
  proposerAddress,
} from './home-address';
import { HomePolicyRecord, HomeProposer } from './home.model';
import {
  coveredSpouse,
  enterCovered,
  genderToSend,
  Nominee,
  nomineeOf,
  nomineeToSend,
  Person,
  personOf,
  Spouse,
  spouseOf,
} from './proposer-accident.rules';

export interface ProposedHome extends Pick<
  HomePolicyRecord,
  'homeProduct' | 'proposer' | 'process'
> {
  cKYCNumber?: string;
}

export interface HomeProposerEntries {
  proposer: Person & Record<'mobileNumber' | 'emailId' | 'aadharNumber' | 'cKYCNumber', string>;
  /** Where the proposer lives. */
  home: HomeAddress & { sameAddress: boolean };
  spouse: Spouse;
  nominee: Nominee;
}

export function homeProposerEntries(record: ProposedHome): HomeProposerEntries {
  const { homeProduct, proposer } = record;
  const home = proposerAddress(proposer);
  const property = addressEntries(homeProduct.propertyDetails);
  return {
    proposer: {
      ...personOf({ ...proposer, dateOfBirth: proposer.dateofBirth }),
      mobileNumber: String(proposer.mobileNumber ?? ''),
      emailId: proposer.email ?? '',
      aadharNumber: maskTail(proposer.aadharNumber),
      cKYCNumber: proposer.cKycNumber ?? record.cKYCNumber ?? '',
    },
    home: {
      ...home,
      sameAddress: !home.address1 || isSameAddress(home, property),
    },
    spouse: spouseOf(coveredSpouse(homeProduct)),
    nominee: nomineeOf({
      firstName: proposer.nomineFirstName,
      lastName: proposer.nomineLastName,
      dateOfBirth: proposer.nomineeDOB,
      gender: proposer.nomineeGender,
      occupation: proposer.nomineeOccupation,
      relation: proposer.nomineeRelationShipWithProposer,
    }),
  };
}

export function enterHomeProposer(record: ProposedHome, entries: HomeProposerEntries): void {
  const { homeProduct, proposer } = record;
  const { aadharNumber, cKYCNumber, emailId, mobileNumber, ...person } = entries.proposer;
  const { sameAddress, ...typed } = entries.home;
  const before = homeProposerEntries(record);
  renameNominees(
    [entries.nominee, entries.spouse.nominee].map((one) =>
      nomineeIn(one, 'firstName', 'lastName', 'dateOfBirth'),
    ),
    [before.proposer, before.spouse],
    [entries.proposer, entries.spouse],
  );
  const nominee = nomineeToSend(entries.nominee);
  record.process = 'ProposerCommunicationDetails';
  if (proposer.cKycNumber === undefined) record.cKYCNumber = cKYCNumber;
  else proposer.cKycNumber = cKYCNumber;
  moveProposer(proposer, sameAddress ? addressEntries(homeProduct.propertyDetails) : typed);
  if (sameAddress) proposer.district = homeProduct.propertyDetails.district ?? proposer.district;
  Object.assign(proposer, {
    ...namesToSend(person),
    dateofBirth: person.dateOfBirth,
    gender: genderToSend(person.gender),
    occupation: person.occupation,
    mobileNumber,
    email: emailId,
    aadharNumber: aadhaarToSend(aadharNumber, proposer.aadharNumber),
    nomineFirstName: nominee.firstName,
    nomineLastName: nominee.lastName,
    nomineeDOB: nominee.dateOfBirth,
    nomineeGender: nominee.gender,
    nomineeOccupation: nominee.occupation,
    nomineeRelationShipWithProposer: nominee.relation,
  } satisfies Partial<HomeProposer>);

  const { homeContent, homeShield } = homeProduct;
  if (homeContent && homeShield) homeContent.proposerOwnerSame = homeShield.proposerOwnerSame;
  enterCovered(homeProduct, person, entries.nominee, entries.spouse);
}

/** Accident cover may be added for a proposer who is saved already: then nothing is left to ask. */
export function nameProposer(record: ProposedHome): void {
  if (!record.proposer.addressLine1) return;
  const { nominee, proposer } = homeProposerEntries(record);
  enterCovered(record.homeProduct, proposer, nominee);
}
