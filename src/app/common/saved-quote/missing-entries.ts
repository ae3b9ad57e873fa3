/**
 * Whether an entry, such as the occupation, is missing for some of the people. If a finished proposal lacks it for all
 * of them, it isn't missing: the saved quote only omits it.
 */
export function isEntryMissingForSome<P>(
  people: readonly P[],
  getEntry: (person: P) => unknown,
  isProposalFinished: boolean,
): boolean {
  const knownCount = people.filter(getEntry).length;
  return knownCount < people.length && !(isProposalFinished && !knownCount);
}

/** Whether an entry is missing. In a finished proposal, `undefined` only means that the saved quote omits the entry. */
export function isEntryMissing(entry: unknown, isProposalFinished: boolean): boolean {
  return !entry && !(isProposalFinished && entry === undefined);
}
