import { Changes, QuoteNotes, Typed } from '../session/page-models';
import { isGroup, merge } from './merge';
import { lettersIn } from './proofs.service';

export const STORE_FULL = 'There is no room left to keep this. Remove a file and try again';

type Fields = Readonly<Record<string, unknown>>;

/** What differs from the `known` entries. */
export function changesFrom(known: readonly object[], now: object): Changes {
  const changes = Object.entries(now).flatMap(([name, value]): [string, Typed | Changes][] => {
    const before = known.map((entries) => (entries as Fields | undefined)?.[name]);
    if (!isGroup(before[0])) {
      const isKnown = before.every((one) => asText(one) === asText(value));
      return isKnown ? [] : [[name, [value, ...before]]];
    }
    const within = changesFrom(before as object[], value as object);
    return Object.keys(within).length ? [[name, within]] : [];
  });
  return Object.fromEntries(changes);
}

/**
 * The entries with what was typed over them. Whoever has left takes along what was typed about them. `isContested`: also
 * over what somebody else has made of it.
 */
export function withChanges<E extends object>(
  entries: E,
  changes: Changes = {},
  isContested = false,
): E {
  const changed = Object.entries(changes).flatMap(([name, change]): [string, unknown][] => {
    const now = (entries as Fields)[name];
    if (!Array.isArray(change)) {
      if (!isGroup(now)) return [];
      return [[name, withGroup(now, change, isContested)]];
    }
    const [typed, ...known] = change;
    if (isAmong(known, now)) return [[name, typed]];
    if (isContested) return [[name, typedOver(now, typed, known[0])]];
    return isAmong([typed], now) ? [[name, now]] : []; // written so since
  });
  const typed = Object.fromEntries(changed);
  if ('city' in changes && !('city' in typed)) delete typed['state']; // it was found for that city
  return { ...entries, ...typed };
}

/**
 * Another nominee is typed as a whole: over the one before, who may have been corrected since, but over nobody who has
 * come there since.
 */
function withGroup(now: object, changes: Changes, isContested: boolean): object {
  const { relation } = changes;
  if (isContested || !Array.isArray(relation)) return withChanges(now, changes, isContested);
  const [typed, ...known] = relation;
  const { relation: isNow } = now as Fields;
  if (isAmong([typed], isNow)) return withChanges(now, changes); // it has come into the record since
  return isAmong(known, isNow) ? withChanges(now, changes, true) : now;
}

/** Back ends spell in their own way what they save. */
function isAmong(values: readonly unknown[], now: unknown): boolean {
  return values.some((one) => lettersOf(one) === lettersOf(now));
}

/** A list stays theirs, unless the same illnesses stand in it: what was typed may be about others. */
function typedOver(theirs: unknown, typed: unknown, before: unknown): unknown {
  if (!Array.isArray(typed)) return typed;
  const { conflicts, value } = merge({ was: before, is: theirs }, { was: before, is: typed });
  const isAboutOthers = conflicts.includes(''); // the list as a whole
  return isAboutOthers ? theirs : value;
}

/** Where the draft of a form is among those of its quote. A screen may have several. */
export function draftKey(address: string, entries: object): string {
  return `${address} ${Object.keys(entries)}`;
}

export function hasDraft(notes: QuoteNotes, address: string): boolean {
  return draftsAt(notes, address).length > 0;
}

/** Their keys */
export function draftsAt({ drafts = {} }: QuoteNotes, address: string): string[] {
  return Object.keys(drafts).filter((key) => isOf(address, key));
}

/** The drafts of a quote, but for those of some of its screens. */
export function draftsBeside(
  { drafts = {} }: QuoteNotes,
  ...addresses: readonly string[]
): QuoteNotes['drafts'] {
  const isLeft = (key: string) => !addresses.some((address) => isOf(address, key));
  return Object.fromEntries(Object.entries(drafts).filter(([key]) => isLeft(key)));
}

function isOf(address: string, key: string): boolean {
  return key.startsWith(`${address} `);
}

function lettersOf(value: unknown): string {
  return lettersIn(asText(value ?? ''));
}

/** The controls of a form may stand in another order than its entries. */
function asText(value: unknown): string {
  return JSON.stringify(value, (_, part: unknown) =>
    isGroup(part) ? Object.fromEntries(Object.entries(part).sort()) : part,
  );
}
