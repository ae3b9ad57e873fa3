import { ValidatorFn } from '@angular/forms';
import { rupeesInWords } from '../fields/money';
import { problemValidator } from '../fields/problem-validator';
import { peopleInWords } from '../product/describe';
import {
  FamilyMember,
  isChild,
  labelPeople,
  Person,
  pluralRelation,
  relationInWords,
} from './relations';

/** A family as its relations to the proposer: Self, Spouse, Son, Son. */
export type Family = readonly string[];

export function countRelation(family: Family, relation: string): number {
  return family.filter((one) => one === relation).length;
}

/**
 * "Self" stays first, since a policy keeps some answers with its first person; children come last. `familyWithFormer`: with those
 * who have left, and come back to their place.
 */
export function withRelationCount(
  family: Family,
  relation: string,
  count: number,
  familyWithFormer = family,
): Family {
  const changed = family.filter((one) => one !== relation);
  changed.push(...Array<string>(count).fill(relation));
  const relationsInOldOrder = familyWithFormer.filter((one) => removeOne(changed, one));
  return [...relationsInOldOrder, ...changed].sort(
    (one, other) => relationOrder(one) - relationOrder(other),
  );
}

/** A family with those of an earlier one, in their order. */
export function withFormerMembers(family: Family, earlier: Family): Family {
  const others = [...family];
  earlier.forEach((one) => removeOne(others, one));
  return [...earlier, ...others];
}

function removeOne(family: string[], relation: string): boolean {
  const index = family.indexOf(relation);
  return index >= 0 && !!family.splice(index, 1);
}

function relationOrder(relation: string): number {
  if (relation === 'Self') return 0;
  return isChild(relation) ? 2 : 1;
}

export function countChildren(family: Family): number {
  return family.filter(isChild).length;
}

/** "2 adults and 1 child" */
export function familyInWords(family: Family): string {
  return coverInWords(family) || 'Nobody chosen yet';
}

/** "2 adults and 1 child, ₹5 lakh" */
export function coverInWords(family: Family, sumInsured?: number | string): string {
  const children = countChildren(family);
  return [
    peopleInWords(family.length - children, children),
    sumInsured && rupeesInWords(sumInsured),
  ]
    .filter(Boolean)
    .join(', ');
}

/** The insured people of a changed family. Whoever stays keeps what is known about them. */
export function updateMembers<M>(
  family: Family,
  before: readonly M[],
  relationOf: (member: M) => string,
  newMember: (relation: string) => M,
): M[] {
  const candidates = [...before];
  return family.map((relation) => {
    const at = candidates.findIndex((member) => relationOf(member) === relation);
    return at < 0 ? newMember(relation) : candidates.splice(at, 1)[0];
  });
}

/**
 * `id`: for a form that changes the names and birth dates from which it would follow. `hasLeft`: they can come back, but not
 * in place of whoever is there.
 */
export type PossibleMember = FamilyMember & { id?: string; hasLeft?: boolean };

function labelledMembers(members: readonly PossibleMember[]): Person[] {
  return labelPeople(members).map((one, at) => ({ ...one, id: members[at].id ?? one.id }));
}

/** Those with a name of whose relation fewer stay. Somebody has to say who that is. */
export function membersToChoose(
  family: Family,
  members: readonly PossibleMember[],
): (Person & { relation: string })[] {
  const people = labelledMembers(members).map((person, at) => ({
    ...person,
    relation: members[at].relationshipWithProposer,
    isNamed: !!members[at].firstName,
  }));
  const named = people.filter(({ isNamed }) => isNamed);
  const relations = named.map(({ relation }) => relation);
  return named.filter(({ relation }) => {
    const staying = countRelation(family, relation);
    return staying > 0 && staying < countRelation(relations, relation);
  });
}

/** "Choose 1 son and 2 daughters", until these are the `chosen` ones; '' also when nobody is contested. */
export function stayingProblem(
  family: Family,
  members: readonly PossibleMember[],
  chosen: readonly string[],
): string {
  const candidates = membersToChoose(family, members);
  const relationsOf = (people: typeof candidates) => people.map(({ relation }) => relation);
  const relations = [...new Set(relationsOf(candidates))];
  const chosenRelations = relationsOf(candidates.filter(({ id }) => chosen.includes(id)));
  if (relations.every((one) => countRelation(chosenRelations, one) === countRelation(family, one)))
    return '';
  const inWords = relations.map((relation) => {
    const count = countRelation(family, relation);
    return `${count} ${(count > 1 ? pluralRelation : relationInWords)(relation).toLowerCase()}`;
  });
  return `Choose ${inWords.join(' and ')}`;
}

/** The rule for the control of `ui-staying-members`. */
export function stayingMembersValidator(
  familyAndMembers: () => [Family, readonly PossibleMember[]],
): ValidatorFn {
  return problemValidator<string[]>((chosen) => stayingProblem(...familyAndMembers(), chosen));
}

/** Who of the members stays: the `chosen` ones, by their ids, before those with a name, or a birth date only. */
export function stayingMembers<M extends PossibleMember>(
  family: Family,
  members: readonly M[],
  chosen: readonly string[],
): M[] {
  const people = labelledMembers(members);
  const free = [...family];
  const rankOf = ({ dateOfBirth, firstName, hasLeft }: M, at: number) =>
    chosen.includes(people[at].id)
      ? 0
      : (hasLeft ? 4 : 1) + [firstName, dateOfBirth, true].findIndex(Boolean);
  const stayers = members
    .map((member, at) => ({ member, rank: rankOf(member, at) }))
    .sort((one, other) => one.rank - other.rank)
    .filter(({ member }) => removeOne(free, member.relationshipWithProposer))
    .map(({ member }) => member);
  return members.filter((member) => stayers.includes(member));
}
