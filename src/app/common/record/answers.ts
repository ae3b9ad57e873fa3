/*
 * Holds outcomes and texts for failures, and finds the changed entries of an object.
 */
import { Outcome } from './step';

export const NO_ANSWER: Outcome<never> = {
  ok: false,
  messages: ['No answer came. Check the connection and try again'],
};
export const STORE_FULL = 'There is no room left to keep this. Remove a file and try again';

/** The entries that somebody has changed. */
export function changesFrom<E extends object>(entries: E, now: E): Partial<E> {
  // Compares contents, so an equal copy isn't a change. Entries missing from `now` aren't
  // reported.
  const changed = Object.entries(now).filter(
    ([name, value]) => JSON.stringify(value) !== JSON.stringify(entries[name as keyof E]),
  );
  return Object.fromEntries(changed) as Partial<E>;
}
