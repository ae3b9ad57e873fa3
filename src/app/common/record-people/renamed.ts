import { normalizeText } from '../product/describe';
import { PersonDetails } from '../product/product-nominees';
import { Party } from '../product/product-people';
import { isSelf, nameOf } from './people';
import { previousEntries } from './previous-entries';

/** Somebody whose name was typed over another one. */
export interface Renamed {
  was: Party;
  is: Party;
}

/** Whose name was typed over another one that may be somebody else's. */
export function renamedIn(now: readonly Party[], before: readonly Party[]): Renamed[] {
  const formers = isSameFamily(now, before) ? before : previousEntries(now, before);
  const buyer = before.find(isSelf);
  return now.flatMap((is, at) => {
    const was = (isSelf(is) && buyer) || formers[at]; // another one may buy now of those who were there
    return was && mayBeAnother(was, is) ? [{ was, is }] : [];
  });
}

/** What the pages of a sale say of them. '' when nobody was renamed. */
export function renamedInWords(renamed: readonly Renamed[]): string {
  const names = renamed.map(({ was, is }) => `${nameOf(was)} is now ${nameOf(is)}. `);
  return names.length
    ? `${names.join('')}All other details are the same as before. Check them`
    : '';
}

/** Then each stands at the same place as before, and two sons may have got each other's names. Whoever has no name yet is new. */
function isSameFamily(now: readonly Party[], before: readonly Party[]): boolean {
  const relations = [now, before].map((people) =>
    people.map((one) => one.relationshipWithProposer).join(),
  );
  return relations[0] === relations[1] && now.every(({ firstName }) => firstName);
}

/** Nobody can know it. But most often, "Mohd" and "Mohammed", born on the same day, are the same person. */
function mayBeAnother(was: PersonDetails, is: PersonDetails): boolean {
  const [before, now] = [was, is].map((one) => normalizeText(nameOf(one)));
  if (!before || !now || before === now) return false;
  const isAlike = (name: 'dateOfBirth' | 'gender') =>
    !was[name] || !is[name] || was[name] === is[name];
  return !(
    (isSwapped(was, is) || isRespelled(was.firstName, is.firstName)) &&
    isAlike('dateOfBirth') &&
    isAlike('gender')
  );
}

/** "Mehta Arvind" */
function isSwapped(...both: PersonDetails[]): boolean {
  const [was, is] = both.map((one) => nameOf(one).split(/\s+/).map(normalizeText).sort().join());
  return was === is;
}

/**
 * The one rule for a correction: letters are missing, one is wrong, some have changed places, or the consonants are the same.
 * With another initial it is another name: Mohan isn't Rohan. Where there was none, or is none yet, none is another one.
 */
export function isRespelled(was = '', is = ''): boolean {
  const [short, long] = [was, is]
    .map((name) => [...normalizeText(name)])
    .sort((one, other) => one.length - other.length);
  const [before, now] = [was, is].map(
    (name): string[] => name.toLowerCase().match(/(?<!\S)\p{L}/gu) ?? [],
  );
  if (!short.length) return true;
  if (!now.some((initial) => before.includes(initial))) return false;
  const found = long.reduce((at, letter) => (letter === short[at] ? at + 1 : at), 0);
  const isMixedUp = [...short].sort().join() === [...long].sort().join();
  if (found === short.length || isMixedUp) return true;
  const wrong = long.filter((letter, at) => letter !== short[at]);
  const isSlip = wrong.length === 1 || consonantsIn(was) === consonantsIn(is);
  return isSlip && before.join() === now.join();
}

/** As they are heard: "Laxmi" and "Lakshmi" have the same, "Mohan" and "Meena" haven't. */
function consonantsIn(name: string): string {
  return normalizeText(name)
    .replaceAll('x', 'ks')
    .replace(/(.)\1+/g, '$1')
    .replace(/(?<=[^aeiou])h|\B(?:[aeiou]|[hwy](?![aeiou]))/g, '');
}
