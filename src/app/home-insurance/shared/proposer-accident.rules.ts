import { assignTo } from '../../common/assign-to';
import { Identity, identityOf, namesToSend } from '../../common/people/identity';
import { relationInWords } from '../../common/people/relations';
import {
  HomePolicyRecord,
  HomeProduct,
  ListPACoverEmployee,
  ListPAInsuredDetail,
} from './home.model';

export type PersonEntries = Identity & { occupation: string };
/** The spouse's nominee may have no relation: not every back end has a place for it. */
export type Nominee = PersonEntries & { relation?: string };
/** The spouse's gender follows from the proposer's. */
export type Spouse = Omit<PersonEntries, 'gender'> & { nominee: Nominee };

type CoveredPerson = Omit<ListPAInsuredDetail, 'relationshipWithProposer' | 'sumInsured'>;

const SPOUSE_GENDERS: Partial<Record<string, string>> = { Male: 'Female', Female: 'Male' };

export function personEntries({
  occupation = '',
  ...person
}: Partial<PersonEntries>): PersonEntries {
  const identity = identityOf(person);
  const gender = identity.gender === 'Others' ? 'Other' : identity.gender;
  return { ...identity, gender, occupation };
}

export function nomineeEntries({ relation = '', ...person }: Partial<Nominee>): Required<Nominee> {
  return { ...personEntries(person), relation: relationInWords(relation) };
}

/** In the words of the home back ends. */
export function nomineeToSend({ gender, relation = '', ...nominee }: Nominee): Required<Nominee> {
  return { ...nominee, gender: genderToSend(gender), relation: relation.toUpperCase() };
}

/** Of the proposer's spouse. */
export function genderOfSpouse(gender: string): string {
  return SPOUSE_GENDERS[gender] ?? 'Other';
}

export function genderToSend(gender: string): string {
  return gender === 'Other' ? 'Others' : gender;
}

/** Absent unless the spouse has accident cover. */
export function coveredSpouse({ homeContent, homeShield }: HomeProduct): CoveredPerson | undefined {
  const contentsPerson = homeContent?.listPACoverEmployees?.find(isSpouse);
  if (!contentsPerson) return homeShield?.listPAInsuredDetails?.find(isSpouse);
  const { name, dateofBirth, insuredRelationship, ...same } = contentsPerson;
  return {
    ...same,
    firstName: name,
    dateOfBirth: dateofBirth,
    relationshipWithIsnured: insuredRelationship,
  };
}

/**
 * Accident cover may have been added after the proposer was saved, or have moved to the building, where each
 * nominee has a relation.
 */
export function lacksSpouseDetails({
  homeProduct,
}: Pick<HomePolicyRecord, 'homeProduct'>): boolean {
  const spouse = coveredSpouse(homeProduct);
  if (!spouse) return false;
  const isIncomplete = !spouse.firstName || spouse.nomineeName?.trim() === '';
  const [withBuilding] = spouseBySection(homeProduct);
  return isIncomplete || (isSpouse(withBuilding) && !withBuilding.relationshipWithIsnured);
}

export function spouseEntries(coveredPerson: CoveredPerson = {}): Spouse {
  const [firstName, ...lastNames] = (coveredPerson.nomineeName ?? '').split(' ');
  return {
    ...personEntries(coveredPerson),
    nominee: nomineeEntries({
      firstName,
      lastName: lastNames.join(' '),
      dateOfBirth: coveredPerson.nomineeDob,
      gender: coveredPerson.nomineeGender,
      occupation: coveredPerson.nomineeOccupation,
      relation: coveredPerson.relationshipWithIsnured,
    }),
  };
}

export function enterSpouse(homeProduct: HomeProduct, spouse: Spouse): void {
  enterCoveredSpouse(homeProduct, toCoveredPerson(spouse, spouse.nominee));
}

/** Only the section to which the accident cover belongs has a place for the spouse. */
export function enterCoveredSpouse(homeProduct: HomeProduct, spouse: CoveredPerson): void {
  const [inBuilding, inContent] = spouseBySection(homeProduct);
  assignTo(inBuilding, spouse);
  assignTo(inContent, toContentsPerson(spouse));
}

/** The spouse as the building and the contents have them. Whoever isn't there is empty. */
export function spouseBySection({
  homeContent,
  homeShield,
}: HomeProduct): [Partial<ListPAInsuredDetail>, Partial<ListPACoverEmployee>] {
  return [
    homeShield?.listPAInsuredDetails?.find(isSpouse) ?? {},
    homeContent?.listPACoverEmployees?.find(isSpouse) ?? {},
  ];
}

/** The contents section names things differently. */
export function toContentsPerson(person: CoveredPerson): Partial<ListPACoverEmployee> {
  const { firstName, dateOfBirth, relationshipWithIsnured, ...same } = person;
  return {
    ...same,
    name: firstName,
    dateofBirth: dateOfBirth,
    insuredRelationship: relationshipWithIsnured,
  };
}

export function toCoveredPerson(
  person: Omit<PersonEntries, 'gender'>,
  nominee: Nominee,
): CoveredPerson {
  const { relation, ...receiver } = nomineeToSend(nominee);
  return {
    ...namesToSend(identityOf(person)),
    dateOfBirth: person.dateOfBirth,
    occupation: person.occupation,
    nomineeName: `${receiver.firstName} ${receiver.lastName}`,
    nomineeDob: receiver.dateOfBirth,
    nomineeGender: receiver.gender,
    nomineeOccupation: receiver.occupation,
    relationshipWithIsnured: relation,
  };
}

export function isSpouse({
  relationshipWithProposer,
}: Pick<ListPACoverEmployee, 'relationshipWithProposer'>) {
  return relationshipWithProposer === 'SPOUSE';
}
