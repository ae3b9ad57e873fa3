import { AbstractControl } from '@angular/forms';
import { map, Observable } from 'rxjs';
import { lastNameIn, normalizeText } from '../product/describe';
import { PersonDetails, UpdateNominee } from '../product/product-nominees';
import { Party } from '../product/product-people';
import { nomineeUpdater } from '../record-people/nominees';
import { isSelf } from '../record-people/people';
import { previousEntries } from '../record-people/previous-entries';
import { isPlainObject, merge } from '../saved-quote/merge';
import { DraftChanges, DraftEntry, QuoteNotes } from '../session/page-models';

export const STORE_FULL = 'There is no space left to save this. Remove a file and try again';

type Fields = Readonly<Record<string, unknown>>;

/** A nominee who was typed is another one as a whole: that counts as one entry, like a list. */
const NOMINEE = 'nominee';

/** What was typed over the `known` entries of a form, each time that it changes. `record`: gives the one here. */
export function watchChanges(
  form: AbstractControl<object>,
  known: object[],
  record: () => unknown,
): Observable<DraftChanges> {
  let last = { record: record(), typed: known[0] };
  return form.valueChanges.pipe(
    map(() => {
      const now = { record: record(), typed: form.getRawValue() as object };
      // Then what stood here may be in there, as a KYC check needs it.
      if (now.record !== last.record) known.push(last.typed);
      last = now;
      return changesFrom(known, now.typed);
    }),
  );
}

/** What differs from the `known` entries. */
export function changesFrom(known: readonly object[], now: object): DraftChanges {
  const changes = Object.entries(now).flatMap(
    ([name, value]): [string, DraftEntry | DraftChanges][] => {
      const before = known.map((entries) => (entries as Fields | undefined)?.[name]);
      if (!isPlainObject(before[0])) {
        const isKnown = before.every((one) => asText(one) === asText(value));
        return isKnown ? [] : [[name, [value, ...before]]];
      }
      const within = changesFrom(before as object[], value as object);
      if (!Object.keys(within).length) return [];
      return [[name, name === NOMINEE ? [value, ...before] : within]];
    },
  );
  return Object.fromEntries(changes);
}

/**
 * The entries with what was typed over them. Whoever has left takes along what was typed about them. `isContested`: also
 * over what somebody else has made of it.
 */
export function withChanges<E extends object>(
  entries: E,
  changes: DraftChanges = {},
  isContested = false,
): E {
  const changed = Object.entries(changes).flatMap(([name, change]): [string, unknown][] => {
    const now = (entries as Fields)[name];
    if (!Array.isArray(change)) {
      return isPlainObject(now) ? [[name, withChanges(now, change, isContested)]] : [];
    }
    const [typed, ...known] = change;
    if (isAmong(known, now)) return [[name, typed]];
    if (isContested) return [[name, mergeContested(now, typed, known[0])]];
    if (isAmong([typed], now)) return [[name, now]]; // written so since
    return isPlainObject(typed) ? [[name, mergeNominee(now, typed, known[0])]] : [];
  });
  const typed = Object.fromEntries(changed);
  if ('city' in changes && !('city' in typed)) delete typed['state']; // it was found for that city
  return { ...entries, ...typed };
}

/** The drafts of a quote once `people` were corrected elsewhere: nominees follow there, too. */
export function withUpdatedNominees(notes: QuoteNotes, people: readonly Party[]): QuoteNotes {
  const now = people.map(personalDetails);
  const before = (notes.people ?? []) as readonly Party[];
  const formers = previousEntries(now, before);
  const others = formers.map((one) => (one && isSelf(one) ? undefined : one)); // nobody is their own nominee
  const [update, ofSelf] = [formers, others].map((all) => nomineeUpdater(all, now));
  const drafts = mapNominees((notes.drafts ?? {}) as DraftChanges, update, ofSelf);
  return { people: now, drafts: drafts as QuoteNotes['drafts'] };
}

/** As forms have it, and no more: a record may have files of somebody. */
export function personalDetails(one: Party): Party {
  const { relationshipWithProposer, firstName, lastName, dateOfBirth, gender, occupation } = one;
  const names = { firstName, lastName: lastNameIn(lastName) };
  return { relationshipWithProposer, ...names, dateOfBirth, gender, occupation };
}

/** `ofSelf`: for the nominee of “Self”. */
function mapNominees(
  changes: DraftChanges,
  update: UpdateNominee,
  ofSelf: UpdateNominee,
): DraftChanges {
  const mapped = Object.entries(changes).map(([name, change]) => {
    if (!Array.isArray(change)) {
      return [name, change && mapNominees(change, name === 'Self' ? ofSelf : update, ofSelf)];
    }
    const nominees = change as PersonDetails[];
    return [name, name === NOMINEE ? nominees.map((one) => ({ ...one, ...update(one) })) : change];
  });
  return Object.fromEntries(mapped) as DraftChanges;
}

/** Back ends spell in their own way what they save. */
function isAmong(values: readonly unknown[], now: unknown): boolean {
  return values.some((one) => normalizeValue(one) === normalizeValue(now));
}

/** What was typed about a nominee stays, but for another one by now. */
function mergeNominee(now: unknown, typed: unknown, before: unknown): unknown {
  const { conflicts, value } = merge({ was: before, is: typed }, { was: before, is: now });
  return conflicts.length ? now : value;
}

/** A list stays theirs, unless the same illnesses stand in it: what was typed may be about others. */
function mergeContested(theirs: unknown, typed: unknown, before: unknown): unknown {
  if (!Array.isArray(typed) && !isPlainObject(typed)) return typed;
  const { conflicts, value } = merge({ was: before, is: theirs }, { was: before, is: typed });
  const isAboutOthers = conflicts.includes(''); // the list as a whole
  return isAboutOthers ? theirs : value;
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
  const isLeft = (key: string) => !addresses.some((address) => isDraftAt(address, key));
  return Object.fromEntries(Object.entries(drafts).filter(([key]) => isLeft(key)));
}

function isDraftAt(address: string, key: string): boolean {
  return key.startsWith(`${address} `);
}

function normalizeValue(value: unknown): string {
  return normalizeText(asText(value ?? ''));
}

/** The controls of a form may stand in another order than its entries. */
function asText(value: unknown): string {
  return JSON.stringify(value, (_, part: unknown) =>
    isPlainObject(part) ? Object.fromEntries(Object.entries(part).sort()) : part,
  );
}
