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

type Covered = Omit<ListPAInsuredDetail, 'relationshipWithProposer' | 'sumInsured'>;

const OPPOSITE: Partial<Record<string, string>> = { Male: 'Female', Female: 'Male' };

export function personOf({ occupation = '', ...person }: Partial<PersonEntries>): PersonEntries {
  const identity = identityOf(person);
  const gender = identity.gender === 'Others' ? 'Other' : identity.gender;
  return { ...identity, gender, occupation };
}

export function nomineeOf({ relation = '', ...person }: Partial<Nominee>): Required<Nominee> {
  return { ...personOf(person), relation: relationInWords(relation) };
}

/** In the words of the home back ends. */
export function nomineeToSend({ gender, relation = '', ...nominee }: Nominee): Required<Nominee> {
  return { ...nominee, gender: genderToSend(gender), relation: relation.toUpperCase() };
}

/** Of the proposer's spouse. */
export function otherGender(gender: string): string {
  return OPPOSITE[gender] ?? 'Other';
}

export function genderToSend(gender: string): string {
  return gender === 'Other' ? 'Others' : gender;
}

/** Absent unless the spouse has accident cover. */
export function coveredSpouse({ homeContent, homeShield }: HomeProduct): Covered | undefined {
  const inContents = homeContent?.listPACoverEmployees?.find(isSpouse);
  if (!inContents) return homeShield?.listPAInsuredDetails?.find(isSpouse);
  const { name, dateofBirth, insuredRelationship, ...same } = inContents;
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
export function lacksSpouse({ homeProduct }: Pick<HomePolicyRecord, 'homeProduct'>): boolean {
  const spouse = coveredSpouse(homeProduct);
  if (!spouse) return false;
  const isAsked = !spouse.firstName || spouse.nomineeName?.trim() === '';
  const [withBuilding] = spousesIn(homeProduct);
  return isAsked || (isSpouse(withBuilding) && !withBuilding.relationshipWithIsnured);
}

export function spouseOf(covered: Covered = {}): Spouse {
  const [firstName, ...lastNames] = (covered.nomineeName ?? '').split(' ');
  return {
    ...personOf(covered),
    nominee: nomineeOf({
      firstName,
      lastName: lastNames.join(' '),
      dateOfBirth: covered.nomineeDob,
      gender: covered.nomineeGender,
      occupation: covered.nomineeOccupation,
      relation: covered.relationshipWithIsnured,
    }),
  };
}

export function enterSpouse(homeProduct: HomeProduct, spouse: Spouse): void {
  enterCovered(homeProduct, coveredPerson(spouse, spouse.nominee));
}

/** Only the section to which the accident cover belongs has a place for the spouse. */
export function enterCovered(homeProduct: HomeProduct, spouse: Covered): void {
  const [inBuilding, inContent] = spousesIn(homeProduct);
  assignTo(inBuilding, spouse);
  assignTo(inContent, inContents(spouse));
}

/** The spouse as the building and the contents have them. Whoever isn't there is empty. */
export function spousesIn({
  homeContent,
  homeShield,
}: HomeProduct): [Partial<ListPAInsuredDetail>, Partial<ListPACoverEmployee>] {
  return [
    homeShield?.listPAInsuredDetails?.find(isSpouse) ?? {},
    homeContent?.listPACoverEmployees?.find(isSpouse) ?? {},
  ];
}

/** The contents section names things differently. */
export function inContents(covered: Covered): Partial<ListPACoverEmployee> {
  const { firstName, dateOfBirth, relationshipWithIsnured, ...same } = covered;
  return {
    ...same,
    name: firstName,
    dateofBirth: dateOfBirth,
    insuredRelationship: relationshipWithIsnured,
  };
}

export function coveredPerson(person: Omit<PersonEntries, 'gender'>, nominee: Nominee): Covered {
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
