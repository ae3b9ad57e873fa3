/** A record as requests carry it: without the fields that only the app needs. */
export function requestBody<R extends object>(
  record: R,
  unsent: readonly string[] = [],
): Partial<R> {
  const sent = Object.entries(record).filter(([field]) => !unsent.includes(field));
  return Object.fromEntries(sent) as Partial<R>;
}
