import { ValidatorFn } from '@angular/forms';
import { rupeesInWords } from '../fields/money';
import { wordedRule } from '../fields/worded-rule';
import { peopleInWords } from '../record/describe';
import { isChild, Named, peopleOf, Person, relationInWords, several } from './relations';

/** A family as its relations to the proposer: Self, Spouse, Son, Son. */
export type Family = readonly string[];

export function countOf(family: Family, relation: string): number {
  return family.filter((one) => one === relation).length;
}

/**
 * "Self" stays first, since a policy keeps some answers with its first person; children come last. `everybody`: with those
 * who have left, and come back to their place.
 */
export function withCount(
  family: Family,
  relation: string,
  count: number,
  everybody = family,
): Family {
  const changed = family.filter((one) => one !== relation);
  changed.push(...Array<string>(count).fill(relation));
  const known = everybody.filter((one) => takeOne(changed, one));
  return [...known, ...changed].sort((one, other) => place(one) - place(other));
}

/** A family with those of an earlier one, in their order. */
export function withEarlier(family: Family, earlier: Family): Family {
  const others = [...family];
  earlier.forEach((one) => takeOne(others, one));
  return [...earlier, ...others];
}

function takeOne(family: string[], relation: string): boolean {
  const at = family.indexOf(relation);
  return at >= 0 && !!family.splice(at, 1);
}

function place(relation: string): number {
  if (relation === 'Self') return 0;
  return isChild(relation) ? 2 : 1;
}

export function childrenIn(family: Family): number {
  return family.filter(isChild).length;
}

/** "2 adults and 1 child" */
export function familyInWords(family: Family): string {
  return coverInWords(family) || 'Nobody chosen yet';
}

/** "2 adults and 1 child, ₹5 lakh" */
export function coverInWords(family: Family, sumInsured?: number | string): string {
  const children = childrenIn(family);
  return [
    peopleInWords(family.length - children, children),
    sumInsured && rupeesInWords(sumInsured),
  ]
    .filter(Boolean)
    .join(', ');
}

/** The insured people of a changed family. Whoever stays keeps what is known about them. */
export function membersOf<M>(
  family: Family,
  before: readonly M[],
  relationOf: (member: M) => string,
  newMember: (relation: string) => M,
): M[] {
  const known = [...before];
  return family.map((relation) => {
    const at = known.findIndex((member) => relationOf(member) === relation);
    return at < 0 ? newMember(relation) : known.splice(at, 1)[0];
  });
}

/**
 * `id`: for a form that changes the names and birth dates from which it would follow. `hasLeft`: they can come back, but not
 * in place of whoever is there.
 */
export type Relative = Named & { id?: string; hasLeft?: boolean };

function peopleIn(members: readonly Relative[]): Person[] {
  return peopleOf(members).map((one, at) => ({ ...one, id: members[at].id ?? one.id }));
}

/** Those with a name of whose relation fewer stay. Somebody has to say who that is. */
export function contestedIn(
  family: Family,
  members: readonly Relative[],
): (Person & { relation: string })[] {
  const people = peopleIn(members).map((person, at) => ({
    ...person,
    relation: members[at].relationshipWithProposer,
    isNamed: !!members[at].firstName,
  }));
  const named = people.filter(({ isNamed }) => isNamed);
  const relations = named.map(({ relation }) => relation);
  return named.filter(({ relation }) => {
    const staying = countOf(family, relation);
    return staying > 0 && staying < countOf(relations, relation);
  });
}

/** "Choose 1 son and 2 daughters", until these are the `chosen` ones; '' also when nobody is contested. */
export function stayingProblem(
  family: Family,
  members: readonly Relative[],
  chosen: readonly string[],
): string {
  const contested = contestedIn(family, members);
  const relationsOf = (people: typeof contested) => people.map(({ relation }) => relation);
  const relations = [...new Set(relationsOf(contested))];
  const taken = relationsOf(contested.filter(({ id }) => chosen.includes(id)));
  if (relations.every((one) => countOf(taken, one) === countOf(family, one))) return '';
  const inWords = relations.map((relation) => {
    const count = countOf(family, relation);
    return `${count} ${(count > 1 ? several : relationInWords)(relation).toLowerCase()}`;
  });
  return `Choose ${inWords.join(' and ')}`;
}

/** The rule for the control of `ui-stayers`. */
export function stayersChosen(known: () => [Family, readonly Relative[]]): ValidatorFn {
  return wordedRule<string[]>((chosen) => stayingProblem(...known(), chosen));
}

/** Who of the members stays: the `chosen` ones, by their ids, before those with a name, or a birth date only. */
export function stayersOf<M extends Relative>(
  family: Family,
  members: readonly M[],
  chosen: readonly string[],
): M[] {
  const people = peopleIn(members);
  const free = [...family];
  const rankOf = ({ dateOfBirth, firstName, hasLeft }: M, at: number) =>
    chosen.includes(people[at].id)
      ? 0
      : (hasLeft ? 4 : 1) + [firstName, dateOfBirth, true].findIndex(Boolean);
  const stayers = members
    .map((member, at) => ({ member, rank: rankOf(member, at) }))
    .sort((one, other) => one.rank - other.rank)
    .filter(({ member }) => takeOne(free, member.relationshipWithProposer))
    .map(({ member }) => member);
  return members.filter((member) => stayers.includes(member));
}
