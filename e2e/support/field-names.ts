import { Request } from '@playwright/test';
import { readFileSync } from 'node:fs';

/** The field names that the insurer's services know, misspellings included. */
const FIELD_NAMES = new Set(
  readFileSync(new URL('field-names.txt', import.meta.url), 'utf8').split('\n'),
);

/**
 * Returns the names of fields in a request that the insurer doesn't know, for example after they
 * were renamed in the app. The stand-in doesn't notice, because it shares the app's types.
 */
export function unknownFieldsOf(request: Request): string[] {
  const { pathname, searchParams } = new URL(request.url());
  if (!pathname.startsWith('/api/')) return [];
  const names = new Set(searchParams.keys());
  const addNames = (key: string, value: unknown) => {
    if (/\D/.test(key)) names.add(key); // numbers are the keys of lists, and of prices by sum insured
    return value;
  };
  const body = request.postData() ?? '';
  if (/^[[{]/.test(body)) JSON.parse(body, addNames);
  else for (const key of new URLSearchParams(body).keys()) names.add(key);
  return [...names].filter((name) => !FIELD_NAMES.has(name));
}
