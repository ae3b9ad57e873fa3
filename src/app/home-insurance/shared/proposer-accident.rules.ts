import { assignTo } from '../../common/assign-to';
import { getNamesToSend, Identity, toIdentity } from '../../common/people/identity';
import { relationText } from '../../common/people/relations';
import {
  HomePolicyRecord,
  HomeProduct,
  ListPACoverEmployee,
  ListPAInsuredDetail,
} from './home.model';

export type PersonEntries = Identity & { occupation: string };
/** The spouse's nominee may have no relation, because not every back end stores it. */
export type NomineeEntries = PersonEntries & { relation?: string };
/** The spouse's gender is derived from the proposer's. */
export type SpouseEntries = Omit<PersonEntries, 'gender'> & { nominee: NomineeEntries };

type CoveredPerson = Omit<ListPAInsuredDetail, 'relationshipWithProposer' | 'sumInsured'>;

const SPOUSE_GENDERS: Partial<Record<string, string>> = { Male: 'Female', Female: 'Male' };

export function toPersonEntries({
  occupation = '',
  ...person
}: Partial<PersonEntries>): PersonEntries {
  const identity = toIdentity(person);
  const gender = identity.gender === 'Others' ? 'Other' : identity.gender;
  return { ...identity, gender, occupation };
}

export function toNomineeEntries({
  relation = '',
  ...person
}: Partial<NomineeEntries>): Required<NomineeEntries> {
  return { ...toPersonEntries(person), relation: relationText(relation) };
}

export function nomineeToSend({
  gender,
  relation = '',
  ...nominee
}: NomineeEntries): Required<NomineeEntries> {
  return { ...nominee, gender: genderToSend(gender), relation: relation.toUpperCase() };
}

/** `gender`: the proposer's. */
export function genderOfSpouse(gender: string): string {
  return SPOUSE_GENDERS[gender] ?? 'Other';
}

export function genderToSend(gender: string): string {
  return gender === 'Other' ? 'Others' : gender;
}

/** Returns undefined unless the spouse has accident cover. */
export function findCoveredSpouse({
  homeContent,
  homeShield,
}: HomeProduct): CoveredPerson | undefined {
  const contentsPerson = homeContent?.listPACoverEmployees?.find(isSpouse);
  if (!contentsPerson) return homeShield?.listPAInsuredDetails?.find(isSpouse);
  const { name, dateofBirth, insuredRelationship, ...sharedFields } = contentsPerson;
  return {
    ...sharedFields,
    firstName: name,
    dateOfBirth: dateofBirth,
    relationshipWithIsnured: insuredRelationship,
  };
}

/**
 * Whether details of a spouse with accident cover are missing. This can happen in a saved proposal if the cover was
 * added later, or has moved to the building section, which needs the relation of each nominee.
 */
export function lacksSpouseDetails({
  homeProduct,
}: Pick<HomePolicyRecord, 'homeProduct'>): boolean {
  const spouse = findCoveredSpouse(homeProduct);
  if (!spouse) return false;
  const isIncomplete = !spouse.firstName || spouse.nomineeName?.trim() === '';
  const [spouseWithBuilding] = findSpouseInSections(homeProduct);
  return (
    isIncomplete || (isSpouse(spouseWithBuilding) && !spouseWithBuilding.relationshipWithIsnured)
  );
}

export function toSpouseEntries(coveredPerson: CoveredPerson = {}): SpouseEntries {
  const [firstName, ...lastNames] = (coveredPerson.nomineeName ?? '').split(' ');
  return {
    ...toPersonEntries(coveredPerson),
    nominee: toNomineeEntries({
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
  applyCoveredSpouse(homeProduct, toCoveredPerson(spouse, spouse.nominee));
}

/** Updates the spouse in the section with the spouse's accident cover. */
export function applyCoveredSpouse(homeProduct: HomeProduct, spouse: CoveredPerson): void {
  const [spouseWithBuilding, spouseWithContents] = findSpouseInSections(homeProduct);
  assignTo(spouseWithBuilding, spouse);
  assignTo(spouseWithContents, toContentsPerson(spouse));
}

/**
 * Returns the spouse's entries in the building and the contents section, or an empty object where the spouse isn't
 * insured.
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

/** Renames the fields that have other names in the contents section. */
export function toContentsPerson(person: CoveredPerson): Partial<ListPACoverEmployee> {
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
  const { relation: nomineeRelation, ...nomineeFields } = nomineeToSend(nominee);
  return {
    ...getNamesToSend(toIdentity(person)),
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
