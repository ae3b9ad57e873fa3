/**
 * The names of all numbers, or all texts, in a record. One that holds nothing else is named itself. What may be either
 * is a number.
 */
export type FieldNamesOf<Kind, T> = T extends readonly (infer One)[]
  ? FieldNamesOf<Kind, One>
  : string extends keyof T
    ? never
    : T extends object
      ? { [K in keyof T & string]-?: FieldNameAt<Kind, K, NonNullable<T[K]>> }[keyof T & string]
      : never;
type FieldNameAt<Kind, K, V, Whole = V> = V extends Kind
  ? [Extract<Whole, number>] extends [Kind]
    ? K
    : never
  : V extends readonly (infer One)[]
    ? FieldNameAt<Kind, K, One>
    : string extends keyof V
      ? FieldNameAt<Kind, K, V[keyof V]>
      : FieldNamesOf<Kind, V>;

/** Which entries of a back end's replies are numbers. */
export type NumberFields<Name extends string = string> = Readonly<Partial<Record<Name, true>>>;

/** For a table of numbers: `numberFields('premium igst', 'sumInsured')` */
export function numberFields<Names extends string>(
  ...lists: Names[]
): Record<WordsOf<Names>, true> {
  const fieldNames = lists.join(' ').split(' ');
  return Object.fromEntries(fieldNames.map((name) => [name, true])) as Record<WordsOf<Names>, true>;
}
type WordsOf<Names, Found = never> = Names extends `${infer First} ${infer Others}`
  ? WordsOf<Others, Found | First>
  : Found | Names;

/**
 * Every reply comes in one form: what is null is left out, numbers are numbers, and all else is text, with "Yes" and
 * "No" for an answer. Only what is neither, such as `true`, stays as it is.
 */
export function normalizeReply(
  value: unknown,
  numbers: NumberFields = {},
  isNumber = false,
): unknown {
  if (value === null || value === undefined) return undefined;
  if (Array.isArray(value)) {
    return value.flatMap((item) => normalizeReply(item, numbers, isNumber) ?? []);
  }
  if (typeof value === 'object') {
    const entries = Object.entries(value).map(([name, value]) => [
      name,
      // It has the names of all wrong entries, numbers among them, with what is wrong in words.
      name === 'validationErrors'
        ? normalizeReply(value)
        : normalizeReply(value, numbers, isNumber || Object.hasOwn(numbers, name)),
    ]);
    return Object.fromEntries(entries.filter(([, value]) => value !== undefined));
  }
  if (typeof value === 'boolean') return value;
  if (isNumber) return toNumber(value as number | string);
  const text = String(value);
  return YES_NO_SPELLINGS.get(text) ?? text;
}
const YES_NO_SPELLINGS = new Map([
  ['YES', 'Yes'],
  ['NO', 'No'],
]);

/** Undefined when there is none: a missing amount is not 0. */
function toNumber(value: number | string): number | undefined {
  const number = String(value).trim() ? Number(value) : NaN;
  return Number.isNaN(number) ? undefined : number;
}
