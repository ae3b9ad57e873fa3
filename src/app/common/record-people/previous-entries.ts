import { normalizeForComparison } from '../product/describe';
import { PolicyPerson } from '../product/product-people';
import { createPersonKey, getPersonName, isProposer } from './people';

/**
 * Returns the previous entry of each person in `currentPeople`. If a person has replaced another one, this is the
 * replaced person's entry. If a person was added, it is undefined.
 */
export function matchPreviousPeople(
  currentPeople: readonly PolicyPerson[],
  previousPeople: readonly PolicyPerson[],
): (PolicyPerson | undefined)[] {
  const unmatchedPeople = [...previousPeople];
  const matchedPeople = currentPeople.map((): PolicyPerson | undefined => undefined);
  const matchBy = (
    isMatch: (previous: PolicyPerson, current: PolicyPerson, isSameIndex: boolean) => boolean,
  ) =>
    currentPeople.forEach((current, index) => {
      const foundIndex = matchedPeople[index]
        ? -1
        : unmatchedPeople.findIndex((previous) =>
            isMatch(previous, current, previous === previousPeople[index]),
          );
      if (foundIndex >= 0) [matchedPeople[index]] = unmatchedPeople.splice(foundIndex, 1);
    });
  // First, matches people with the same name and birth date, even if their place in the list has changed. But the
  // proposer doesn't match a relative at another place, because the user may have swapped their names.
  matchBy(
    (previous, current, isSameIndex) =>
      isSamePerson(previous, current) &&
      (isSameIndex || isProposer(previous) === isProposer(current)),
  );
  // Then matches the first son with the previous first son, and so on. If two sons have swapped names, their birth
  // dates still match.
  matchBy(
    (previous, current) =>
      getIndexAmongSameRelation(previousPeople, previous) ===
        getIndexAmongSameRelation(currentPeople, current) && isLikelySamePerson(previous, current),
  );
  matchBy(isLikelySamePerson);
  // Finally, matches by relation alone. Travellers without name and relation are matched by their place in the list.
  matchBy(
    (previous, current, isSameIndex) =>
      hasSameRelation(previous, current) &&
      (isSameIndex || !!(previous.firstName || previous.relationshipWithProposer)),
  );
  return matchedPeople;
}

/** Whether name and birth date are the same, or for people without names, the relation and the birth date. */
function isSamePerson(previous: PolicyPerson, current: PolicyPerson): boolean {
  if (previous.firstName || current.firstName)
    return !!createPersonKey(current) && createPersonKey(previous) === createPersonKey(current);
  return hasSameRelation(previous, current) && hasSameBirthDate(previous, current);
}

/**
 * Whether the relation and either the name or the birth date are the same. The other detail may have been corrected.
 */
function isLikelySamePerson(previous: PolicyPerson, current: PolicyPerson): boolean {
  const [previousName, currentName] = [previous, current].map((person) =>
    normalizeForComparison(getPersonName(person)),
  );
  return (
    hasSameRelation(previous, current) &&
    (hasSameBirthDate(previous, current) || (!!currentName && previousName === currentName))
  );
}

/**
 * Returns the person's place among the people with the same relation, for example 1 for the second son. This place
 * stays the same if a daughter is added.
 */
function getIndexAmongSameRelation(people: readonly PolicyPerson[], person: PolicyPerson): number {
  return people.filter((other) => hasSameRelation(person, other)).indexOf(person);
}

function hasSameRelation(previous: PolicyPerson, current: PolicyPerson): boolean {
  return previous.relationshipWithProposer === current.relationshipWithProposer;
}

function hasSameBirthDate(previous: PolicyPerson, current: PolicyPerson): boolean {
  return !!current.dateOfBirth && previous.dateOfBirth === current.dateOfBirth;
}
