import { lettersIn } from './describe';
import { Party } from './product-people';
import { isSelf, nameOf, whoIs } from './who';

/** Who stood before at the place of each one who is there `now`. Undefined for whoever has just come. */
export function formersOf(now: readonly Party[], before: readonly Party[]): (Party | undefined)[] {
  const free = [...before];
  const formers = now.map((): Party | undefined => undefined);
  const match = (fits: (was: Party, is: Party, isPlace: boolean) => boolean) =>
    now.forEach((is, at) => {
      const found = formers[at] ? -1 : free.findIndex((was) => fits(was, is, was === before[at]));
      if (found >= 0) [formers[at]] = free.splice(found, 1);
    });
  // Others may have left before them. But a couple may have changed places.
  match((was, is, isPlace) => isSame(was, is) && (isPlace || isSelf(was) === isSelf(is)));
  // Two sons may have been named the wrong way round: then their order tells them, and not the name.
  match((was, is) => placeIn(before, was) === placeIn(now, is) && isCorrected(was, is));
  match(isCorrected);
  // Of travellers, perhaps nothing is known but the birth date: then only their place tells them.
  match(
    (was, is, isPlace) =>
      isAkin(was, is) && (isPlace || !!(was.firstName || was.relationshipWithProposer)),
  );
  return formers;
}

/** Whoever has no name yet is known by the relation and the birth date. */
function isSame(was: Party, is: Party): boolean {
  if (was.firstName || is.firstName) return !!whoIs(is) && whoIs(was) === whoIs(is);
  return isAkin(was, is) && isAsOld(was, is);
}

/** Has another name or another birth date, but not both. */
function isCorrected(was: Party, is: Party): boolean {
  const [before, name] = [was, is].map((one) => lettersIn(nameOf(one)));
  return isAkin(was, is) && (isAsOld(was, is) || (!!name && before === name));
}

/** Among those with the same relation: others may have left, or joined. */
function placeIn(people: readonly Party[], one: Party): number {
  return people.filter((other) => isAkin(one, other)).indexOf(one);
}

function isAkin(was: Party, is: Party): boolean {
  return was.relationshipWithProposer === is.relationshipWithProposer;
}

function isAsOld(was: Party, is: Party): boolean {
  return !!is.dateOfBirth && was.dateOfBirth === is.dateOfBirth;
}
