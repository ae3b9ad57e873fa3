/** For records with fields that only the app needs: requests carry the others. */
export function omitFields<R extends object>(...omittedFields: readonly (keyof R)[]) {
  return (record: R): Partial<R> => {
    const sentFields = Object.entries(record).filter(
      ([field]) => !omittedFields.includes(field as keyof R),
    );
    return Object.fromEntries(sentFields) as Partial<R>;
  };
}

/** Put over a record, this leaves out of a request what stays in the browser. Unless it names all of that, it doesn't compile. */
export type UnsentFields<Local> = Readonly<Record<keyof Local, undefined>>;

/** What stands for entries that nobody has made yet, field by field. */
export type Placeholders<E> = Partial<Record<keyof E, string | number>>;

/**
 * Some back ends give no price without a customer. Until somebody is named they get placeholders, which
 * travel in requests only: a record never holds them, so nothing can be sent to them.
 */
export function withPlaceholders<E extends object>(entries: E, placeholders: Placeholders<E>): E {
  const missingFields = Object.entries(placeholders).filter(
    ([field]) => !entries[field as keyof E],
  );
  return { ...entries, ...Object.fromEntries(missingFields) };
}

/** For what comes back as it was sent. */
export function withoutPlaceholders<E extends object>(
  entries: E,
  placeholders: Placeholders<E>,
): E {
  const isPlaceholder = ([field, value]: [string, unknown]) =>
    String(entries[field as keyof E]) === String(value);
  const placeholderFields = Object.entries(placeholders).filter(isPlaceholder);
  return { ...entries, ...Object.fromEntries(placeholderFields.map(([field]) => [field, ''])) };
}
