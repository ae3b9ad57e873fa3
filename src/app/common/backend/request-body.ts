/** Creates a `body` function that leaves out fields which only the app needs. */
export function createFieldOmitter<R extends object>(...omittedFields: readonly (keyof R)[]) {
  return (record: R): Partial<R> => {
    const sentFields = Object.entries(record).filter(
      ([field]) => !omittedFields.includes(field as keyof R),
    );
    return Object.fromEntries(sentFields) as Partial<R>;
  };
}

/** Spread this over a record to leave its local fields out of a request. It has to name all of them to compile. */
export type UnsentFields<Local> = Readonly<Record<keyof Local, undefined>>;

/** Values for missing entries, by field. */
export type Placeholders<E> = Partial<Record<keyof E, string | number>>;

/**
 * Fills in placeholders for missing entries, because some back ends give no price without a customer. Never put them
 * into a record, so that nothing is sent to a made-up address.
 */
export function withPlaceholders<E extends object>(entries: E, placeholders: Placeholders<E>): E {
  const missingFields = Object.entries(placeholders).filter(
    ([field]) => !entries[field as keyof E],
  );
  return { ...entries, ...Object.fromEntries(missingFields) };
}

/** Removes the placeholders from a reply that repeats the request. */
export function withoutPlaceholders<E extends object>(
  entries: E,
  placeholders: Placeholders<E>,
): E {
  const isPlaceholder = ([field, value]: [string, unknown]) =>
    String(entries[field as keyof E]) === String(value);
  const placeholderFields = Object.entries(placeholders).filter(isPlaceholder);
  return { ...entries, ...Object.fromEntries(placeholderFields.map(([field]) => [field, ''])) };
}
