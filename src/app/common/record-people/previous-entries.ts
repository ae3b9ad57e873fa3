import { normalizeText } from '../product/describe';
import { Party } from '../product/product-people';
import { isSelf, nameOf, personKey } from './people';

/** Who stood before at the place of each one who is there `now`. Undefined for whoever has just come. */
export function previousEntries(
  now: readonly Party[],
  before: readonly Party[],
): (Party | undefined)[] {
  const free = [...before];
  const formers = now.map((): Party | undefined => undefined);
  const match = (fits: (was: Party, is: Party, isPlace: boolean) => boolean) =>
    now.forEach((is, at) => {
      const found = formers[at] ? -1 : free.findIndex((was) => fits(was, is, was === before[at]));
      if (found >= 0) [formers[at]] = free.splice(found, 1);
    });
  // Others may have left before them. But a couple may have changed places.
  match((was, is, isPlace) => isSamePerson(was, is) && (isPlace || isSelf(was) === isSelf(is)));
  // Two sons may have been named the wrong way round: then their order tells them, and not the name.
  match(
    (was, is) => indexInRelation(before, was) === indexInRelation(now, is) && isCorrection(was, is),
  );
  match(isCorrection);
  // Of travellers, perhaps nothing is known but the birth date: then only their place tells them.
  match(
    (was, is, isPlace) =>
      hasSameRelation(was, is) && (isPlace || !!(was.firstName || was.relationshipWithProposer)),
  );
  return formers;
}

/** Whoever has no name yet is known by the relation and the birth date. */
function isSamePerson(was: Party, is: Party): boolean {
  if (was.firstName || is.firstName) return !!personKey(is) && personKey(was) === personKey(is);
  return hasSameRelation(was, is) && hasSameBirthDate(was, is);
}

/** Has another name or another birth date, but not both. */
function isCorrection(was: Party, is: Party): boolean {
  const [before, name] = [was, is].map((one) => normalizeText(nameOf(one)));
  return hasSameRelation(was, is) && (hasSameBirthDate(was, is) || (!!name && before === name));
}

/** Among those with the same relation: others may have left, or joined. */
function indexInRelation(people: readonly Party[], one: Party): number {
  return people.filter((other) => hasSameRelation(one, other)).indexOf(one);
}

function hasSameRelation(was: Party, is: Party): boolean {
  return was.relationshipWithProposer === is.relationshipWithProposer;
}

function hasSameBirthDate(was: Party, is: Party): boolean {
  return !!is.dateOfBirth && was.dateOfBirth === is.dateOfBirth;
}
