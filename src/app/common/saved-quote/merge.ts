import { normalizeText } from '../product/describe';

/** What one side has made of a value since both had the same. */
export interface Change<T> {
  was: T;
  is: T;
}

export interface Merged<T> {
  value: T;
  /** The names in the record of what both have changed, each in another way. There, the value is theirs. */
  conflicts: readonly string[];
}

type PlainObject = Readonly<Record<string, unknown>>;

/** What tells people apart, and illnesses and recorded answers, under the names that back ends have for it. */
const NAME_KEYS = /^(first|last)Name$|^nameOfIllness$|^questionNumber$/i;
const RELATION_KEYS = /relationshipWithProposer$/i;
const PERSON_KEYS = new RegExp(`${NAME_KEYS.source}|${RELATION_KEYS.source}`, 'i');
const BIRTH_DATE_KEY = /^dateOfBirth$/i;

/** What is only known beside the same other entry, as another price has other taxes. */
const DEPENDENT_KEYS: readonly (readonly [what: RegExp, other: RegExp])[] = [
  [/^heightIn/, /^height$/],
  [/^nominee(gender|relation|dob|dateOfBirth)|WithNominee$/i, /^nominee?(first|last)?name$/i],
  [/^(policy_?)?(expiry|end)_?date$/i, /start_?date$/i],
  [/^upload/, /fileName$/i],
  [/^value$|SubQuestions$/, /^answer$/],
  [/^registrationState$/, /^carRegisteredCity$/],
  [/^healthAndWellnessCover$/, /^isHealthNWellness/],
  [/gst$|tax|discount$|premium$/i, /^(final)?premium$/i],
];

/** Another address has another PIN code. Whose it is stands in front: "nomineeCity" */
const PIN_CODE = /^(.*?)(address)?pin_?code$/i;
const ADDRESS = /^(city|address(line)?(1|one))$/i;
/** Another city may lie in another state. */
const STATE = /^(.*)state$/i;
const CITY = /^city$/i;

/**
 * Mine, with what somebody else has changed meanwhile. Nothing is guessed: each side is compared with itself only, as a
 * back end writes things in its own way. `told`: what is theirs now, in the terms of mine.
 */
export function merge<T>(mine: Change<T>, theirs: Change<T>, told = theirs.is): Merged<T> {
  const conflicts: string[] = [];
  const value = structuredClone(join(mine, theirs, told, []) as T);
  return { value, conflicts };

  function join(
    mine: Change<unknown>,
    theirs: Change<unknown>,
    told: unknown,
    path: readonly string[],
  ): unknown {
    const within = (name: string) =>
      join(changeOf(mine, name), changeOf(theirs, name), partOf(told, name), [...path, name]);
    if ([mine.is, theirs.is, told].every(isPlainObject)) {
      const names = Object.keys({ ...(mine.is as PlainObject), ...(told as PlainObject) });
      const parts = names.map((name) => {
        const part = isStale(name, mine, theirs) ? partOf(told, name) : within(name);
        return [name, part] as const;
      });
      return Object.fromEntries(parts.filter(([, part]) => part !== undefined));
    }
    const lists = [mine.is, theirs.was, theirs.is, told]; // both may have corrected the same name since
    if (areSamePeople(lists)) return lists[0].map((_, at) => within(String(at)));

    if (isEqual(theirs.was, theirs.is)) return mine.is;
    // A reply leaves out what was taken back. But without the insured people, it is only incomplete.
    const isIncomplete = path.length === 1 && hasPeople(told);
    const taken = isEmpty(theirs.is) && !isIncomplete ? emptyLike(mine.is) : told;
    if (isEqual(mine.was, mine.is)) return taken;
    if (isAlike(mine.is, taken)) return mine.is;
    conflicts.push(path.join('.'));
    return taken;
  }
}

