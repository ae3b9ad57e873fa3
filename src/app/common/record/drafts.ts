import { AbstractControl } from '@angular/forms';
import { map, Observable } from 'rxjs';
import { normalizeText, withoutDotPlaceholder } from '../product/describe';
import { PersonDetails, UpdateNominee } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';
import { createNomineeUpdater } from '../record-people/nominees';
import { isProposer } from '../record-people/people';
import { matchPreviousPeople } from '../record-people/previous-entries';
import { isPlainObject, merge } from '../saved-quote/merge';
import { DraftChanges, DraftEntry, QuoteNotes } from '../session/page-models';

export const STORAGE_FULL_MESSAGE =
  'There is no space left to save this. Remove a file and try again';

type Fields = Readonly<Record<string, unknown>>;

/** A nominee who was typed is another one as a whole: that counts as one entry, like a list. */
const NOMINEE_GROUP = 'nominee';

/** What was typed over the `knownEntries` entries of a form, each time that it changes. `getRecord`: gives the one here. */
export function watchDraftChanges(
  form: AbstractControl<object>,
  knownEntries: object[],
  getRecord: () => unknown,
): Observable<DraftChanges> {
  let lastState = { record: getRecord(), typed: knownEntries[0] };
  return form.valueChanges.pipe(
    map(() => {
      const currentState = { record: getRecord(), typed: form.getRawValue() as object };
      // Then what stood here may be in there, as a KYC check needs it.
      if (currentState.record !== lastState.record) knownEntries.push(lastState.typed);
      lastState = currentState;
      return findDraftChanges(knownEntries, currentState.typed);
    }),
  );
}

/** What differs from the `knownEntries` entries. */
export function findDraftChanges(
  knownEntries: readonly object[],
  currentEntries: object,
): DraftChanges {
  const changes = Object.entries(currentEntries).flatMap(
    ([key, value]): [string, DraftEntry | DraftChanges][] => {
      const knownValues = knownEntries.map((entries) => (entries as Fields | undefined)?.[key]);
      if (!isPlainObject(knownValues[0])) {
        const isUnchanged = knownValues.every(
          (knownValue) => serialize(knownValue) === serialize(value),
        );
        return isUnchanged ? [] : [[key, [value, ...knownValues]]];
      }
      const nestedChanges = findDraftChanges(knownValues as object[], value as object);
      if (!Object.keys(nestedChanges).length) return [];
      return [[key, key === NOMINEE_GROUP ? [value, ...knownValues] : nestedChanges]];
    },
  );
  return Object.fromEntries(changes);
}

/**
 * The entries with what was typed over them. Whoever has left takes along what was typed about them. `isContested`: also
 * over what somebody else has made of it.
 */
export function withDraftChanges<E extends object>(
  entries: E,
  changes: DraftChanges = {},
  isContested = false,
): E {
  const changedPairs = Object.entries(changes).flatMap(([key, change]): [string, unknown][] => {
    const currentValue = (entries as Fields)[key];
    if (!Array.isArray(change)) {
      return isPlainObject(currentValue)
        ? [[key, withDraftChanges(currentValue, change, isContested)]]
        : [];
    }
    const [typedValue, ...knownValues] = change;
    if (includesNormalized(knownValues, currentValue)) return [[key, typedValue]];
    if (isContested) return [[key, mergeContested(currentValue, typedValue, knownValues[0])]];
    if (includesNormalized([typedValue], currentValue)) return [[key, currentValue]]; // written so since
    return isPlainObject(typedValue)
      ? [[key, mergeNominee(currentValue, typedValue, knownValues[0])]]
      : [];
  });
  const changedEntries = Object.fromEntries(changedPairs);
  if ('city' in changes && !('city' in changedEntries)) delete changedEntries['state']; // it was found for that city
  return { ...entries, ...changedEntries };
}

