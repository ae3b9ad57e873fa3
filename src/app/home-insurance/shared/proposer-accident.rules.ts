import { Identity, identityOf, namesToSend } from '../../common/people/identity';
import { relationInWords } from '../../common/people/relations';
import { HomeProduct, ListPAInsuredDetail } from './home.model';

export type Person = Identity & { occupation: string };
export type Nominee = Person & { relation: string };
/** The spouse's gender follows from the proposer's. */
export type Spouse = Omit<Person, 'gender'> & { nominee: Nominee };

type Covered = Omit<ListPAInsuredDetail, 'relationshipWithProposer' | 'sumInsured'>;

const OPPOSITE: Partial<Record<string, string>> = { Male: 'Female', Female: 'Male' };

export function personOf({ occupation = '', ...person }: Partial<Person>): Person {
  const identity = identityOf(person);
  const gender = identity.gender === 'Others' ? 'Other' : identity.gender;
  return { ...identity, gender, occupation };
}

export function nomineeOf({ relation = '', ...person }: Partial<Nominee>): Nominee {
  return { ...personOf(person), relation: relationInWords(relation) };
}

/** In the words of the home back ends. */
export function nomineeToSend({ gender, relation, ...nominee }: Nominee): Nominee {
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

/** Accident cover may have been added after the proposer was saved. */
export function hasUnnamed({ homeContent, homeShield }: HomeProduct): boolean {
  const names = [
    ...(homeShield?.listPAInsuredDetails ?? []).map(({ firstName }) => firstName),
    ...(homeContent?.listPACoverEmployees ?? []).map(({ name }) => name),
  ];
  return names.some((name) => !name);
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

/** Names everybody with accident cover, and who receives the money. Without a `spouse` only the proposer. */
export function enterCovered(
  { homeContent, homeShield }: HomeProduct,
  proposer: Person,
  nominee: Nominee,
  spouse?: Spouse,
): void {
  const gender = otherGender(proposer.gender);
  const people = {
    SELF: coveredPerson(proposer, nominee),
    SPOUSE: spouse && coveredPerson({ ...spouse, gender }, spouse.nominee),
  };
  for (const person of homeShield?.listPAInsuredDetails ?? []) {
    Object.assign(person, people[person.relationshipWithProposer]);
  }
  for (const person of homeContent?.listPACoverEmployees ?? []) {
    const covered = people[person.relationshipWithProposer];
    if (!covered) continue;
    const { firstName, dateOfBirth, relationshipWithIsnured, ...same } = covered;
    Object.assign(person, same, {
      name: firstName,
      dateofBirth: dateOfBirth,
      insuredRelationship: relationshipWithIsnured,
    });
  }
}

function coveredPerson(person: Person, nominee: Nominee): Covered {
  const { relation, ...receiver } = nomineeToSend(nominee);
  return {
    ...namesToSend(person),
    dateOfBirth: person.dateOfBirth,
    gender: genderToSend(person.gender),
    occupation: person.occupation,
    nomineeName: `${receiver.firstName} ${receiver.lastName}`,
    nomineeDob: receiver.dateOfBirth,
    nomineeGender: receiver.gender,
    nomineeOccupation: receiver.occupation,
    relationshipWithIsnured: relation,
  };
}

function isSpouse({
  relationshipWithProposer,
}: Pick<ListPAInsuredDetail, 'relationshipWithProposer'>) {
  return relationshipWithProposer === 'SPOUSE';
}
