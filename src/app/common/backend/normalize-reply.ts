/**
 * The names of all fields of the type `Kind` (number or string) in `T` and its nested types. A field that can be a
 * number or a text counts as a number field.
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

export type NumberFields<Name extends string = string> = Readonly<Partial<Record<Name, true>>>;

/** Returns `{ premium: true, igst: true }` for `createNumberFields('premium igst')`. */
export function createNumberFields<Names extends string>(
  ...spaceSeparatedNames: Names[]
): Record<WordsOf<Names>, true> {
  const fieldNames = spaceSeparatedNames.join(' ').split(' ');
  return Object.fromEntries(fieldNames.map((name) => [name, true])) as Record<WordsOf<Names>, true>;
}
type WordsOf<Names, Found = never> = Names extends `${infer First} ${infer Others}`
  ? WordsOf<Others, Found | First>
  : Found | Names;

/**
 * Returns a reply with uniform types, because some back ends send numbers as text. The fields in `numberFields` become
 * numbers, and all others except booleans become text. Null is removed, and "YES" becomes "Yes".
 */
export function normalizeReply(
  value: unknown,
  numberFields: NumberFields = {},
  isNumberField = false,
): unknown {
  if (value === null || value === undefined) return undefined;
  if (Array.isArray(value)) {
    return value.flatMap((item) => normalizeReply(item, numberFields, isNumberField) ?? []);
  }
  if (typeof value === 'object') {
    const entries = Object.entries(value).map(([fieldName, fieldValue]) => [
      fieldName,
      // `validationErrors` has an error message for each wrong field, under the field's name. The messages must stay
      // text, even those for number fields.
      fieldName === 'validationErrors'
        ? normalizeReply(fieldValue)
        : normalizeReply(
            fieldValue,
            numberFields,
            isNumberField || Object.hasOwn(numberFields, fieldName),
          ),
    ]);
    return Object.fromEntries(entries.filter(([, value]) => value !== undefined));
  }
  if (typeof value === 'boolean') return value;
  if (isNumberField) return parseNumber(value as number | string);
  const text = String(value);
  return YES_NO_SPELLINGS.get(text) ?? text;
}
const YES_NO_SPELLINGS = new Map([
  ['YES', 'Yes'],
  ['NO', 'No'],
]);

/** Returns undefined if the value is empty or not a number, because a missing amount must not become 0. */
function parseNumber(value: number | string): number | undefined {
  const parsedNumber = String(value).trim() ? Number(value) : NaN;
  return Number.isNaN(parsedNumber) ? undefined : parsedNumber;
}
