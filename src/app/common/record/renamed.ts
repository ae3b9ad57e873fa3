import { lettersIn } from './describe';
import { formersOf } from './formers';
import { Told } from './product-nominees';
import { Party } from './product-people';
import { isSelf, nameOf } from './who';

/** Somebody whose name was typed over another one. */
export interface Renamed {
  was: Party;
  is: Party;
}

/** Whose name was typed over another one that may be somebody else's. */
export function renamedIn(now: readonly Party[], before: readonly Party[]): Renamed[] {
  const formers = isSameFamily(now, before) ? before : formersOf(now, before);
  const buyer = before.find(isSelf);
  return now.flatMap((is, at) => {
    const was = (isSelf(is) && buyer) || formers[at]; // another one may buy now of those who were there
    return was && mayBeAnother(was, is) ? [{ was, is }] : [];
  });
}

/** What the pages of a sale say of them. '' when nobody was renamed. */
export function inWords(renamed: readonly Renamed[]): string {
  const names = renamed.map(({ was, is }) => `${nameOf(was)} is now ${nameOf(is)}. `);
  return names.length ? `${names.join('')}All else is still as it was told before: check it` : '';
}

/**
 * Says who would get a birth date that was told of another one. Nobody who was named before: a couple may have changed names.
 * Nor "Deepak" after "Dipak": the pages tell that, and most often it is a correction.
 */
export function strangerIn(renamed: readonly Renamed[], before: readonly Party[]): string {
  const known = before.map(nameOf);
  const stranger = renamed.find(
    ({ was, is }) =>
      !is.onlyBuys && // their birth date is asked beside the name
      was.dateOfBirth === is.dateOfBirth &&
      !known.includes(nameOf(is)) &&
      !soundsAlike(was, is),
  );
  return stranger
    ? `${nameOf(stranger.is)} would get the birth date of ${nameOf(stranger.was)}`
    : '';
}

/** The same initial and consonants: "Laxmi" and "Lakshmi" */
function soundsAlike(...both: Told[]): boolean {
  const [was, is] = both.map(({ firstName }) => {
    const consonants = lettersIn(firstName)
      .replaceAll('x', 'ks')
      .replace(/\B[aeiouyhw]/g, '');
    return consonants.replace(/(.)\1+/g, '$1');
  });
  return was === is;
}

/** Then each stands at the same place as before, and two sons may have got each other's names. Whoever has no name yet is new. */
function isSameFamily(now: readonly Party[], before: readonly Party[]): boolean {
  const relations = [now, before].map((people) =>
    people.map((one) => one.relationshipWithProposer).join(),
  );
  return relations[0] === relations[1] && now.every(({ firstName }) => firstName);
}

/** Nobody can know it. But most often, "Mohd" and "Mohammed", born on the same day, are the same person. */
function mayBeAnother(was: Told, is: Told): boolean {
  const [before, now] = [was, is].map((one) => lettersIn(nameOf(one)));
  if (!before || !now || before === now) return false;
  const isAlike = (name: 'dateOfBirth' | 'gender') =>
    !was[name] || !is[name] || was[name] === is[name];
  return !(
    (isTurned(was, is) || isCorrected(was, is)) &&
    isAlike('dateOfBirth') &&
    isAlike('gender')
  );
}

/** "Mehta Arvind" */
function isTurned(...both: Told[]): boolean {
  const [was, is] = both.map((one) => nameOf(one).split(/\s+/).map(lettersIn).sort().join());
  return was === is;
}

/** Only spelled otherwise, abbreviated, or with letters that have changed places. */
function isCorrected({ firstName: was = '' }: Told, { firstName: is = '' }: Told): boolean {
  const initials = (name: string) => name.split(/\s+/).map((word) => lettersIn(word)[0]);
  if (!initials(is).some((letter) => initials(was).includes(letter))) return false;
  const [short, long] = [was, is].map(lettersIn).sort((one, other) => one.length - other.length);
  const isWithin = new RegExp([...short].join('.*'), 'u').test(long);
  return isWithin || [...short].sort().join() === [...long].sort().join();
}
