import { AbstractControl } from '@angular/forms';
import { map, Observable } from 'rxjs';
import { normalizeText, withoutDotPlaceholder } from '../product/describe';
import { PersonDetails, UpdateNominee } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';
import { createNomineeUpdater } from '../record-people/nominees';
import { isProposer } from '../record-people/people';
import { matchPreviousPeople } from '../record-people/previous-entries';
import { isPlainObject, mergeChanges } from '../saved-quote/merge';
import { DraftChanges, DraftEntry, QuoteNotes } from '../session/page-models';

export const STORAGE_FULL_MESSAGE =
  'There is no space left to save this. Remove a file and try again';

type Fields = Readonly<Record<string, unknown>>;

/**
 * The form group with a nominee's details. If one field changes, the draft keeps the whole group, because the nominee
 * may now be another person.
 */
const NOMINEE_GROUP = 'nominee';

/** Emits what differs from the `knownEntries` whenever the form changes. `getRecord` returns the current record. */
export function watchDraftChanges(
  form: AbstractControl<object>,
  knownEntries: object[],
  getRecord: () => unknown,
): Observable<DraftChanges> {
  let lastState = { record: getRecord(), typed: knownEntries[0] };
  return form.valueChanges.pipe(
    map(() => {
      const currentState = { record: getRecord(), typed: form.getRawValue() as object };
      // The record has changed, so it may include the earlier entries now, for example after a KYC check.
      if (currentState.record !== lastState.record) knownEntries.push(lastState.typed);
      lastState = currentState;
      return findDraftChanges(knownEntries, currentState.typed);
    }),
  );
}

/** Returns the changed entries, each as a list of its new value and its values in the `knownEntries`. */
export function findDraftChanges(
  knownEntries: readonly object[],
  currentEntries: object,
): DraftChanges {
  const changes = Object.entries(currentEntries).flatMap(
    ([key, value]): [string, DraftEntry | DraftChanges][] => {
      const knownValues = knownEntries.map((entries) => (entries as Fields | undefined)?.[key]);
      if (!isPlainObject(knownValues[0])) {
        const isUnchanged = knownValues.every(
          (knownValue) => serializeWithSortedKeys(knownValue) === serializeWithSortedKeys(value),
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
 * Returns the entries with the changes from the user's draft. By default, a change applies only if the entry still has
 * the value that the user has replaced. Set `isContested` to apply it also if another user has changed the entry since.
 * Changes about people who were removed are ignored.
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
    if (isContested) return [[key, mergeContestedEntry(currentValue, typedValue, knownValues[0])]];
    if (includesNormalized([typedValue], currentValue)) return [[key, currentValue]]; // saved since, perhaps in other capitals
    return isPlainObject(typedValue)
      ? [[key, mergeNominee(currentValue, typedValue, knownValues[0])]]
      : [];
  });
  const changedEntries = Object.fromEntries(changedPairs);
  if ('city' in changes && !('city' in changedEntries)) delete changedEntries['state']; // the draft's state belongs to the draft's city
  return { ...entries, ...changedEntries };
}

/**
 * Returns the notes with corrected nominees in the drafts. A nominee who was picked from the people in the record gets
 * the corrections that were made to that person on another page, for example to a misspelt name.
 */
export function withUpdatedNominees(
  notes: QuoteNotes,
  people: readonly PolicyPerson[],
): QuoteNotes {
  const currentPeople = people.map(pickPersonalDetails);
  const previousPeople = (notes.people ?? []) as readonly PolicyPerson[];
  const matchedPeople = matchPreviousPeople(currentPeople, previousPeople);
  const matchedOthers = matchedPeople.map((person) =>
    person && isProposer(person) ? undefined : person,
  ); // the proposer can't be the proposer's own nominee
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

/** Returns only the details that forms ask for, because a person in a record may also have files. */
export function pickPersonalDetails(person: PolicyPerson): PolicyPerson {
  const { relationshipWithProposer, firstName, lastName, dateOfBirth, gender, occupation } = person;
  const names = { firstName, lastName: withoutDotPlaceholder(lastName) };
  return { relationshipWithProposer, ...names, dateOfBirth, gender, occupation };
}

/**
 * Corrects the nominees in the drafts. The group "Self" is about the proposer, so `updateProposerNominee` corrects its
 * nominee.
 */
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

/**
 * Whether the list has the value. Capitals and punctuation are ignored, because back ends change them when they save.
 */
function includesNormalized(values: readonly unknown[], value: unknown): boolean {
  return values.some((listedValue) => normalizeValue(listedValue) === normalizeValue(value));
}

/** Keeps the draft's changes to a nominee, unless they conflict with newer ones in the record. */
function mergeNominee(
  currentNominee: unknown,
  typedNominee: unknown,
  knownNominee: unknown,
): unknown {
  const { conflicts, value } = mergeChanges(
    { previous: knownNominee, current: typedNominee },
    { previous: knownNominee, current: currentNominee },
  );
  return conflicts.length ? currentNominee : value;
}

/**
 * Merges a draft with the change that another user has made to the same entry. The draft's value wins. Lists, such as
 * illnesses, are merged, but if they are about different people or illnesses, the saved list stays.
 */
function mergeContestedEntry(
  savedValue: unknown,
  typedValue: unknown,
  knownValue: unknown,
): unknown {
  if (!Array.isArray(typedValue) && !isPlainObject(typedValue)) return typedValue;
  const { conflicts, value } = mergeChanges(
    { previous: knownValue, current: savedValue },
    { previous: knownValue, current: typedValue },
  );
  const isAboutOthers = conflicts.includes(''); // '' is the path of the whole list
  return isAboutOthers ? savedValue : value;
}

/** Returns the key of a form's draft. It includes the field names, because a page may have several forms. */
export function createDraftKey(address: string, entries: object): string {
  return `${address} ${Object.keys(entries)}`;
}

export function hasDraft(notes: QuoteNotes, address: string): boolean {
  return draftKeysAt(notes, address).length > 0;
}

export function draftKeysAt({ drafts = {} }: QuoteNotes, address: string): string[] {
  return Object.keys(drafts).filter((key) => isDraftAt(address, key));
}

export function omitDraftsAt(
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
  return normalizeText(serializeWithSortedKeys(value ?? ''));
}

/**
 * Returns the value as JSON text with sorted keys, because a form's controls may have another order than its entries.
 */
function serializeWithSortedKeys(value: unknown): string {
  return JSON.stringify(value, (_, part: unknown) =>
    isPlainObject(part) ? Object.fromEntries(Object.entries(part).sort()) : part,
  );
}
