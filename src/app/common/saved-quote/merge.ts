import { normalizeText } from '../product/describe';

/** What one side has made of a value since both had the same. */
export interface Change<T> {
  previous: T;
  current: T;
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
const PIN_CODE_KEY = /^(.*?)(address)?pin_?code$/i;
const ADDRESS_KEY = /^(city|address(line)?(1|one))$/i;
/** Another city may lie in another state. */
const STATE_KEY = /^(.*)state$/i;
const CITY_KEY = /^city$/i;

/**
 * Mine, with what somebody else has changed meanwhile. Nothing is guessed: each side is compared with itself only, as a
 * back end writes things in its own way. `theirValue`: what is theirs now, in the terms of mine.
 */
export function merge<T>(
  mine: Change<T>,
  theirs: Change<T>,
  theirValue = theirs.current,
): Merged<T> {
  const conflicts: string[] = [];
  const value = structuredClone(mergeParts(mine, theirs, theirValue, []) as T);
  return { value, conflicts };

  function mergeParts(
    mine: Change<unknown>,
    theirs: Change<unknown>,
    theirValue: unknown,
    path: readonly string[],
  ): unknown {
    const mergePart = (key: string) =>
      mergeParts(getPartChange(mine, key), getPartChange(theirs, key), getPart(theirValue, key), [
        ...path,
        key,
      ]);
    if ([mine.current, theirs.current, theirValue].every(isPlainObject)) {
      const keys = Object.keys({
        ...(mine.current as PlainObject),
        ...(theirValue as PlainObject),
      });
      const parts = keys.map((key) => {
        const part = isKeyStale(key, mine, theirs) ? getPart(theirValue, key) : mergePart(key);
        return [key, part] as const;
      });
      return Object.fromEntries(parts.filter(([, part]) => part !== undefined));
    }
    const lists = [mine.current, theirs.previous, theirs.current, theirValue]; // both may have corrected the same name since
    if (areSamePeople(lists)) return lists[0].map((_, index) => mergePart(String(index)));

    if (isEqual(theirs.previous, theirs.current)) return mine.current;
    // A reply leaves out what was taken back. But without the insured people, it is only incomplete.
    const isIncomplete = path.length === 1 && hasPeople(theirValue);
    const acceptedValue =
      isEmpty(theirs.current) && !isIncomplete ? emptyLike(mine.current) : theirValue;
    if (isEqual(mine.previous, mine.current)) return acceptedValue;
    if (isEqualNormalized(mine.current, acceptedValue)) return mine.current;
    conflicts.push(path.join('.'));
    return acceptedValue;
  }
}

/** What a reply tells, and in its gaps what is known here: of each of its people, that of the same person. */
export function fillGaps<T>(reply: T, knownValue: unknown): T {
  if (isPlainObject(reply) && isPlainObject(knownValue)) {
    const keys = Object.keys({ ...knownValue, ...reply });
    const parts = keys.map((key) => {
      const knownPart = isKeyOutdated(key, reply, knownValue) ? undefined : knownValue[key];
      return [key, fillGaps(getPart(reply, key), knownPart)] as const;
    });
    return Object.fromEntries(parts.filter(([, part]) => part !== undefined)) as T;
  }
  const lists = [reply, knownValue];
  if (areObjectLists(lists)) {
    // A reply may leave out whose son somebody is, too.
    const haveRelations = lists
      .flat()
      .every((entry) => / \S/.test(matchingFieldsText(entry as PlainObject, RELATION_KEYS)));
    const identify = (list: readonly PlainObject[]) => identitiesOf(list, haveRelations);
    const [replyIdentities, knownIdentities] = lists.map(identify);
    return lists[0].map((entry, index) => {
      // Those who can't be told apart stay at their places.
      const knownIndex = [index, ...knownIdentities.keys()].find((otherIndex) =>
        isSamePerson(replyIdentities[index], knownIdentities[otherIndex]),
      );
      return knownIndex === undefined ? entry : fillGaps(entry, lists[1][knownIndex]);
    }) as T;
  }
  return reply === undefined || reply === '' ? ((knownValue ?? reply) as T) : reply;
}

/** The same change, made to something else. */
export function applyChange<T>(change: Change<T>, value: T): T {
  return merge(change, { previous: change.previous, current: value }).value;
}

/**
 * The saved quote as it was, with what it has of the `sentRecord` record by now: nobody else has changed that. Back ends write
 * names and addresses in other capitals and signs.
 */
export function withSentChanges<T>(sentRecord: unknown, theirs: Change<T>): T {
  const { previous, current } = theirs;
  const mergePart = (key: string) =>
    withSentChanges(getPart(sentRecord, key), getPartChange(theirs, key));
  if (isPlainObject(sentRecord) && isPlainObject(current)) {
    const parts = Object.keys({ ...previous, ...current }).map(
      (key) => [key, mergePart(key)] as const,
    );
    return Object.fromEntries(parts.filter(([, part]) => part !== undefined)) as T;
  }
  if (Array.isArray(sentRecord) && Array.isArray(current) && sentRecord.length === current.length) {
    return current.map((_, index) => mergePart(String(index))) as T;
  }
  const isOmitted = isEmpty(current) && !isEqualNormalized(sentRecord, previous); // a reply tells nothing of what was changed here
  return isEqualNormalized(sentRecord, current) || isOmitted ? current : previous;
}

/** Whether they say the same. What is empty may be left out. */
export function isEqual(value: unknown, otherValue: unknown): boolean {
  return serialize(value) === serialize(otherValue);
}

/** Also true of what is only written in another way. */
function isEqualNormalized(value: unknown, otherValue: unknown): boolean {
  return normalizeText(serialize(value)) === normalizeText(serialize(otherValue));
}

/** Longer texts are the contents of files. */
const LONG_TEXT_LENGTH = 2000;

/** For comparisons only: there would be no room in the session store for a second copy of a file. */
export function withShortenedTexts<T>(value: T): T {
  return JSON.parse(JSON.stringify(value, (_, part: unknown) => shortenLongText(part))) as T;
}

function shortenLongText(value: unknown): unknown {
  if (typeof value !== 'string' || value.length < LONG_TEXT_LENGTH) return value;
  let hash = value.length;
  for (let index = 0; index < value.length; index++)
    hash = (Math.imul(hash, 31) + value.charCodeAt(index)) | 0;
  return `${value.length} ${hash}`;
}

function serialize(value: unknown): string {
  const replacePart = (_: string, part: unknown) => {
    if (!isPlainObject(part)) return isEmpty(part) ? undefined : shortenLongText(part);
    const filledEntries = Object.entries(part).filter(([, value]) => !isEmpty(value));
    return Object.fromEntries(filledEntries.sort(([a], [b]) => (a < b ? -1 : 1)));
  };
  return isEmpty(value) ? '' : JSON.stringify(value, replacePart);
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
    list.some(
      (entry) => isPlainObject(entry) && /relation/i.test(matchingFieldsText(entry, PERSON_KEYS)),
    )
  );
}