/** What a reply tells, and in its gaps what is known here: of each of its people, that of the same person. */
export function fillGaps<T>(reply: T, known: unknown): T {
  if (isPlainObject(reply) && isPlainObject(known)) {
    const names = Object.keys({ ...known, ...reply });
    const parts = names.map((name) => {
      const before = isOutdated(name, reply, known) ? undefined : known[name];
      return [name, fillGaps(partOf(reply, name), before)] as const;
    });
    return Object.fromEntries(parts.filter(([, part]) => part !== undefined)) as T;
  }
  const lists = [reply, known];
  if (areGroups(lists)) {
    // A reply may leave out whose son somebody is, too.
    const areRelated = lists
      .flat()
      .every((one) => / \S/.test(detailsOf(one as PlainObject, RELATION_KEYS)));
    const who = (list: readonly PlainObject[]) => identitiesOf(list, areRelated);
    const [people, before] = lists.map(who);
    return lists[0].map((one, at) => {
      // Those who can't be told apart stay at their places.
      const place = [at, ...before.keys()].find((of) => isSamePerson(people[at], before[of]));
      return place === undefined ? one : fillGaps(one, lists[1][place]);
    }) as T;
  }
  return reply === undefined || reply === '' ? ((known ?? reply) as T) : reply;
}

/** The same change, made to something else. */
export function applyChange<T>(change: Change<T>, to: T): T {
  return merge(change, { was: change.was, is: to }).value;
}

/**
 * The saved quote as it was, with what it has of the `sent` record by now: nobody else has changed that. Back ends write
 * names and addresses in other capitals and signs.
 */
export function withOwnChanges<T>(sent: unknown, theirs: Change<T>): T {
  const { was, is } = theirs;
  const within = (name: string) => withOwnChanges(partOf(sent, name), changeOf(theirs, name));
  if (isPlainObject(sent) && isPlainObject(is)) {
    const parts = Object.keys({ ...was, ...is }).map((name) => [name, within(name)] as const);
    return Object.fromEntries(parts.filter(([, part]) => part !== undefined)) as T;
  }
  if (Array.isArray(sent) && Array.isArray(is) && sent.length === is.length) {
    return is.map((_, at) => within(String(at))) as T;
  }
  const isLeftOut = isEmpty(is) && !isAlike(sent, was); // a reply tells nothing of what was changed here
  return isAlike(sent, is) || isLeftOut ? is : was;
}

/** Whether they say the same. What is empty may be left out. */
export function isEqual(one: unknown, other: unknown): boolean {
  return textOf(one) === textOf(other);
}

/** Also true of what is only written in another way. */
function isAlike(one: unknown, other: unknown): boolean {
  return normalizeText(textOf(one)) === normalizeText(textOf(other));
}

/** Longer texts are the contents of files. */
const LONG_TEXT = 2000;

/** For comparisons only: there would be no room in the session store for a second copy of a file. */
export function withoutFiles<T>(value: T): T {
  return JSON.parse(JSON.stringify(value, (_, part: unknown) => shorten(part))) as T;
}

function shorten(part: unknown): unknown {
  if (typeof part !== 'string' || part.length < LONG_TEXT) return part;
  let sum = part.length;
  for (let at = 0; at < part.length; at++) sum = (Math.imul(sum, 31) + part.charCodeAt(at)) | 0;
  return `${part.length} ${sum}`;
}

function textOf(value: unknown): string {
  const parts = (_: string, part: unknown) => {
    if (!isPlainObject(part)) return isEmpty(part) ? undefined : shorten(part);
    const told = Object.entries(part).filter(([, one]) => !isEmpty(one));
    return Object.fromEntries(told.sort(([a], [b]) => (a < b ? -1 : 1)));
  };
  return isEmpty(value) ? '' : JSON.stringify(value, parts);
}

function isEmpty(value: unknown): boolean {
  if (Array.isArray(value)) return !value.length;
  if (isPlainObject(value)) return Object.values(value).every(isEmpty);
  return value === undefined || value === null || value === '';
}

function emptyLike(value: unknown): unknown {
  if (typeof value === 'string') return '';
  return Array.isArray(value) ? [] : undefined;
}

