import { AbstractControl } from '@angular/forms';
import { map, Observable } from 'rxjs';
import { normalizeForComparison, withoutDotPlaceholder } from '../product/describe';
import { PersonDetails, UpdateNominee } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';
import { createNomineeUpdater } from '../record-people/nominees';
import { isProposer } from '../record-people/people';
import { matchPreviousPeople } from '../record-people/previous-entries';
import { isPlainObject, mergeChanges } from '../saved-quote/merge';
import { DraftChanges, DraftEntry, LocalQuoteState } from '../session/page-models';

export const STORAGE_FULL_MESSAGE =
  'There is no space left to save this. Remove a file and try again';

type Fields = Readonly<Record<string, unknown>>;

/**
 * The name of the form group with a nominee's details. If one of them changes, drafts store all of them, because a new
 * name may mean that the nominee is another person.
 */
const NOMINEE_GROUP = 'nominee';

/** After each edit, emits all entries that the user has changed. The first of the `entriesHistory` are the record's. */
export function watchDraftChanges(
  form: AbstractControl<object>,
  entriesHistory: object[],
  getRecord: () => unknown,
): Observable<DraftChanges> {
  let lastState = { record: getRecord(), formEntries: entriesHistory[0] };
  return form.valueChanges.pipe(
    map(() => {
      const currentState = { record: getRecord(), formEntries: form.getRawValue() as object };
      // If the record has changed since the last edit, for example after a KYC check, it may include that edit. So the
      // entries after that edit count as earlier entries, too.
      if (currentState.record !== lastState.record) entriesHistory.push(lastState.formEntries);
      lastState = currentState;
      return findDraftChanges(entriesHistory, currentState.formEntries);
    }),
  );
}

/** Returns the entries that differ from `earlierEntries`, each as a list of the new value and the earlier values. */
export function findDraftChanges(
  earlierEntries: readonly object[],
  currentEntries: object,
): DraftChanges {
  const changes = Object.entries(currentEntries).flatMap(
    ([key, value]): [string, DraftEntry | DraftChanges][] => {
      const earlierValues = earlierEntries.map((entries) => (entries as Fields | undefined)?.[key]);
      if (!isPlainObject(earlierValues[0])) {
        const isUnchanged = earlierValues.every(
          (knownValue) => serializeWithSortedKeys(knownValue) === serializeWithSortedKeys(value),
        );
        return isUnchanged ? [] : [[key, [value, ...earlierValues]]];
      }
      const nestedChanges = findDraftChanges(earlierValues as object[], value as object);
      if (!Object.keys(nestedChanges).length) return [];
      return [[key, key === NOMINEE_GROUP ? [value, ...earlierValues] : nestedChanges]];
    },
  );
  return Object.fromEntries(changes);
}

/**
 * Returns a form's entries with the changes from the user's draft. If an entry has also changed in the record, the
 * record's value wins, unless `hasConflict` is set. Ignores the drafts for people who were removed.
 */
export function withDraftChanges<E extends object>(
  entries: E,
  changes: DraftChanges = {},
  hasConflict = false,
): E {
  const changedPairs = Object.entries(changes).flatMap(([key, change]): [string, unknown][] => {
    const currentValue = (entries as Fields)[key];
    if (!Array.isArray(change)) {
      return isPlainObject(currentValue)
        ? [[key, withDraftChanges(currentValue, change, hasConflict)]]
        : [];
    }
    const [draftValue, ...earlierValues] = change;
    if (includesEquivalentValue(earlierValues, currentValue)) return [[key, draftValue]];
    if (hasConflict)
      return [[key, mergeConflictingEntry(currentValue, draftValue, earlierValues[0])]];
    if (includesEquivalentValue([draftValue], currentValue)) return [[key, currentValue]]; // the draft's value was saved, perhaps in capitals
    return isPlainObject(draftValue)
      ? [[key, mergeDraftNominee(currentValue, draftValue, earlierValues[0])]]
      : [];
  });
  const changedEntries = Object.fromEntries(changedPairs);
  if ('city' in changes && !('city' in changedEntries)) delete changedEntries['state']; // the draft's state belongs to the draft's city
  return { ...entries, ...changedEntries };
}

/**
 * Corrects the nominees in the drafts, and returns the changed local state. For example, if the user has picked the father as
 * the nominee, and then corrects the father's name on another page, the nominee in the draft gets the new name, too.
 */
