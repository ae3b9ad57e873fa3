/**
 * Whether some of the people lack an entry, such as the occupation. False if everybody in a finished proposal lacks it,
 * because the saved quote then only omits it.
 */
export function isEntryMissingForSome<P>(
  people: readonly P[],
  getEntry: (person: P) => unknown,
  maySavedQuoteOmitEntry: boolean,
): boolean {
  const knownCount = people.filter(getEntry).length;
  return knownCount < people.length && !(maySavedQuoteOmitEntry && !knownCount);
}

/** Whether an entry is missing. In a finished proposal, `undefined` only means that the saved quote omits the entry. */
export function isEntryMissing(entry: unknown, maySavedQuoteOmitEntry: boolean): boolean {
  return !entry && !(maySavedQuoteOmitEntry && entry === undefined);
}
