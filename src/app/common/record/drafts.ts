export const STORE_FULL = 'There is no room left to keep this. Remove a file and try again';

/** The entries that somebody has changed, group by group; a list counts as one entry. */
export function changesFrom<E extends object>(entries: E, now: E): Partial<E> {
  const changes = Object.entries(now).flatMap(([name, value]) => {
    const before = entries[name as keyof E];
    if (JSON.stringify(value) === JSON.stringify(before)) return [];
    return [[name, isGroup(before) ? changesFrom(before, value) : value]];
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

function isGroup(value: unknown): value is object {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}
