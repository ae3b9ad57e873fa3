import { Answer, Page, Redirect, Routes } from '../core';

/**
 * Converts a value in a reply, for example a number into text. If it returns undefined, the reply
 * omits the field.
 */
export type Writing = (value: unknown) => unknown;

export const inTexts: Writing = (value) => (typeof value === 'number' ? String(value) : value);
export const withNulls: Writing = (value) => (value === '' ? null : value);
export const withoutGaps: Writing = (value) => (isNothing(value) ? undefined : value);

function isNothing(value: unknown): boolean {
  return value === '' || value === null || (Array.isArray(value) && !value.length);
}

/** Replaces "Yes" and "No" in the flags of a sale, for example with true and false. */
export function spelled(flags: object, yes: unknown, no: unknown): object {
  return Object.fromEntries(
    Object.entries(flags).map(([name, flag]) => [name, flag === 'Yes' ? yes : no]),
  );
}

/**
 * Returns the routes, with all values in their replies converted. A reply without any fields is
 * sent without a body.
 */
export function written(routes: Routes, writings: readonly Writing[] = []): Routes {
  if (!writings.length) return routes;
  const write = (_: string, value: unknown) =>
    writings.reduce((converted, convert) => convert(converted), value);
  const answers = Object.entries(routes).map(([route, answer]): [string, Answer<never>] => [
    route,
    async (call) => {
      const reply = await answer(call);
      if (reply instanceof Page || reply instanceof Redirect) return reply;
      const text = JSON.stringify(reply, write) as string | undefined;
      return text === undefined || text === '{}' ? undefined : (JSON.parse(text) as unknown);
    },
  ]);
  return Object.fromEntries(answers);
}
