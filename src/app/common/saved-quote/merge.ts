import { normalizeForComparison } from '../product/describe';

/** A value before and after a change, for example the saved quote before and after another user's change. */
export interface Change<T> {
  previous: T;
  current: T;
}

export interface MergeResult<T> {
  value: T;
  /**
   * The paths of values that were changed differently in `mine` and `theirs`, such as "home.city". The merged value has
   * the change from `theirs`.
   */
  conflicts: readonly string[];
}

type PlainObject = Readonly<Record<string, unknown>>;

/** Matches the names of fields that identify a person, an illness or an answer in a list. */
const NAME_KEYS = /^(first|last)Name$|^nameOfIllness$|^questionNumber$/i;
const RELATION_KEYS = /relationshipWithProposer$/i;
const IDENTIFYING_KEYS = new RegExp(`${NAME_KEYS.source}|${RELATION_KEYS.source}`, 'i');
const BIRTH_DATE_KEY = /^dateOfBirth$/i;

/**
 * Pairs of patterns for field names. A field that matches the first pattern is outdated once a field that matches the
 * second pattern changes. For example, taxes are outdated after a change of the premium.
 */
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

/**
 * Matches the name of a PIN code field, which is outdated once an address field with the same prefix changes:
 * "nomineePinCode" after "nomineeCity".
 */
const PIN_CODE_KEY = /^(.*?)(address)?pin_?code$/i;
const ADDRESS_KEY = /^(city|address(line)?(1|one))$/i;
/** Matches the name of a state field, which is outdated once the city with the same prefix changes. */
const STATE_KEY = /^(.*)state$/i;
const CITY_KEY = /^city$/i;

/**
 * Returns `mine.current` with the changes from `theirs`. To find the changes, each side is compared only with its own
 * previous version, because back ends may write the same value differently, for example in capitals. If the saved quote
 * omits details, pass a fuller version of `theirs.current` as `theirCompleteValue`.
 */
export function mergeChanges<T>(
  mine: Change<T>,
  theirs: Change<T>,
  theirCompleteValue = theirs.current,
): MergeResult<T> {
  const conflicts: string[] = [];
  const value = structuredClone(mergeParts(mine, theirs, theirCompleteValue, []) as T);
  return { value, conflicts };

  function mergeParts(
    mine: Change<unknown>,
    theirs: Change<unknown>,
    theirCompleteValue: unknown,
    path: readonly string[],
  ): unknown {
    const mergeProperty = (key: string) =>
      mergeParts(
        getPropertyChange(mine, key),
        getPropertyChange(theirs, key),
        getProperty(theirCompleteValue, key),
        [...path, key],
      );
    if ([mine.current, theirs.current, theirCompleteValue].every(isPlainObject)) {
      const keys = Object.keys({
        ...(mine.current as PlainObject),
        ...(theirCompleteValue as PlainObject),
      });
      const parts = keys.map((key) => {
        const part = isOwnFieldOutdated(key, mine, theirs)
          ? getProperty(theirCompleteValue, key)
          : mergeProperty(key);
        return [key, part] as const;
      });
      return Object.fromEntries(parts.filter(([, part]) => part !== undefined));
    }
    const lists = [mine.current, theirs.previous, theirs.current, theirCompleteValue];
    if (haveSameEntries(lists)) return lists[0].map((_, index) => mergeProperty(String(index)));

    if (isEqualIgnoringEmpty(theirs.previous, theirs.current)) return mine.current;
    // An empty value means that another user has removed the value from the saved quote. But if the whole list of
    // insured people is missing, the back end's reply is only incomplete.
    const isReplyIncomplete = path.length === 1 && hasEntryWithRelation(theirCompleteValue);
    const acceptedValue =
      isEmpty(theirs.current) && !isReplyIncomplete
        ? createEmptyValueLike(mine.current)
        : theirCompleteValue;
    if (isEqualIgnoringEmpty(mine.previous, mine.current)) return acceptedValue;
    if (hasEqualNormalizedText(mine.current, acceptedValue)) return mine.current;
    conflicts.push(path.join('.'));
    return acceptedValue;
  }
}

/**
 * Returns the back end's reply, with missing values filled in from `knownValue`. Lists are matched by person, because
 * their order may differ.
 */
