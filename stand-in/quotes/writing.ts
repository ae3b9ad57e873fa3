import { Answer, Page, Redirect, Routes } from '../core';

/** How a service writes a value. What is undefined then is left out. */
export type Writing = (value: unknown) => unknown;

export const inTexts: Writing = (value) => (typeof value === 'number' ? String(value) : value);
export const withNulls: Writing = (value) => (value === '' ? null : value);
export const withoutGaps: Writing = (value) => (isNothing(value) ? undefined : value);

function isNothing(value: unknown): boolean {
  return value === '' || value === null || (Array.isArray(value) && !value.length);
}

/** How far a quote has come, written in another way, where nobody promises "Yes" and "No". */
export function spelled(flags: object, yes: unknown, no: unknown): object {
  return Object.fromEntries(
    Object.entries(flags).map(([name, flag]) => [name, flag === 'Yes' ? yes : no]),
  );
}

/** The same answers, written in these ways. What says nothing then has no body. */
export function written(routes: Routes, ways: readonly Writing[] = []): Routes {
  if (!ways.length) return routes;
  const write = (_: string, value: unknown) => ways.reduce((told, way) => way(told), value);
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
