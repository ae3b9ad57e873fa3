/** Creates a `body` function that leaves out the fields that only the app needs. */
export function createFieldOmitter<R extends object>(...omittedFields: readonly (keyof R)[]) {
  return (record: R): Partial<R> => {
    const sentFields = Object.entries(record).filter(
      ([field]) => !omittedFields.includes(field as keyof R),
    );
    return Object.fromEntries(sentFields) as Partial<R>;
  };
}

/**
 * All fields that only the app needs, each set to undefined. Spread this over a record to leave them out of a request.
 * If a field is forgotten, the code doesn't compile.
 */
export type UnsentFields<Local> = Readonly<Record<keyof Local, undefined>>;

/** Made-up values to send for fields that are still empty. */
export type Placeholders<E> = Partial<Record<keyof E, string | number>>;

/**
 * Returns the entries with made-up values in the empty fields, because some back ends give no price without a customer.
 * Never write these values into a record, because the app could then send mail to a made-up address.
 */
export function addPlaceholders<E extends object>(entries: E, placeholders: Placeholders<E>): E {
  const neededPlaceholders = Object.entries(placeholders).filter(
    ([field]) => !entries[field as keyof E],
  );
  return { ...entries, ...Object.fromEntries(neededPlaceholders) };
}

/** Empties the fields that hold a placeholder. Use this for replies that repeat the fields of the request. */
export function removePlaceholders<E extends object>(entries: E, placeholders: Placeholders<E>): E {
  const isPlaceholder = ([field, value]: [string, unknown]) =>
    String(entries[field as keyof E]) === String(value);
  const placeholderFields = Object.entries(placeholders).filter(isPlaceholder);
  return { ...entries, ...Object.fromEntries(placeholderFields.map(([field]) => [field, ''])) };
}
