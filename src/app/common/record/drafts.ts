import { ModelDataService } from '../session/model-data.service';
import { lettersIn } from './proofs.service';

export const STORE_FULL = 'There is no room left to keep this. Remove a file and try again';

/** What somebody has typed over an entry, with what the record may say there: anything else is newer. */
type Typed = [typed: unknown, ...known: unknown[]];

/** Group by group; a list counts as one entry. */
export interface Changes {
  [name: string]: Typed | Changes;
}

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

/** The entries with what was typed over them. Whoever has left takes along what was typed about them. */
export function withChanges<E extends object>(entries: E, changes: Changes = {}): E {
  const changed = Object.entries(changes).flatMap(([name, change]): [string, unknown][] => {
    const now = (entries as Fields)[name];
    if (!Array.isArray(change)) return isGroup(now) ? [[name, withChanges(now, change)]] : [];
    const [typed, ...known] = change;
    return known.some((one) => lettersOf(one) === lettersOf(now)) ? [[name, typed]] : [];
  });
  return { ...entries, ...Object.fromEntries(changed) };
}

/** Where what is typed into a form is kept until it is accepted. */
export function draftKey(quoteId: string, address: string, entries: object): string {
  return `draft ${quoteId} ${address} ${Object.keys(entries)}`;
}

/** The drafts of a quote, or only those of one of its screens. */
function draftsOf(...place: [quoteId: string, address?: string]): string[] {
  const start = ['draft', ...place, ''].join(' ');
  return Object.keys(sessionStorage).filter((key) => key.startsWith(start));
}

export function dropDrafts(pages: ModelDataService, ...place: Parameters<typeof draftsOf>): void {
  for (const key of draftsOf(...place)) pages.removeModel(key);
}

/** For a quote that has got another number. */
export function moveDrafts(pages: ModelDataService, from: string, to: string): void {
  for (const key of draftsOf(from)) {
    const changes = pages.getPageModel<object>(key);
    pages.removeModel(key);
    pages.setPageModel(key.replace(`draft ${from}`, `draft ${to}`), changes);
  }
}

export function hasDraft(pages: ModelDataService, quoteId: string, address: string): boolean {
  return draftsOf(quoteId, address).some(
    (key) => Object.keys(pages.getPageModel<object>(key) ?? {}).length > 0,
  );
}

/** Back ends spell in their own way what they save. */
function lettersOf(value: unknown): string {
  return lettersIn(asText(value ?? ''));
}

/** The controls of a form may stand in another order than its entries. */
function asText(value: unknown): string {
  return JSON.stringify(value, (_, part: unknown) =>
    isGroup(part) ? Object.fromEntries(Object.entries(part).sort()) : part,
  );
}

function isGroup(value: unknown): value is object {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}
