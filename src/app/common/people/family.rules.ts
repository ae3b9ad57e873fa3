import { ValidatorFn } from '@angular/forms';
import { formatRupeesShort } from '../fields/money';
import { createErrorTextValidator } from '../fields/problem-validator';
import { describePeopleCount } from '../product/describe';
import {
  FamilyMember,
  formatRelation,
  isChild,
  Person,
  pluralizeRelation,
  toLabelledPeople,
} from './relations';

/** The relation of each insured person to the proposer, for example Self, Spouse, Son, Son. */
export type Family = readonly string[];

export function countPeopleWithRelation(family: Family, relation: string): number {
  return family.filter((otherRelation) => otherRelation === relation).length;
}

/**
 * Returns the family with `count` people of this relation. If a removed person is added again, the old place comes from
 * `familyWithFormerMembers`. "Self" always comes first, because some answers are stored with the first person.
 */
export function withRelationCount(
  family: Family,
  relation: string,
  count: number,
  familyWithFormerMembers = family,
): Family {
  const remainingRelations = family.filter((otherRelation) => otherRelation !== relation);
  remainingRelations.push(...Array<string>(count).fill(relation));
  const relationsInOldOrder = familyWithFormerMembers.filter((formerRelation) =>
    removeRelationIfPresent(remainingRelations, formerRelation),
  );
  return [...relationsInOldOrder, ...remainingRelations].sort(
    (first, second) => getRelationSortRank(first) - getRelationSortRank(second),
  );
}

/** Returns everybody who was ever in the family: first the members of `earlierFamily`, then the new ones. */
export function withFormerMembers(family: Family, earlierFamily: Family): Family {
  const newMembers = [...family];
  earlierFamily.forEach((earlierRelation) => removeRelationIfPresent(newMembers, earlierRelation));
  return [...earlierFamily, ...newMembers];
}

function removeRelationIfPresent(family: string[], relation: string): boolean {
  const index = family.indexOf(relation);
  return index >= 0 && !!family.splice(index, 1);
}

function getRelationSortRank(relation: string): number {
  if (relation === 'Self') return 0;
  return isChild(relation) ? 2 : 1;
}

export function countChildren(family: Family): number {
  return family.filter(isChild).length;
}

/** Returns a text such as "2 adults and 1 child". */
export function describeFamily(family: Family): string {
  return describePeopleAndSum(family) || 'Nobody chosen yet';
}

/** Returns a text such as "2 adults and 1 child, ₹5 lakh". */
export function describePeopleAndSum(family: Family, sumInsured?: number | string): string {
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
  getRelation: (member: M) => string,
  createMember: (relation: string) => M,
): M[] {
  const unusedMembers = [...previousMembers];
  return family.map((relation) => {
    const index = unusedMembers.findIndex((member) => getRelation(member) === relation);
    return index < 0 ? createMember(relation) : unusedMembers.splice(index, 1)[0];
  });
}

/**
 * A current or former member of the family. `hasLeft` marks former members. The default `id` is made from the name and
 * the birth date. Set another `id` if the form can change these.
 */
export type PossibleMember = FamilyMember & { id?: string; hasLeft?: boolean };

function toPeopleWithMemberIds(members: readonly PossibleMember[]): Person[] {
  return toLabelledPeople(members).map((person, index) => ({
    ...person,
    id: members[index].id ?? person.id,
  }));
}

/** Returns the people among whom the user has to choose, such as two named sons if only one stays insured. */
export function findPeopleWhoMayStay(
  family: Family,
  members: readonly PossibleMember[],
): (Person & { relation: string })[] {
  const labelledPeople = toPeopleWithMemberIds(members).map((person, index) => ({
    ...person,
    relation: members[index].relationshipWithProposer,
    isNamed: !!members[index].firstName,
  }));
  const namedPeople = labelledPeople.filter(({ isNamed }) => isNamed);
  const namedRelations = namedPeople.map(({ relation }) => relation);
  return namedPeople.filter(({ relation }) => {
    const stayingCount = countPeopleWithRelation(family, relation);
    return stayingCount > 0 && stayingCount < countPeopleWithRelation(namedRelations, relation);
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
  const candidates = findPeopleWhoMayStay(family, members);
  const getRelations = (people: typeof candidates) => people.map(({ relation }) => relation);
  const candidateRelations = [...new Set(getRelations(candidates))];
  const chosenRelations = getRelations(candidates.filter(({ id }) => chosenIds.includes(id)));
  if (
    candidateRelations.every(
      (relation) =>
        countPeopleWithRelation(chosenRelations, relation) ===
        countPeopleWithRelation(family, relation),
    )
  )
    return '';
  const countTexts = candidateRelations.map((relation) => {
    const count = countPeopleWithRelation(family, relation);
    return `${count} ${(count > 1 ? pluralizeRelation : formatRelation)(relation).toLowerCase()}`;
  });
  return `Choose ${countTexts.join(' and ')}`;
}

export function createStayingMembersValidator(
  getFamilyAndMembers: () => [Family, readonly PossibleMember[]],
): ValidatorFn {
  return createErrorTextValidator<string[]>((chosenIds) =>
    getStayingMembersError(...getFamilyAndMembers(), chosenIds),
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
  const labelledPeople = toPeopleWithMemberIds(members);
  const unfilledRelations = [...family];
  const getStayingRank = ({ dateOfBirth, firstName, hasLeft }: M, index: number) =>
    chosenIds.includes(labelledPeople[index].id)
      ? 0
      : (hasLeft ? 4 : 1) + [firstName, dateOfBirth, true].findIndex(Boolean);
  const chosenMembers = members
    .map((member, index) => ({ member, rank: getStayingRank(member, index) }))
    .sort((first, second) => first.rank - second.rank)
    .filter(({ member }) =>
      removeRelationIfPresent(unfilledRelations, member.relationshipWithProposer),
    )
    .map(({ member }) => member);
  return members.filter((member) => chosenMembers.includes(member));
}
