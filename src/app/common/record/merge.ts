import { lettersIn } from './describe';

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

type Group = Readonly<Record<string, unknown>>;

/** What tells people apart, and illnesses and recorded answers, under the names that back ends have for it. */
const CALLED = /^(first|last)Name$|^nameOfIllness$|^questionNumber$/i;
const RELATION = /relationshipWithProposer$/i;
const WHO = new RegExp(`${CALLED.source}|${RELATION.source}`, 'i');
const BORN = /^dateOfBirth$/i;

/** What is only known beside the same other entry, as another price has other taxes. */
const FOLLOWS: readonly (readonly [what: RegExp, other: RegExp])[] = [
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
    if ([mine.is, theirs.is, told].every(isGroup)) {
      const names = Object.keys({ ...(mine.is as Group), ...(told as Group) });
      const parts = names.map((name) => {
        const part = isLeftBehind(name, mine, theirs) ? partOf(told, name) : within(name);
        return [name, part] as const;
      });
      return Object.fromEntries(parts.filter(([, part]) => part !== undefined));
    }
    const lists = [mine.is, theirs.was, theirs.is, told]; // both may have corrected the same name since
    if (areSamePeople(lists)) return lists[0].map((_, at) => within(String(at)));

    if (isSame(theirs.was, theirs.is)) return mine.is;
    // A reply leaves out what was taken back. But without the insured people, it is only incomplete.
    const isIncomplete = path.length === 1 && hasPeople(told);
    const taken = isEmpty(theirs.is) && !isIncomplete ? emptied(mine.is) : told;
    if (isSame(mine.was, mine.is)) return taken;
    if (isAlike(mine.is, taken)) return mine.is;
    conflicts.push(path.join('.'));
    return taken;
  }
}

/** What a reply tells, and in its gaps what is known here: of each of its people, that of the same person. */
export function withKnown<T>(reply: T, known: unknown): T {
  if (isGroup(reply) && isGroup(known)) {
    const names = Object.keys({ ...known, ...reply });
    const parts = names.map((name) => {
      const before = isOutdated(name, reply, known) ? undefined : known[name];
      return [name, withKnown(partOf(reply, name), before)] as const;
    });
    return Object.fromEntries(parts.filter(([, part]) => part !== undefined)) as T;
  }
  const lists = [reply, known];
  if (areGroups(lists)) {
    // A reply may leave out whose son somebody is, too.
    const areRelated = lists.flat().every((one) => / \S/.test(told(one as Group, RELATION)));
    const who = (list: readonly Group[]) => whoTheyAre(list, areRelated);
    const [people, before] = lists.map(who);
    return lists[0].map((one, at) => {
      // Those who can't be told apart stay at their places.
      const place = [at, ...before.keys()].find((of) => isSamePerson(people[at], before[of]));
      return place === undefined ? one : withKnown(one, lists[1][place]);
    }) as T;
  }
  return reply === undefined || reply === '' ? ((known ?? reply) as T) : reply;
}

/** The same change, made to something else. */
export function applied<T>(change: Change<T>, to: T): T {
  return merge(change, { was: change.was, is: to }).value;
}

/**
 * The saved quote as it was, with what it has of the `sent` record by now: nobody else has changed that. Back ends write
 * names and addresses in other capitals and signs.
 */
