import { rule } from '../fields/validators';
import { peopleInWords } from '../record/describe';
import { isChild } from './relations';

/** A family as its relations to the proposer: Self, Spouse, Son, Son. */
export type Family = readonly string[];

/** For a family, or what is asked about each of its people. */
export const notEmpty = rule<readonly unknown[]>(
  (people) => people.length > 0,
  'Choose who should be covered',
);

export function countOf(family: Family, relation: string): number {
  return family.filter((one) => one === relation).length;
}

/** "Self" stays first, since a policy keeps some answers with its first person; children come last. */
export function withCount(family: Family, relation: string, count: number): Family {
  const changed = [...family];
  while (countOf(changed, relation) < count) changed.push(relation);
  while (countOf(changed, relation) > count) changed.splice(changed.lastIndexOf(relation), 1);
  return changed.sort((one, other) => place(one) - place(other));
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
  const children = childrenIn(family);
  return peopleInWords(family.length - children, children) || 'Nobody chosen yet';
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
