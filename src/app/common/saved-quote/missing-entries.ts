/**
 * Whether some of the people lack an entry, such as the height. With `maySavedQuoteOmitEntry`, returns false if all
 * people lack the entry, because the saved quote has probably omitted it.
 */
export function isEntryMissingForSome<P>(
  people: readonly P[],
  getEntry: (person: P) => unknown,
  maySavedQuoteOmitEntry: boolean,
): boolean {
  const knownCount = people.filter(getEntry).length;
  return knownCount < people.length && !(maySavedQuoteOmitEntry && !knownCount);
}

/** Whether an entry is missing. With `maySavedQuoteOmitEntry`, an empty entry is missing, but not an undefined one. */
export function isEntryMissing(entry: unknown, maySavedQuoteOmitEntry: boolean): boolean {
  return !entry && !(maySavedQuoteOmitEntry && entry === undefined);
}