export function withSent<T>(sent: unknown, theirs: Change<T>): T {
  const { was, is } = theirs;
  const within = (name: string) => withSent(partOf(sent, name), changeOf(theirs, name));
  if (isGroup(sent) && isGroup(is)) {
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
export function isSame(one: unknown, other: unknown): boolean {
  return textOf(one) === textOf(other);
}

/** Also true of what is only written in another way. */
function isAlike(one: unknown, other: unknown): boolean {
  return lettersIn(textOf(one)) === lettersIn(textOf(other));
}

/** Longer texts are the contents of files. */
const LONG = 2000;

/** For comparisons only: there would be no room in the session store for a second copy of a file. */
export function inBrief<T>(value: T): T {
  return JSON.parse(JSON.stringify(value, (_, part: unknown) => briefOf(part))) as T;
}

function briefOf(part: unknown): unknown {
  if (typeof part !== 'string' || part.length < LONG) return part;
  let sum = part.length;
  for (let at = 0; at < part.length; at++) sum = (Math.imul(sum, 31) + part.charCodeAt(at)) | 0;
  return `${part.length} ${sum}`;
}

function textOf(value: unknown): string {
  const parts = (_: string, part: unknown) => {
    if (!isGroup(part)) return isEmpty(part) ? undefined : briefOf(part);
    const told = Object.entries(part).filter(([, one]) => !isEmpty(one));
    return Object.fromEntries(told.sort(([a], [b]) => (a < b ? -1 : 1)));
  };
  return isEmpty(value) ? '' : JSON.stringify(value, parts);
}

function isEmpty(value: unknown): boolean {
  if (Array.isArray(value)) return !value.length;
  if (isGroup(value)) return Object.values(value).every(isEmpty);
  return value === undefined || value === null || value === '';
}

function emptied(value: unknown): unknown {
  if (typeof value === 'string') return '';
  return Array.isArray(value) ? [] : undefined;
}

function hasPeople(list: unknown): boolean {
  return (
    Array.isArray(list) && list.some((one) => isGroup(one) && /relation/i.test(told(one, WHO)))
  );
}

function isOutdated(name: string, told: Group, known: Group): boolean {
  const isOther = (one: string) => !isEmpty(told[one]) && !isAlike(told[one], known[one]);
  return Object.keys(told).some((one) => follows(name, one) && isOther(one));
}

function follows(name: string, other: string): boolean {
  const isOfSame = (what: RegExp, line: RegExp) => {
    const whose = what.exec(name)?.[1];
    return whose !== undefined && other.startsWith(whose) && line.test(other.slice(whose.length));
  };
  return (
    isOfSame(PIN_CODE, ADDRESS) ||
    isOfSame(STATE, CITY) ||
    FOLLOWS.some(([what, which]) => what.test(name) && which.test(other))
  );
}

/** Nobody has ever told it there, nor changed it here: it was known beside what they have changed. */
function isLeftBehind(name: string, mine: Change<unknown>, { is, was }: Change<unknown>): boolean {
  const isUntold = [is, was].every((one) => isEmpty(partOf(one, name)));
  if (!isUntold || !isGroup(is) || !isGroup(was)) return false;
  return isSame(partOf(mine.was, name), partOf(mine.is, name)) && isOutdated(name, is, was);
}

function areGroups(lists: readonly unknown[]): lists is readonly (readonly Group[])[] {
  return lists.every((list) => Array.isArray(list) && list.every(isGroup));
}

/** Otherwise what is said of one would come to somebody else. */
function areSamePeople(lists: readonly unknown[]): lists is readonly (readonly Group[])[] {
  if (!areGroups(lists)) return false;
  const [first, ...others] = lists.map((list: readonly Group[]) => whoTheyAre(list));
  return others.every(
    (list) => list.length === first.length && list.every((one, at) => isSamePerson(one, first[at])),
  );
}

function isSamePerson(one: Who, other?: Who): boolean {
  if (!one.name || !other) return false;
  return one.name === other.name || (!!one.born && one.born === other.born);
}

/** Each tells somebody apart from all others in the list, so that the other one can be corrected. */
interface Who {
  name: string;
  /** With the relation. '' for twins. */
  born: string;
}

function whoTheyAre(list: readonly Group[], areRelated = true): Who[] {
  const names = list.map((one) => told(one, areRelated ? WHO : CALLED));
  const births = list.map((one) => told(one, BORN));
  const relations = list.map((one) => (areRelated ? told(one, RELATION) : ''));
  const isOwn = (name: string) => /firstName \S/i.test(name) && isOnce(name, names);
  return list.map((_, at) => ({
    name: isOwn(names[at]) ? names[at] : names[at] + births[at],
    born: /\d/.test(births[at]) && isOnce(births[at], births) ? relations[at] + births[at] : '',
  }));
}

function isOnce(text: string, texts: readonly string[]): boolean {
  return texts.indexOf(text) === texts.lastIndexOf(text);
}

/** Some back ends keep it within a part of the entry. */
function told(entry: Group, wanted: RegExp): string {
  const parts = [entry, ...Object.values(entry).filter(isGroup)];
  const isPerson = (part: Group) => Object.keys(part).some((name) => WHO.test(name));
  return Object.entries(parts.find(isPerson) ?? {})
    .filter(([name]) => wanted.test(name))
    .map(([name, text]) => `${name} ${lettersIn(text as string | undefined)}`)
    .sort()
    .join();
}

function partOf(whole: unknown, name: string): unknown {
  return (whole as Group | undefined)?.[name];
}

function changeOf({ is, was }: Change<unknown>, name: string): Change<unknown> {
  return { was: partOf(was, name), is: partOf(is, name) };
}

export function isGroup(value: unknown): value is Group {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}