/** The drafts of a quote once `people` were corrected elsewhere: nominees follow there, too. */
export function withUpdatedNominees(
  notes: QuoteNotes,
  people: readonly PolicyPerson[],
): QuoteNotes {
  const currentPeople = people.map(personalDetails);
  const previousPeople = (notes.people ?? []) as readonly PolicyPerson[];
  const matchedPeople = matchPreviousPeople(currentPeople, previousPeople);
  const matchedOthers = matchedPeople.map((person) =>
    person && isProposer(person) ? undefined : person,
  ); // nobody is their own nominee
  const [updateNominee, updateProposerNominee] = [matchedPeople, matchedOthers].map((matches) =>
    createNomineeUpdater(matches, currentPeople),
  );
  const drafts = updateDraftNominees(
    (notes.drafts ?? {}) as DraftChanges,
    updateNominee,
    updateProposerNominee,
  );
  return { people: currentPeople, drafts: drafts as QuoteNotes['drafts'] };
}

/** As forms have it, and no more: a record may have files of somebody. */
export function personalDetails(person: PolicyPerson): PolicyPerson {
  const { relationshipWithProposer, firstName, lastName, dateOfBirth, gender, occupation } = person;
  const names = { firstName, lastName: withoutDotPlaceholder(lastName) };
  return { relationshipWithProposer, ...names, dateOfBirth, gender, occupation };
}

/** `updateProposerNominee`: for the nominee of “Self”. */
function updateDraftNominees(
  changes: DraftChanges,
  updateNominee: UpdateNominee,
  updateProposerNominee: UpdateNominee,
): DraftChanges {
  const mapped = Object.entries(changes).map(([key, change]) => {
    if (!Array.isArray(change)) {
      return [
        key,
        change &&
          updateDraftNominees(
            change,
            key === 'Self' ? updateProposerNominee : updateNominee,
            updateProposerNominee,
          ),
      ];
    }
    const nominees = change as PersonDetails[];
    return [
      key,
      key === NOMINEE_GROUP
        ? nominees.map((nominee) => ({ ...nominee, ...updateNominee(nominee) }))
        : change,
    ];
  });
  return Object.fromEntries(mapped) as DraftChanges;
}

/** Back ends spell in their own way what they save. */
function includesNormalized(values: readonly unknown[], value: unknown): boolean {
  return values.some((listedValue) => normalizeValue(listedValue) === normalizeValue(value));
}

/** What was typed about a nominee stays, but for another one by now. */
function mergeNominee(
  currentNominee: unknown,
  typedNominee: unknown,
  knownNominee: unknown,
): unknown {
  const { conflicts, value } = merge(
    { previous: knownNominee, current: typedNominee },
    { previous: knownNominee, current: currentNominee },
  );
  return conflicts.length ? currentNominee : value;
}

/** A list stays theirs, unless the same illnesses stand in it: what was typed may be about others. */
function mergeContested(savedValue: unknown, typedValue: unknown, knownValue: unknown): unknown {
  if (!Array.isArray(typedValue) && !isPlainObject(typedValue)) return typedValue;
  const { conflicts, value } = merge(
    { previous: knownValue, current: savedValue },
    { previous: knownValue, current: typedValue },
  );
  const isAboutOthers = conflicts.includes(''); // the list as a whole
  return isAboutOthers ? savedValue : value;
}

/** Where the draft of a form is among those of its quote. A screen may have several. */
export function draftKey(address: string, entries: object): string {
  return `${address} ${Object.keys(entries)}`;
}

export function hasDraft(notes: QuoteNotes, address: string): boolean {
  return draftKeysAt(notes, address).length > 0;
}

/** Their keys */
export function draftKeysAt({ drafts = {} }: QuoteNotes, address: string): string[] {
  return Object.keys(drafts).filter((key) => isDraftAt(address, key));
}

/** The drafts of a quote, but for those of some of its screens. */
export function draftsExcept(
  { drafts = {} }: QuoteNotes,
  ...addresses: readonly string[]
): QuoteNotes['drafts'] {
  const isKept = (key: string) => !addresses.some((address) => isDraftAt(address, key));
  return Object.fromEntries(Object.entries(drafts).filter(([key]) => isKept(key)));
}

function isDraftAt(address: string, key: string): boolean {
  return key.startsWith(`${address} `);
}

function normalizeValue(value: unknown): string {
  return normalizeText(serialize(value ?? ''));
}

/** The controls of a form may stand in another order than its entries. */
function serialize(value: unknown): string {
  return JSON.stringify(value, (_, part: unknown) =>
    isPlainObject(part) ? Object.fromEntries(Object.entries(part).sort()) : part,
  );
}
