import { lettersIn } from './describe';
import { isGroup, isSame } from './merge';
import { Told } from './product-nominees';
import { Own, Person } from './product-people';
import { isSelf, whoIs } from './who';

type Entries = Readonly<Record<string, unknown>>;

/** Somebody whose name was typed over another one. */
export interface Renamed {
  was: Person;
  is: Person;
}

/** Who stood before at the place of each one who is there `now`. Undefined for whoever has just come. */
export function formersOf(
  now: readonly Person[],
  before: readonly Person[],
): (Person | undefined)[] {
  const free = [...before];
  const formers = now.map((): Person | undefined => undefined);
  const match = (fits: (was: Person, is: Person, isPlace: boolean) => boolean) =>
    now.forEach((is, at) => {
      const found = formers[at] ? -1 : free.findIndex((was) => fits(was, is, was === before[at]));
      if (found >= 0) [formers[at]] = free.splice(found, 1);
    });
  const isCalledSo = (was: Person, is: Person) => whoIs(was) === whoIs(is);
  // Others may have left before them. Of a buyer, other things are told, elsewhere.
  match(
    (was, is, isPlace) =>
      isCalledSo(was, is) && isUnchanged(was, is) && (isPlace || isSelf(was) === isSelf(is)),
  );
  // Their relations may have been the wrong way round.
  match((was, is, isPlace) => isPlace && !!whoIs(is) && isCalledSo(was, is));
  const known = [...formers];
  match((was, is) => was.relationshipWithProposer === is.relationshipWithProposer);
  match((_, is, isPlace) => isPlace && !is.hasFixedRelation);
  return formers.map((was, at) => {
    const isNew = !!was && !known[at] && isTold(was) && !leftOf(was, now[at]).length;
    return isNew ? undefined : was;
  });
}

/** Whose name was typed over another one, with something left that was told of that one. */
export function renamedIn(now: readonly Person[], before: readonly Person[]): Renamed[] {
  const all = formersOf(now, before).flatMap((was, at) => (was ? [{ was, is: now[at] }] : []));
  const buyer = all.find(({ is }) => isSelf(is));
  return all.filter(
    (one) =>
      isAnotherName(one.was, one.is) && leftOf(one.was, one.is).length && !hasFollowed(one, buyer),
  );
}

/** Forms let a family have the last name of whoever buys: nobody has typed that. */
function hasFollowed({ was, is }: Renamed, buyer?: Renamed): boolean {
  const isLike = (one: Told, other: Told) => lettersIn(one.lastName) === lettersIn(other.lastName);
  return (
    !!buyer &&
    is !== buyer.is &&
    lettersIn(was.firstName) === lettersIn(is.firstName) &&
    isLike(was, buyer.was) &&
    isLike(is, buyer.is)
  );
}

/**
 * Who was typed, and stands at another place already. Not every form that asks for the name asks for the birth date, too:
 * `isOther`, with that of somebody else. Else it may be a namesake.
 */
export function twiceIn(
  now: readonly Person[],
  before: readonly Person[],
  isOther = false,
): Person | undefined {
  const formers = formersOf(now, before);
  return now.find((is, at) => {
    const was = formers[at];
    if (was && whoIs(was) === whoIs(is)) return false;
    const isDateLeft = isOther && !!was && was.dateOfBirth === is.dateOfBirth;
    const name = wordsOf(is).join('');
    return now.some(
      (other) =>
        other !== is &&
        !!name &&
        name === wordsOf(other).join('') &&
        (isDateLeft || (!!is.dateOfBirth && is.dateOfBirth === other.dateOfBirth)),
    );
  });
}

/** Somebody else stands there now: what only the one before could tell, and was left as it was, is nobody's. */
export function forget(renamed: readonly Renamed[]): void {
  const left = renamed.flatMap(({ was, is }) => leftOf(was, is));
  for (const { names, none, part } of left) {
    for (const name of names.flat()) {
      const value = (part as Entries)[name];
      // '' erases it in the saved quote, too.
      const empty = (none as Entries)[name] ?? (typeof value === 'string' ? '' : undefined);
      Object.assign(part, { [name]: structuredClone(empty) });
    }
  }
}

/** Nobody can know it. But a slip or a fuller name is a correction, as long as nothing else says otherwise. */
function isAnotherName(was: Told, is: Told): boolean {
  const [before, now] = [was, is].map(wordsOf);
  if (!before.length || !now.length || before.join('') === now.join('')) return false;
  const isAlike = (name: 'dateOfBirth' | 'gender') =>
    !was[name] || !is[name] || was[name] === is[name];
  const isSure = isAlike('dateOfBirth') && isAlike('gender');
  return !isSure || !(isFuller(before, now) || isFuller(now, before) || isSlip(before, now));
}

function wordsOf({ firstName = '', lastName = '' }: Told): string[] {
  return `${firstName} ${lastName}`.split(/\s+/).map(lettersIn).filter(Boolean);
}

function isFuller(words: readonly string[], name: readonly string[]): boolean {
  return name.every((word) => words.includes(word));
}

/** One letter more, less, or another one. */
function isSlip(before: readonly string[], now: readonly string[]): boolean {
  const [one, other] = [before, now].map((words) => words.join(''));
  const at = [...one].findIndex((letter, place) => letter !== other[place]);
  const [rest, others] = [one, other].map((name) => name.slice(at < 0 ? one.length : at));
  return rest.slice(1) === others.slice(1) || rest === others.slice(1) || rest.slice(1) === others;
}

/** The details of somebody that still say what they said of the one before. */
function leftOf(was: Person, is: Person): Own[] {
  const left = is.own.map(({ names, none, part }, at) => {
    const [now, before, empty] = [part, was.own[at]?.part, none] as Entries[];
    const isAnswered = (name: string, of = now) =>
      !isSame(of?.[name], undefined) && !isSame(of?.[name], empty[name]);
    // Of several answers that are kept as a whole, only one may have changed. A form writes "No" where nothing was told.
    const isLeft = (name: string) =>
      isWhole(now[name]) ||
      isSame(now[name], before?.[name]) ||
      !(isAnswered(name) || isAnswered(name, before));
    return {
      part,
      none,
      names: names.filter((list) => list.every(isLeft) && list.some((name) => isAnswered(name))),
    };
  });
  return left.filter(({ names }) => names.length);
}

function isWhole(value: unknown): boolean {
  return isGroup(value) || Array.isArray(value);
}

function isTold(one: Person): boolean {
  return leftOf(one, one).length > 0;
}

function isUnchanged(was: Person, is: Person): boolean {
  return is.own.every(({ names, part }, at) => {
    const [now, before] = [part, was.own[at]?.part] as Entries[];
    return names.flat().every((name) => isSame(now[name], before?.[name]));
  });
}