export function updateNomineesInLocalState(
  localState: LocalQuoteState,
  people: readonly PolicyPerson[],
): LocalQuoteState {
  const currentPeople = people.map(pickPersonalDetails);
  const previousPeople = (localState.people ?? []) as readonly PolicyPerson[];
  const matchedPeople = matchPreviousPeople(currentPeople, previousPeople);
  const matchedNonProposers = matchedPeople.map((person) =>
    person && isProposer(person) ? undefined : person,
  ); // the proposer can't be the proposer's own nominee
  const [updateNominee, updateProposerNominee] = [matchedPeople, matchedNonProposers].map(
    (matches) => createNomineeUpdater(matches, currentPeople),
  );
  const drafts = updateDraftNominees(
    (localState.drafts ?? {}) as DraftChanges,
    updateNominee,
    updateProposerNominee,
  );
  return { people: currentPeople, drafts: drafts as LocalQuoteState['drafts'] };
}

export function pickPersonalDetails(person: PolicyPerson): PolicyPerson {
  const { relationshipWithProposer, firstName, lastName, dateOfBirth, gender, occupation } = person;
  const names = { firstName, lastName: withoutDotPlaceholder(lastName) };
  return { relationshipWithProposer, ...names, dateOfBirth, gender, occupation };
}

/**
 * Returns the drafts with corrected nominees. `updateProposerNominee` corrects the proposer's own nominee, which is in
 * the form group "Self".
 */
function updateDraftNominees(
  changes: DraftChanges,
  updateNominee: UpdateNominee,
  updateProposerNominee: UpdateNominee,
): DraftChanges {
  const updatedChanges = Object.entries(changes).map(([key, change]) => {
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
  return Object.fromEntries(updatedChanges) as DraftChanges;
}

/** Whether the list includes the value. Ignores capitals and punctuation, which back ends change when they save. */
function includesEquivalentValue(values: readonly unknown[], value: unknown): boolean {
  return values.some(
    (listedValue) => serializeForComparison(listedValue) === serializeForComparison(value),
  );
}

/**
 * Returns the record's nominee with the draft's changes. If the record and the draft have changed the same detail in
 * different ways, returns the record's nominee unchanged.
 */
function mergeDraftNominee(
  currentNominee: unknown,
  draftNominee: unknown,
  earlierNominee: unknown,
): unknown {
  const { conflicts, value } = mergeChanges(
    { previous: earlierNominee, current: draftNominee },
    { previous: earlierNominee, current: currentNominee },
  );
  return conflicts.length ? currentNominee : value;
}

/**
 * Merges an entry that has changed both in this user's draft and in the saved quote. The draft's value wins. Lists,
 * such as illnesses, are merged. If the two lists are about different people or illnesses, the saved list wins.
 */
function mergeConflictingEntry(
  savedValue: unknown,
  draftValue: unknown,
  earlierValue: unknown,
): unknown {
  if (!Array.isArray(draftValue) && !isPlainObject(draftValue)) return draftValue;
  const { conflicts, value } = mergeChanges(
    { previous: earlierValue, current: savedValue },
    { previous: earlierValue, current: draftValue },
  );
  const isWholeListConflicting = conflicts.includes(''); // '' is the path of the whole list
  return isWholeListConflicting ? savedValue : value;
}

/**
 * Returns the key under which a form's draft is stored. It includes the names of the form's fields, because a page may
 * have several forms.
 */
export function createDraftKey(address: string, entries: object): string {
  return `${address} ${Object.keys(entries)}`;
}

export function hasDraftAt(localState: LocalQuoteState, address: string): boolean {
  return getDraftKeysAt(localState, address).length > 0;
}

export function getDraftKeysAt({ drafts = {} }: LocalQuoteState, address: string): string[] {
  return Object.keys(drafts).filter((key) => isDraftAt(address, key));
}

export function omitDraftsAt(
  { drafts = {} }: LocalQuoteState,
  ...addresses: readonly string[]
): LocalQuoteState['drafts'] {
  const isKept = (key: string) => !addresses.some((address) => isDraftAt(address, key));
  return Object.fromEntries(Object.entries(drafts).filter(([key]) => isKept(key)));
}

function isDraftAt(address: string, draftKey: string): boolean {
  return draftKey.startsWith(`${address} `);
}

function serializeForComparison(value: unknown): string {
  return normalizeForComparison(serializeWithSortedKeys(value ?? ''));
}

/** Returns the value as JSON with sorted keys, so that two objects with the same fields in another order are equal. */
function serializeWithSortedKeys(value: unknown): string {
  return JSON.stringify(value, (_, nestedValue: unknown) =>
    isPlainObject(nestedValue)
      ? Object.fromEntries(Object.entries(nestedValue).sort())
      : nestedValue,
  );
}
