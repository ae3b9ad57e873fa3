/**
 * Whether something still has to be told of one of these people. Of a finished proposal, a saved quote may keep it to itself:
 * there, it is missing only of whom it isn't told as of the others.
 */
export function isMissingForSome<P>(
  people: readonly P[],
  getEntry: (person: P) => unknown,
  isFinished: boolean,
): boolean {
  const knownCount = people.filter(getEntry).length;
  return knownCount < people.length && !(isFinished && !knownCount);
}

/** The same of a single entry: of a finished proposal, only one that is there and empty is missing. */
export function isEntryMissing(entry: unknown, isFinished: boolean): boolean {
  return !entry && !(isFinished && entry === undefined);
}
