import { lettersIn } from './describe';
import { Told } from './product-nominees';
import { Party } from './product-people';
import { isSelf, nameOf, whoIs } from './who';

/** Somebody whose name was typed over another one. */
export interface Renamed {
  was: Party;
  is: Party;
}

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

/** Whose name was typed over another one that may be somebody else's. */
export function renamedIn(now: readonly Party[], before: readonly Party[]): Renamed[] {
  const formers = formersOf(now, before);
  return now.flatMap((is, at) => {
    // Another relation may have been chosen with the name.
    const was = formers[at] ?? (formers.includes(before[at]) ? undefined : before[at]);
    return was && mayBeAnother(was, is) ? [{ was, is }] : [];
  });
}

/**
 * Who stands at another place of the record by now, so that somebody else's details stand there: a couple that has changed
 * places, or a father for whom his son buys now.
 */
export function movedIn(now: readonly Party[], before: readonly Party[]): Party[] {
  // Not each form asks for the birth date, too.
  const isCalledSo = (was: Party, is: Party) => lettersIn(nameOf(was)) === lettersIn(nameOf(is));
  const placeOf = (is: Party) => (isSelf(is) ? -1 : before.findIndex((was) => isSame(was, is)));
  const isOvertaken = (one: Party, other: Party) =>
    placeOf(one) >= 0 && placeOf(one) > placeOf(other) && placeOf(other) >= 0;
  return now.filter((is, at) => {
    const known = before.filter((was) => isCalledSo(was, is));
    return (
      (known.length > 0 && known.every((was) => isSelf(was) !== isSelf(is))) ||
      now.some((one, place) => (place > at ? isOvertaken(is, one) : isOvertaken(one, is)))
    );
  });
}

function isSame(was: Told, is: Told): boolean {
  return !!whoIs(is) && whoIs(was) === whoIs(is);
}

/** Nobody can know it. But most often, "Mohd" and "Mohammed", born on the same day, are the same person. */
function mayBeAnother(was: Told, is: Told): boolean {
  const [before, now] = [was, is].map((one) => lettersIn(nameOf(one)));
  if (!before || !now || before === now) return false;
  const isAlike = (name: 'dateOfBirth' | 'gender') =>
    !was[name] || !is[name] || was[name] === is[name];
  return !(isCorrected(was, is) && isAlike('dateOfBirth') && isAlike('gender'));
}

/** Only spelled otherwise, abbreviated, or with letters that have changed places. */
function isCorrected({ firstName: was = '' }: Told, { firstName: is = '' }: Told): boolean {
  const initials = (name: string) => name.split(/\s+/).map((word) => lettersIn(word)[0]);
  if (!initials(is).some((letter) => initials(was).includes(letter))) return false;
  const [short, long] = [was, is].map(lettersIn).sort((one, other) => one.length - other.length);
  const isWithin = new RegExp([...short].join('.*'), 'u').test(long);
  return isWithin || [...short].sort().join() === [...long].sort().join();
}
