import { Party } from './product-people';
import { isSelf, whoIs } from './who';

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
  match((was, is) => was.relationshipWithProposer === is.relationshipWithProposer);
  return formers;
}

/** Whoever has no name yet is known by the relation and the birth date. */
function isSame(was: Party, is: Party): boolean {
  if (was.firstName || is.firstName) return !!whoIs(is) && whoIs(was) === whoIs(is);
  const isAlike = was.relationshipWithProposer === is.relationshipWithProposer;
  return isAlike && !!is.dateOfBirth && was.dateOfBirth === is.dateOfBirth;
}
