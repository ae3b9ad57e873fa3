import { YesNo } from '../common.model';

/** What readers of replies are made of. One that throws has a reply that can't be read. */

/** For what a reply must have. */
export function needed<T>(value: T | undefined): T {
  if (value === undefined || value === '') throw new Error('Incomplete reply');
  return value;
}

/** Anything but "Yes" and "Y" is a no, and so is nothing at all. */
export function yesNo(flag = ''): YesNo {
  return ['Yes', 'Y'].includes(flag) ? 'Yes' : 'No';
}

/** Days come as "2026-12-23T00:00:00" and as "23/12/2026". The first is what we keep of them. */
export function dayIn(value: string): string | undefined {
  const day = value.replace(/^(\d\d)\/(\d\d)\/(\d{4})$/, '$3-$2-$1');
  return /^\d{4}-\d\d-\d\d/.test(day) ? day : undefined;
}

/**
 * What a reply leaves out is an empty text where a new record has one. The choices there don't count: nobody has
 * made them.
 */
export function withGaps<T extends object>(told: T, fresh: Partial<T>): T {
  const gaps = Object.entries(fresh).filter(([, value]) => value === '');
  return { ...Object.fromEntries(gaps), ...told };
}

/** The same entries, with the named ones put in another way. Missing ones stay so. */
export function reading<T extends object, K extends keyof T>(
  entries: T,
  read: (value: never) => unknown,
  ...names: readonly K[]
): T {
  const found = names.filter((name) => name in entries);
  return Object.assign(
    { ...entries },
    Object.fromEntries(found.map((name) => [name, read(entries[name] as never)])),
  );
}