function isKeyOutdated(key: string, reply: PlainObject, knownValues: PlainObject): boolean {
  const hasChanged = (otherKey: string) =>
    !isEmpty(reply[otherKey]) && !isEqualNormalized(reply[otherKey], knownValues[otherKey]);
  return Object.keys(reply).some((otherKey) => dependsOn(key, otherKey) && hasChanged(otherKey));
}

function dependsOn(key: string, otherKey: string): boolean {
  const hasSamePrefix = (pattern: RegExp, otherPattern: RegExp) => {
    const prefix = pattern.exec(key)?.[1];
    return (
      prefix !== undefined &&
      otherKey.startsWith(prefix) &&
      otherPattern.test(otherKey.slice(prefix.length))
    );
  };
  return (
    hasSamePrefix(PIN_CODE_KEY, ADDRESS_KEY) ||
    hasSamePrefix(STATE_KEY, CITY_KEY) ||
    DEPENDENT_KEYS.some(
      ([pattern, otherPattern]) => pattern.test(key) && otherPattern.test(otherKey),
    )
  );
}

/** Nobody has ever told it there, nor changed it here: it was known beside what they have changed. */
function isKeyStale(
  key: string,
  mine: Change<unknown>,
  { current, previous }: Change<unknown>,
): boolean {
  const isUnknown = [current, previous].every((version) => isEmpty(getPart(version, key)));
  if (!isUnknown || !isPlainObject(current) || !isPlainObject(previous)) return false;
  return (
    isEqual(getPart(mine.previous, key), getPart(mine.current, key)) &&
    isKeyOutdated(key, current, previous)
  );
}

