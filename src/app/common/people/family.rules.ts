import { ValidatorFn } from '@angular/forms';
import { formatRupeesShort } from '../fields/money';
import { errorTextValidator } from '../fields/problem-validator';
import { describePeopleCount } from '../product/describe';
import {
  FamilyMember,
  formatRelation,
  isChild,
  labelPeople,
  Person,
  pluralizeRelation,
} from './relations';

/** The relation of each insured person to the proposer, for example Self, Spouse, Son, Son. */
export type Family = readonly string[];

export function countRelation(family: Family, relation: string): number {
  return family.filter((otherRelation) => otherRelation === relation).length;
}

/**
 * Returns the family with `count` people of this relation. People who were removed and return get their old place from
 * `familyWithFormerMembers`. "Self" always comes first, because some answers are stored with the first person.
 */
export function withRelationCount(
  family: Family,
  relation: string,
  count: number,
  familyWithFormerMembers = family,
): Family {
  const unorderedRelations = family.filter((otherRelation) => otherRelation !== relation);
  unorderedRelations.push(...Array<string>(count).fill(relation));
  const relationsInOldOrder = familyWithFormerMembers.filter((formerRelation) =>
    removeFirstRelation(unorderedRelations, formerRelation),
  );
  return [...relationsInOldOrder, ...unorderedRelations].sort(
    (first, second) => getRelationRank(first) - getRelationRank(second),
  );
}

/** Returns everybody who was ever in the family: first the members of `earlierFamily`, then the new ones. */
export function withFormerMembers(family: Family, earlierFamily: Family): Family {
  const newMembers = [...family];
  earlierFamily.forEach((earlierRelation) => removeFirstRelation(newMembers, earlierRelation));
  return [...earlierFamily, ...newMembers];
}

function removeFirstRelation(family: string[], relation: string): boolean {
  const index = family.indexOf(relation);
  return index >= 0 && !!family.splice(index, 1);
}

function getRelationRank(relation: string): number {
  if (relation === 'Self') return 0;
  return isChild(relation) ? 2 : 1;
}

export function countChildren(family: Family): number {
  return family.filter(isChild).length;
}

/** Returns a text such as "2 adults and 1 child". */
export function describeFamily(family: Family): string {
  return describeCover(family) || 'Nobody chosen yet';
}

/** Returns a text such as "2 adults and 1 child, ₹5 lakh". */
export function describeCover(family: Family, sumInsured?: number | string): string {
  const children = countChildren(family);
  return [
    describePeopleCount(family.length - children, children),
    sumInsured && formatRupeesShort(sumInsured),
  ]
    .filter(Boolean)
    .join(', ');
}

/** Returns a member for each relation in the changed family. Previous members who stay keep their data. */
export function reuseOrCreateMembers<M>(
  family: Family,
  previousMembers: readonly M[],
  relationOf: (member: M) => string,
  createMember: (relation: string) => M,
): M[] {
  const unusedMembers = [...previousMembers];
  return family.map((relation) => {
    const index = unusedMembers.findIndex((member) => relationOf(member) === relation);
    return index < 0 ? createMember(relation) : unusedMembers.splice(index, 1)[0];
  });
}

/**
 * A current or former member of the family. `hasLeft` marks former members. The default `id` is made from the name and
 * the birth date. Set another one if the form can change these.
 */
export type PossibleMember = FamilyMember & { id?: string; hasLeft?: boolean };

function labelMembers(members: readonly PossibleMember[]): Person[] {
  return labelPeople(members).map((person, index) => ({
    ...person,
    id: members[index].id ?? person.id,
  }));
}

/** Returns the people among whom the user has to choose, such as two named sons if only one stays insured. */
export function findStayingCandidates(
  family: Family,
  members: readonly PossibleMember[],
): (Person & { relation: string })[] {
  const people = labelMembers(members).map((person, index) => ({
    ...person,
    relation: members[index].relationshipWithProposer,
    isNamed: !!members[index].firstName,
  }));
  const namedPeople = people.filter(({ isNamed }) => isNamed);
  const relations = namedPeople.map(({ relation }) => relation);
  return namedPeople.filter(({ relation }) => {
    const stayingCount = countRelation(family, relation);
    return stayingCount > 0 && stayingCount < countRelation(relations, relation);
  });
}

/**
 * Returns an error such as "Choose 1 son and 2 daughters", or '' if the right number is chosen or no choice is needed.
 */
export function getStayingMembersError(
  family: Family,
  members: readonly PossibleMember[],
  chosenIds: readonly string[],
): string {
  const candidates = findStayingCandidates(family, members);
  const relationsOf = (people: typeof candidates) => people.map(({ relation }) => relation);
  const relations = [...new Set(relationsOf(candidates))];
  const chosenRelations = relationsOf(candidates.filter(({ id }) => chosenIds.includes(id)));
  if (
    relations.every(
      (relation) => countRelation(chosenRelations, relation) === countRelation(family, relation),
    )
  )
    return '';
  const countTexts = relations.map((relation) => {
    const count = countRelation(family, relation);
    return `${count} ${(count > 1 ? pluralizeRelation : formatRelation)(relation).toLowerCase()}`;
  });
  return `Choose ${countTexts.join(' and ')}`;
}

/** Validator for the control of `ui-staying-members`. Checks that the user has chosen who stays insured. */
export function stayingMembersValidator(
  familyAndMembers: () => [Family, readonly PossibleMember[]],
): ValidatorFn {
  return errorTextValidator<string[]>((chosenIds) =>
    getStayingMembersError(...familyAndMembers(), chosenIds),
  );
}

/**
 * Returns the members who stay in the changed `family`. If there are too many sons, for example, those chosen by the
 * user stay first, then those with a name, then those with a birth date. Former members return only if a place is left.
 */
export function chooseStayingMembers<M extends PossibleMember>(
  family: Family,
  members: readonly M[],
  chosenIds: readonly string[],
): M[] {
  const people = labelMembers(members);
  const unfilledRelations = [...family];
  const rankOf = ({ dateOfBirth, firstName, hasLeft }: M, index: number) =>
    chosenIds.includes(people[index].id)
      ? 0
      : (hasLeft ? 4 : 1) + [firstName, dateOfBirth, true].findIndex(Boolean);
  const chosenMembers = members
    .map((member, index) => ({ member, rank: rankOf(member, index) }))
    .sort((first, second) => first.rank - second.rank)
    .filter(({ member }) => removeFirstRelation(unfilledRelations, member.relationshipWithProposer))
    .map(({ member }) => member);
  return members.filter((member) => chosenMembers.includes(member));
}