export function fillReplyGaps<T>(reply: T, knownValue: unknown): T {
  if (isPlainObject(reply) && isPlainObject(knownValue)) {
    const keys = Object.keys({ ...knownValue, ...reply });
    const parts = keys.map((key) => {
      const knownPart = hasChangedDependency(key, reply, knownValue) ? undefined : knownValue[key];
      return [key, fillReplyGaps(getProperty(reply, key), knownPart)] as const;
    });
    return Object.fromEntries(parts.filter(([, part]) => part !== undefined)) as T;
  }
  const lists = [reply, knownValue];
  if (areObjectLists(lists)) {
    // Compare relations only if every person has one, because the reply may omit relations.
    const doAllHaveRelations = lists
      .flat()
      .every((entry) =>
        / \S/.test(serializeIdentifyingFields(entry as PlainObject, RELATION_KEYS)),
      );
    const identify = (list: readonly PlainObject[]) => createIdentities(list, doAllHaveRelations);
    const [replyIdentities, knownIdentities] = lists.map(identify);
    return lists[0].map((entry, index) => {
      // Try the same place in the other list first, because several people may match, for example twins without names.
      const knownIndex = [index, ...knownIdentities.keys()].find((otherIndex) =>
        isProbablySamePerson(replyIdentities[index], knownIdentities[otherIndex]),
      );
      return knownIndex === undefined ? entry : fillReplyGaps(entry, lists[1][knownIndex]);
    }) as T;
  }
  return reply === undefined || reply === '' ? ((knownValue ?? reply) as T) : reply;
}

/**
 * Returns `value` with the difference between `change.previous` and `change.current` applied. Parts of `value` that
 * already differ from `change.previous` stay as they are.
 */
export function applyChange<T>(change: Change<T>, value: T): T {
  return mergeChanges(change, { previous: change.previous, current: value }).value;
}

/**
 * Returns the previous saved quote, updated with the changes that this browser has sent and the back end has saved. If
 * the result differs from the current saved quote, another user has changed the quote. Capitals and punctuation are
 * ignored, because back ends change them.
 */
export function getQuoteWithoutOthersChanges<T>(
  sentRecord: unknown,
  savedQuoteChange: Change<T>,
): T {
  const { previous, current } = savedQuoteChange;
  const getPropertyWithSentChanges = (key: string) =>
    getQuoteWithoutOthersChanges(
      getProperty(sentRecord, key),
      getPropertyChange(savedQuoteChange, key),
    );
  if (isPlainObject(sentRecord) && isPlainObject(current)) {
    const parts = Object.keys({ ...previous, ...current }).map(
      (key) => [key, getPropertyWithSentChanges(key)] as const,
    );
    return Object.fromEntries(parts.filter(([, part]) => part !== undefined)) as T;
  }
  if (Array.isArray(sentRecord) && Array.isArray(current) && sentRecord.length === current.length) {
    return current.map((_, index) => getPropertyWithSentChanges(String(index))) as T;
  }
  const isOmitted = isEmpty(current) && !hasEqualNormalizedText(sentRecord, previous); // the reply omits a value that was changed in this browser
  return hasEqualNormalizedText(sentRecord, current) || isOmitted ? current : previous;
}

export function isEqualIgnoringEmpty(value: unknown, otherValue: unknown): boolean {
  return serializeFilledParts(value) === serializeFilledParts(otherValue);
}

/** Whether two values are equal, ignoring capitals, punctuation and empty values. */
function hasEqualNormalizedText(value: unknown, otherValue: unknown): boolean {
  return (
    normalizeForComparison(serializeFilledParts(value)) ===
    normalizeForComparison(serializeFilledParts(otherValue))
  );
}

/** Texts of at least this length are treated as the contents of files. */
const LONG_TEXT_LENGTH = 2000;

/**
 * Returns a copy for later comparisons, with hashes instead of the contents of files, because session storage has no
 * room for a second copy of a file.
 */
export function withHashedLongTexts<T>(value: T): T {
  return JSON.parse(JSON.stringify(value, (_, part: unknown) => hashIfLongText(part))) as T;
}

function hashIfLongText(value: unknown): unknown {
  if (typeof value !== 'string' || value.length < LONG_TEXT_LENGTH) return value;
  let hash = value.length;
  for (let index = 0; index < value.length; index++)
    hash = (Math.imul(hash, 31) + value.charCodeAt(index)) | 0;
  return `${value.length} ${hash}`;
}

