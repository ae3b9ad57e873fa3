import { normalizeText } from '../product/describe';
import { PolicyPerson } from '../product/product-people';
import { isProposer, personKey, personName } from './people';

/**
 * Returns for each of the `currentPeople` the earlier entry that they have kept or replaced. Undefined for people who
 * were added.
 */
export function matchPreviousPeople(
  currentPeople: readonly PolicyPerson[],
  previousPeople: readonly PolicyPerson[],
): (PolicyPerson | undefined)[] {
  const unmatchedPeople = [...previousPeople];
  const matchedPeople = currentPeople.map((): PolicyPerson | undefined => undefined);
  const matchBy = (
    isMatch: (previous: PolicyPerson, current: PolicyPerson, isSamePlace: boolean) => boolean,
  ) =>
    currentPeople.forEach((current, index) => {
      const foundIndex = matchedPeople[index]
        ? -1
        : unmatchedPeople.findIndex((previous) =>
            isMatch(previous, current, previous === previousPeople[index]),
          );
      if (foundIndex >= 0) [matchedPeople[index]] = unmatchedPeople.splice(foundIndex, 1);
    });
  // The same person may be at another place, because others have left. But if a couple has swapped names, the relation
  // decides.
  matchBy(
    (previous, current, isSamePlace) =>
      isSamePerson(previous, current) &&
      (isSamePlace || isProposer(previous) === isProposer(current)),
  );
  // Two sons may have had each other's names, so their order is compared before the name.
  matchBy(
    (previous, current) =>
      indexAmongSameRelation(previousPeople, previous) ===
        indexAmongSameRelation(currentPeople, current) && isCorrectedPerson(previous, current),
  );
  matchBy(isCorrectedPerson);
  // Travellers may have only a birth date, so that only their place identifies them.
  matchBy(
    (previous, current, isSamePlace) =>
      hasSameRelation(previous, current) &&
      (isSamePlace || !!(previous.firstName || previous.relationshipWithProposer)),
  );
  return matchedPeople;
}

/** People without names are compared by relation and birth date. */
function isSamePerson(previous: PolicyPerson, current: PolicyPerson): boolean {
  if (previous.firstName || current.firstName)
    return !!personKey(current) && personKey(previous) === personKey(current);
  return hasSameRelation(previous, current) && hasSameBirthDate(previous, current);
}

/** Whether the name or the birth date has changed, but not both. */
function isCorrectedPerson(previous: PolicyPerson, current: PolicyPerson): boolean {
  const [previousName, currentName] = [previous, current].map((person) =>
    normalizeText(personName(person)),
  );
  return (
    hasSameRelation(previous, current) &&
    (hasSameBirthDate(previous, current) || (!!currentName && previousName === currentName))
  );
}

/** Ignores people with other relations, because they may have left or joined. */
function indexAmongSameRelation(people: readonly PolicyPerson[], person: PolicyPerson): number {
  return people.filter((other) => hasSameRelation(person, other)).indexOf(person);
}

function hasSameRelation(previous: PolicyPerson, current: PolicyPerson): boolean {
  return previous.relationshipWithProposer === current.relationshipWithProposer;
}

function hasSameBirthDate(previous: PolicyPerson, current: PolicyPerson): boolean {
  return !!current.dateOfBirth && previous.dateOfBirth === current.dateOfBirth;
}