function hasPeople(list: unknown): boolean {
  return (
    Array.isArray(list) &&
    list.some((one) => isPlainObject(one) && /relation/i.test(detailsOf(one, PERSON_KEYS)))
  );
}

function isOutdated(name: string, told: PlainObject, known: PlainObject): boolean {
  const isOther = (one: string) => !isEmpty(told[one]) && !isAlike(told[one], known[one]);
  return Object.keys(told).some((one) => dependsOn(name, one) && isOther(one));
}

function dependsOn(name: string, other: string): boolean {
  const isOfSame = (what: RegExp, line: RegExp) => {
    const whose = what.exec(name)?.[1];
    return whose !== undefined && other.startsWith(whose) && line.test(other.slice(whose.length));
  };
  return (
    isOfSame(PIN_CODE, ADDRESS) ||
    isOfSame(STATE, CITY) ||
    DEPENDENT_KEYS.some(([what, which]) => what.test(name) && which.test(other))
  );
}

/** Nobody has ever told it there, nor changed it here: it was known beside what they have changed. */
function isStale(name: string, mine: Change<unknown>, { is, was }: Change<unknown>): boolean {
  const isUntold = [is, was].every((one) => isEmpty(partOf(one, name)));
  if (!isUntold || !isPlainObject(is) || !isPlainObject(was)) return false;
  return isEqual(partOf(mine.was, name), partOf(mine.is, name)) && isOutdated(name, is, was);
}

function areGroups(lists: readonly unknown[]): lists is readonly (readonly PlainObject[])[] {
  return lists.every((list) => Array.isArray(list) && list.every(isPlainObject));
}

/** Otherwise what is said of one would come to somebody else. */
function areSamePeople(lists: readonly unknown[]): lists is readonly (readonly PlainObject[])[] {
  if (!areGroups(lists)) return false;
  const [first, ...others] = lists.map((list: readonly PlainObject[]) => identitiesOf(list));
  return others.every(
    (list) => list.length === first.length && list.every((one, at) => isSamePerson(one, first[at])),
  );
}

function isSamePerson(one: Identity, other?: Identity): boolean {
  if (!one.name || !other) return false;
  return one.name === other.name || (!!one.born && one.born === other.born);
}

/** Each tells somebody apart from all others in the list, so that the other one can be corrected. */
interface Identity {
  name: string;
  /** With the relation. '' for twins. */
  born: string;
}

function identitiesOf(list: readonly PlainObject[], areRelated = true): Identity[] {
  const names = list.map((one) => detailsOf(one, areRelated ? PERSON_KEYS : NAME_KEYS));
  const births = list.map((one) => detailsOf(one, BIRTH_DATE_KEY));
  const relations = list.map((one) => (areRelated ? detailsOf(one, RELATION_KEYS) : ''));
  const isOwn = (name: string) => /firstName \S/i.test(name) && isUnique(name, names);
  return list.map((_, at) => ({
    name: isOwn(names[at]) ? names[at] : names[at] + births[at],
    born: /\d/.test(births[at]) && isUnique(births[at], births) ? relations[at] + births[at] : '',
  }));
}

function isUnique(text: string, texts: readonly string[]): boolean {
  return texts.indexOf(text) === texts.lastIndexOf(text);
}

/** Some back ends keep it within a part of the entry. */
function detailsOf(entry: PlainObject, wanted: RegExp): string {
  const parts = [entry, ...Object.values(entry).filter(isPlainObject)];
  const isPerson = (part: PlainObject) => Object.keys(part).some((name) => PERSON_KEYS.test(name));
  return Object.entries(parts.find(isPerson) ?? {})
    .filter(([name]) => wanted.test(name))
    .map(([name, text]) => `${name} ${normalizeText(text as string | undefined)}`)
    .sort()
    .join();
}

function partOf(whole: unknown, name: string): unknown {
  return (whole as PlainObject | undefined)?.[name];
}

function changeOf({ is, was }: Change<unknown>, name: string): Change<unknown> {
  return { was: partOf(was, name), is: partOf(is, name) };
}

export function isPlainObject(value: unknown): value is PlainObject {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}
