import { assignTo } from '../../common/assign-to';
import { enterCkycNumber } from '../../common/kyc/kyc-parts';
import { namesToSend } from '../../common/people/identity';
import { leadIn } from '../../common/record/nominees';
import { ProductNominees } from '../../common/record/product-nominees';
import { Party } from '../../common/record/product-people';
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
  enterSpouse,
  genderToSend,
  Nominee,
  nomineeOf,
  nomineeToSend,
  otherGender,
  PersonEntries,
  personOf,
  Spouse,
  spouseOf,
} from './proposer-accident.rules';

export interface ProposedHome extends Pick<
  HomePolicyRecord,
  'bankinfo' | 'homeProduct' | 'proposer'
> {
  cKYCNumber?: string;
  /** By which number a partner bank knows its customer: other channels tell it. */
  ruvivoDetails?: { ruvivoCustomerId?: string };
}

export interface HomeProposerEntries {
  proposer: PersonEntries & Record<'mobileNumber' | 'emailId' | 'cKYCNumber', string>;
  /** Where the proposer lives. */
  home: HomeAddress & { sameAddress: boolean };
  spouse: Spouse;
  nominee: Nominee;
}

export function homeProposerEntries(record: ProposedHome): HomeProposerEntries {
  const { homeProduct, proposer } = record;
  const home = proposerAddress(proposer);
  const sameAddress = !home.address1 || isSameAddress(home, insuredHome(record));
  return {
    proposer: {
      ...personOf({ ...proposer, dateOfBirth: proposer.dateofBirth }),
      mobileNumber: proposer.mobileNumber ?? '',
      emailId: proposer.email ?? '',
      cKYCNumber: proposer.cKycNumber ?? record.cKYCNumber ?? '',
    },
    // What is typed then is another address as a whole.
    home: { ...(sameAddress ? addressEntries({}) : home), sameAddress },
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
  const { cKYCNumber, emailId, mobileNumber, ...person } = entries.proposer;
  const { sameAddress, ...typed } = entries.home;
  const nominee = nomineeToSend(entries.nominee);
  const known = { cKYCNumber: proposer.cKycNumber ?? record.cKYCNumber };
  enterCkycNumber(known, cKYCNumber);
  if (proposer.kycDone) proposer.cKycNumber = known.cKYCNumber;
  else record.cKYCNumber = known.cKYCNumber;
  if (sameAddress) moveToInsuredHome(record);
  else moveProposer(proposer, typed);
  assignTo(proposer, {
    ...namesToSend(person),
    dateofBirth: person.dateOfBirth,
    gender: genderToSend(person.gender),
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

  enterSpouse(homeProduct, entries.spouse);
}

/** Whoever buys, and a spouse who has accident cover: each may be the nominee of the other. */
export function homePeople(record: ProposedHome): Party[] {
  const { proposer, spouse } = homeProposerEntries(record);
  const buyer = { ...proposer, relationshipWithProposer: 'Self' };
  if (!coveredSpouse(record.homeProduct)) return [buyer];
  const gender = proposer.gender && otherGender(proposer.gender);
  return [buyer, { ...spouse, gender, relationshipWithProposer: 'Spouse' }];
}

export const HOME_NOMINEES: ProductNominees<ProposedHome> = {
  isForEach: true,
  lead: (record, follow) => {
    leadIn(record.proposer, follow, {
      firstName: 'nomineFirstName',
      lastName: 'nomineLastName',
      dateOfBirth: 'nomineeDOB',
      relation: 'nomineeRelationShipWithProposer',
    });
    const { spouse } = homeProposerEntries(record);
    if (!spouse.nominee.firstName) return;
    const nominee = { ...spouse.nominee, ...follow(spouse.nominee, 1) };
    enterSpouse(record.homeProduct, { ...spouse, nominee });
  },
};

/** What follows elsewhere from a change of the insured home, or of the proposer. */
export function deriveHome(record: ProposedHome, before: ProposedHome): void {
  const [home, homeBefore] = [record, before].map(insuredHome);
  const livedThere =
    !!before.proposer.addressLine1 && isSameAddress(proposerAddress(before.proposer), homeBefore);
  if (livedThere && !isSameAddress(home, homeBefore)) moveToInsuredHome(record);
}

function insuredHome({ homeProduct }: ProposedHome): HomeAddress {
  return addressEntries(homeProduct.propertyDetails);
}

function moveToInsuredHome(record: ProposedHome): void {
  const { proposer } = record;
  moveProposer(proposer, insuredHome(record));
  // The back end may know the district of a PIN code.
  proposer.district = record.homeProduct.propertyDetails.district ?? proposer.district;
}