function areObjectLists(lists: readonly unknown[]): lists is readonly (readonly PlainObject[])[] {
  return lists.every((list) => Array.isArray(list) && list.every(isPlainObject));
}

/** Otherwise what is said of one would come to somebody else. */
function areSamePeople(lists: readonly unknown[]): lists is readonly (readonly PlainObject[])[] {
  if (!areObjectLists(lists)) return false;
  const [firstIdentities, ...otherIdentities] = lists.map((list: readonly PlainObject[]) =>
    identitiesOf(list),
  );
  return otherIdentities.every(
    (identities) =>
      identities.length === firstIdentities.length &&
      identities.every((identity, index) => isSamePerson(identity, firstIdentities[index])),
  );
}

function isSamePerson(identity: Identity, otherIdentity?: Identity): boolean {
  if (!identity.nameKey || !otherIdentity) return false;
  return (
    identity.nameKey === otherIdentity.nameKey ||
    (!!identity.birthKey && identity.birthKey === otherIdentity.birthKey)
  );
}

/** Each tells somebody apart from all others in the list, so that the other one can be corrected. */
interface Identity {
  nameKey: string;
  /** With the relation. '' for twins. */
  birthKey: string;
}

function identitiesOf(list: readonly PlainObject[], areRelated = true): Identity[] {
  const names = list.map((entry) =>
    matchingFieldsText(entry, areRelated ? PERSON_KEYS : NAME_KEYS),
  );
  const birthDates = list.map((entry) => matchingFieldsText(entry, BIRTH_DATE_KEY));
  const relations = list.map((entry) =>
    areRelated ? matchingFieldsText(entry, RELATION_KEYS) : '',
  );
  const isUniqueName = (name: string) => /firstName \S/i.test(name) && isUnique(name, names);
  return list.map((_, index) => ({
    nameKey: isUniqueName(names[index]) ? names[index] : names[index] + birthDates[index],
    birthKey:
      /\d/.test(birthDates[index]) && isUnique(birthDates[index], birthDates)
        ? relations[index] + birthDates[index]
        : '',
  }));
}

function isUnique(text: string, texts: readonly string[]): boolean {
  return texts.indexOf(text) === texts.lastIndexOf(text);
}

/** Some back ends keep it within a part of the entry. */
function matchingFieldsText(entry: PlainObject, keyPattern: RegExp): string {
  const parts = [entry, ...Object.values(entry).filter(isPlainObject)];
  const isPerson = (part: PlainObject) => Object.keys(part).some((key) => PERSON_KEYS.test(key));
  return Object.entries(parts.find(isPerson) ?? {})
    .filter(([key]) => keyPattern.test(key))
    .map(([key, text]) => `${key} ${normalizeText(text as string | undefined)}`)
    .sort()
    .join();
}

function getPart(whole: unknown, key: string): unknown {
  return (whole as PlainObject | undefined)?.[key];
}

function getPartChange({ current, previous }: Change<unknown>, key: string): Change<unknown> {
  return { previous: getPart(previous, key), current: getPart(current, key) };
}

export function isPlainObject(value: unknown): value is PlainObject {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}
