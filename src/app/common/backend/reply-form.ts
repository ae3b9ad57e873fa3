/**
 * The names of all numbers, or all texts, in a record. One that holds nothing else is named itself. What may be either
 * is a number.
 */
export type NamesOf<Kind, T> = T extends readonly (infer One)[]
  ? NamesOf<Kind, One>
  : string extends keyof T
    ? never
    : T extends object
      ? { [K in keyof T & string]-?: NameAt<Kind, K, NonNullable<T[K]>> }[keyof T & string]
      : never;
type NameAt<Kind, K, V, Whole = V> = V extends Kind
  ? [Extract<Whole, number>] extends [Kind]
    ? K
    : never
  : V extends readonly (infer One)[]
    ? NameAt<Kind, K, One>
    : string extends keyof V
      ? NameAt<Kind, K, V[keyof V]>
      : NamesOf<Kind, V>;

/** Which entries of a back end's replies are numbers. */
export type Numbers<Name extends string = string> = Readonly<Partial<Record<Name, true>>>;

/** For a table of numbers: `named('premium igst', 'sumInsured')` */
export function named<Names extends string>(...names: Names[]): Record<Word<Names>, true> {
  const all = names.join(' ').split(' ');
  return Object.fromEntries(all.map((name) => [name, true])) as Record<Word<Names>, true>;
}
type Word<Names, Found = never> = Names extends `${infer First} ${infer Others}`
  ? Word<Others, Found | First>
  : Found | Names;

/**
 * Every reply comes in one form: what is null is left out, numbers are numbers, and all else is text, with "Yes" and
 * "No" for an answer. Only what is neither, such as `true`, stays as it is.
 */
export function inOurForm(told: unknown, numbers: Numbers = {}, isNumber = false): unknown {
  if (told === null || told === undefined) return undefined;
  if (Array.isArray(told)) {
    return told.flatMap((one) => inOurForm(one, numbers, isNumber) ?? []);
  }
  if (typeof told === 'object') {
    const entries = Object.entries(told).map(([name, value]) => [
      name,
      // It has the names of all wrong entries, numbers among them, with what is wrong in words.
      name === 'validationErrors'
        ? inOurForm(value)
        : inOurForm(value, numbers, isNumber || Object.hasOwn(numbers, name)),
    ]);
    return Object.fromEntries(entries.filter(([, value]) => value !== undefined));
  }
  if (typeof told === 'boolean') return told;
  if (isNumber) return numberIn(told as number | string);
  const text = String(told);
  return ANSWERS.get(text) ?? text;
}
const ANSWERS = new Map([
  ['YES', 'Yes'],
  ['NO', 'No'],
]);

/** Undefined when there is none: a missing amount is not 0. */
function numberIn(value: number | string): number | undefined {
  const number = String(value).trim() ? Number(value) : NaN;
  return Number.isNaN(number) ? undefined : number;
}
