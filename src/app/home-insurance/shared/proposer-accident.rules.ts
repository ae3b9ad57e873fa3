import { assignKnownFields } from '../../common/assign-to';
import { getNamesToSend, Identity, normalizeIdentity } from '../../common/people/identity';
import { formatRelation } from '../../common/people/relations';
import {
  HomePolicyRecord,
  HomeProduct,
  ListPACoverEmployee,
  ListPAInsuredDetail,
} from './home.model';

export type PersonEntries = Identity & { occupation: string };
/** Form entries for a nominee. `relation` is missing if the back end has no field for it. */
export type NomineeEntries = PersonEntries & { relation?: string };
/** Form entries for the spouse and the spouse's nominee. The spouse's gender is derived from the proposer's. */
export type SpouseEntries = Omit<PersonEntries, 'gender'> & { nominee: NomineeEntries };

type CoveredPerson = Omit<ListPAInsuredDetail, 'relationshipWithProposer' | 'sumInsured'>;

const SPOUSE_GENDERS: Partial<Record<string, string>> = { Male: 'Female', Female: 'Male' };

export function normalizePersonEntries({
  occupation = '',
  ...person
}: Partial<PersonEntries>): PersonEntries {
  const identity = normalizeIdentity(person);
  const gender = identity.gender === 'Others' ? 'Other' : identity.gender;
  return { ...identity, gender, occupation };
}

export function normalizeNomineeEntries({
  relation = '',
  ...person
}: Partial<NomineeEntries>): Required<NomineeEntries> {
  return { ...normalizePersonEntries(person), relation: formatRelation(relation) };
}

export function getNomineeToSend({
  gender,
  relation = '',
  ...nominee
}: NomineeEntries): Required<NomineeEntries> {
  return { ...nominee, gender: getGenderToSend(gender), relation: relation.toUpperCase() };
}

export function deriveSpouseGender(proposerGender: string): string {
  return SPOUSE_GENDERS[proposerGender] ?? 'Other';
}

export function getGenderToSend(gender: string): string {
  return gender === 'Other' ? 'Others' : gender;
}

/** Returns the spouse's details, or undefined if the spouse has no accident cover. */
export function findCoveredSpouse({
  homeContent,
  homeShield,
}: HomeProduct): CoveredPerson | undefined {
  const spouseInContentsSection = homeContent?.listPACoverEmployees?.find(isSpouse);
  if (!spouseInContentsSection) return homeShield?.listPAInsuredDetails?.find(isSpouse);
  const { name, dateofBirth, insuredRelationship, ...sharedFields } = spouseInContentsSection;
  return {
    ...sharedFields,
    firstName: name,
    dateOfBirth: dateofBirth,
    relationshipWithIsnured: insuredRelationship,
  };
}

/**
 * Whether a spouse with accident cover lacks required details. The user may have added the cover to a saved proposal,
 * or moved it to the building section, which also needs the nominee's relation.
 */
export function isCoveredSpouseIncomplete({
  homeProduct,
}: Pick<HomePolicyRecord, 'homeProduct'>): boolean {
  const spouse = findCoveredSpouse(homeProduct);
  if (!spouse) return false;
  const lacksSpouseOrNomineeName = !spouse.firstName || spouse.nomineeName?.trim() === '';
  const [spouseInBuildingSection] = findSpouseInSections(homeProduct);
  return (
    lacksSpouseOrNomineeName ||
    (isSpouse(spouseInBuildingSection) && !spouseInBuildingSection.relationshipWithIsnured)
  );
}

export function toSpouseEntries(coveredPerson: CoveredPerson = {}): SpouseEntries {
  const [firstName, ...lastNames] = (coveredPerson.nomineeName ?? '').split(' ');
  return {
    ...normalizePersonEntries(coveredPerson),
    nominee: normalizeNomineeEntries({
      firstName,
      lastName: lastNames.join(' '),
      dateOfBirth: coveredPerson.nomineeDob,
      gender: coveredPerson.nomineeGender,
      occupation: coveredPerson.nomineeOccupation,
      relation: coveredPerson.relationshipWithIsnured,
    }),
  };
}

export function applySpouseEntries(homeProduct: HomeProduct, spouse: SpouseEntries): void {
  updateSpouseInSections(homeProduct, toCoveredPerson(spouse, spouse.nominee));
}

export function updateSpouseInSections(homeProduct: HomeProduct, spouse: CoveredPerson): void {
  const [spouseInBuildingSection, spouseInContentsSection] = findSpouseInSections(homeProduct);
  assignKnownFields(spouseInBuildingSection, spouse);
  assignKnownFields(spouseInContentsSection, toContentsSectionPerson(spouse));
}

/**
 * Returns the spouse's details from the building and from the contents section. If the spouse isn't insured in a
 * section, its object is empty.
 */
export function findSpouseInSections({
  homeContent,
  homeShield,
}: HomeProduct): [Partial<ListPAInsuredDetail>, Partial<ListPACoverEmployee>] {
  return [
    homeShield?.listPAInsuredDetails?.find(isSpouse) ?? {},
    homeContent?.listPACoverEmployees?.find(isSpouse) ?? {},
  ];
}

/** Converts a person's details from the field names of the building section to those of the contents section. */
export function toContentsSectionPerson(person: CoveredPerson): Partial<ListPACoverEmployee> {
  const { firstName, dateOfBirth, relationshipWithIsnured, ...sharedFields } = person;
  return {
    ...sharedFields,
    name: firstName,
    dateofBirth: dateOfBirth,
    insuredRelationship: relationshipWithIsnured,
  };
}

export function toCoveredPerson(
  person: Omit<PersonEntries, 'gender'>,
  nominee: NomineeEntries,
): CoveredPerson {
  const { relation: nomineeRelation, ...nomineeFields } = getNomineeToSend(nominee);
  return {
    ...getNamesToSend(normalizeIdentity(person)),
    dateOfBirth: person.dateOfBirth,
    occupation: person.occupation,
    nomineeName: `${nomineeFields.firstName} ${nomineeFields.lastName}`,
    nomineeDob: nomineeFields.dateOfBirth,
    nomineeGender: nomineeFields.gender,
    nomineeOccupation: nomineeFields.occupation,
    relationshipWithIsnured: nomineeRelation,
  };
}

export function isSpouse({
  relationshipWithProposer,
}: Pick<ListPACoverEmployee, 'relationshipWithProposer'>) {
  return relationshipWithProposer === 'SPOUSE';
}
