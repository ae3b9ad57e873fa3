import { ModelDataService } from '../session/model-data.service';

export const STORE_FULL = 'There is no room left to keep this. Remove a file and try again';

/** The entries that somebody has changed, group by group; a list counts as one entry. */
export function changesFrom<E extends object>(entries: E, now: E): Partial<E> {
  const changes = Object.entries(now).flatMap(([name, value]) => {
    const before = entries[name as keyof E];
    if (!isGroup(before)) return asText(value) === asText(before) ? [] : [[name, value]];
    const within = changesFrom(before, value);
    return Object.keys(within).length ? [[name, within]] : [];
  });
  return Object.fromEntries(changes) as Partial<E>;
}

export function withChanges<E extends object>(entries: E, changes: Partial<E> = {}): E {
  const changed = Object.entries(changes).map(([name, value]) => {
    const before = entries[name as keyof E];
    return [name, isGroup(before) ? withChanges(before, value as object) : value];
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

/** The controls of a form may stand in another order than its entries. */
function asText(value: unknown): string {
  return JSON.stringify(value, (_, part: unknown) =>
    isGroup(part) ? Object.fromEntries(Object.entries(part).sort()) : part,
  );
}

function isGroup(value: unknown): value is object {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}