function serializeFilledParts(value: unknown): string {
  const replacePart = (_: string, part: unknown) => {
    if (!isPlainObject(part)) return isEmpty(part) ? undefined : hashIfLongText(part);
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

function createEmptyValueLike(value: unknown): unknown {
  if (typeof value === 'string') return '';
  return Array.isArray(value) ? [] : undefined;
}

function hasEntryWithRelation(list: unknown): boolean {
  return (
    Array.isArray(list) &&
    list.some(
      (entry) =>
        isPlainObject(entry) &&
        /relation/i.test(serializeIdentifyingFields(entry, IDENTIFYING_KEYS)),
    )
  );
}

function hasChangedDependency(key: string, reply: PlainObject, knownValues: PlainObject): boolean {
  const hasChanged = (otherKey: string) =>
    !isEmpty(reply[otherKey]) && !hasEqualNormalizedText(reply[otherKey], knownValues[otherKey]);
  return Object.keys(reply).some(
    (otherKey) => dependsOnField(key, otherKey) && hasChanged(otherKey),
  );
}

function dependsOnField(key: string, otherKey: string): boolean {
  const matchesWithSamePrefix = (pattern: RegExp, otherPattern: RegExp) => {
    const prefix = pattern.exec(key)?.[1];
    return (
      prefix !== undefined &&
      otherKey.startsWith(prefix) &&
      otherPattern.test(otherKey.slice(prefix.length))
    );
  };
  return (
    matchesWithSamePrefix(PIN_CODE_KEY, ADDRESS_KEY) ||
    matchesWithSamePrefix(STATE_KEY, CITY_KEY) ||
    DEPENDENT_KEYS.some(
      ([pattern, otherPattern]) => pattern.test(key) && otherPattern.test(otherKey),
    )
  );
}

/**
 * Whether another user's change has made this user's value outdated, for example the PIN code after a change of the
 * city. Applies only to fields that the saved quote lacks. False if this user has just changed the value.
 */
function isOwnFieldOutdated(
  key: string,
  mine: Change<unknown>,
  { current, previous }: Change<unknown>,
): boolean {
  const isMissingInSavedQuote = [current, previous].every((version) =>
    isEmpty(getProperty(version, key)),
  );
  if (!isMissingInSavedQuote || !isPlainObject(current) || !isPlainObject(previous)) return false;
  return (
    isEqualIgnoringEmpty(getProperty(mine.previous, key), getProperty(mine.current, key)) &&
    hasChangedDependency(key, current, previous)
  );
}

function areObjectLists(lists: readonly unknown[]): lists is readonly (readonly PlainObject[])[] {
  return lists.every((list) => Array.isArray(list) && list.every(isPlainObject));
}

/** Whether all lists have the same people, illnesses or answers in the same order, so that they can be merged. */
function haveSameEntries(lists: readonly unknown[]): lists is readonly (readonly PlainObject[])[] {
  if (!areObjectLists(lists)) return false;
  const [firstIdentities, ...otherIdentities] = lists.map((list: readonly PlainObject[]) =>
    createIdentities(list),
  );
  return otherIdentities.every(
    (identities) =>
      identities.length === firstIdentities.length &&
      identities.every((identity, index) => isProbablySamePerson(identity, firstIdentities[index])),
  );
}

function isProbablySamePerson(identity: Identity, otherIdentity?: Identity): boolean {
  if (!identity.nameKey || !otherIdentity) return false;
  return (
    identity.nameKey === otherIdentity.nameKey ||
    (!!identity.birthKey && identity.birthKey === otherIdentity.birthKey)
  );
}

/**
 * Two keys to find a person again in another version of a list. After a corrected name, the `birthKey` still matches.
 * After a corrected birth date, the `nameKey` does.
 */
interface Identity {
  nameKey: string;
  /** The relation and the birth date, or '' if others in the list have the same birth date, such as twins. */
  birthKey: string;
}

function createIdentities(list: readonly PlainObject[], includesRelations = true): Identity[] {
  const nameTexts = list.map((entry) =>
    serializeIdentifyingFields(entry, includesRelations ? IDENTIFYING_KEYS : NAME_KEYS),
  );
  const birthDates = list.map((entry) => serializeIdentifyingFields(entry, BIRTH_DATE_KEY));
  const relations = list.map((entry) =>
    includesRelations ? serializeIdentifyingFields(entry, RELATION_KEYS) : '',
  );
  const isUniqueName = (name: string) => /firstName \S/i.test(name) && isUnique(name, nameTexts);
  return list.map((_, index) => ({
    nameKey: isUniqueName(nameTexts[index])
      ? nameTexts[index]
      : nameTexts[index] + birthDates[index],
    birthKey:
      /\d/.test(birthDates[index]) && isUnique(birthDates[index], birthDates)
        ? relations[index] + birthDates[index]
        : '',
  }));
}

function isUnique(text: string, texts: readonly string[]): boolean {
  return texts.indexOf(text) === texts.lastIndexOf(text);
}

/**
 * Returns the entry's fields that match `keyPattern` as one text: "firstName arvind,lastName mehta". Some back ends
 * keep a person's name in a nested object, so nested objects are searched, too.
 */
function serializeIdentifyingFields(entry: PlainObject, keyPattern: RegExp): string {
  const parts = [entry, ...Object.values(entry).filter(isPlainObject)];
  const hasIdentifyingKey = (part: PlainObject) =>
    Object.keys(part).some((key) => IDENTIFYING_KEYS.test(key));
  return Object.entries(parts.find(hasIdentifyingKey) ?? {})
    .filter(([key]) => keyPattern.test(key))
    .map(([key, text]) => `${key} ${normalizeForComparison(text as string | undefined)}`)
    .sort()
    .join();
}

function getProperty(whole: unknown, key: string): unknown {
  return (whole as PlainObject | undefined)?.[key];
}

function getPropertyChange({ current, previous }: Change<unknown>, key: string): Change<unknown> {
  return { previous: getProperty(previous, key), current: getProperty(current, key) };
}

export function isPlainObject(value: unknown): value is PlainObject {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}
