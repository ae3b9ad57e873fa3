import { normalizeText } from '../product/describe';
import { PolicyPerson } from '../product/product-people';
import { createPersonKey, isProposer, personName } from './people';

/**
 * Returns for each of the `currentPeople` the same person's entry in `previousPeople`, or the entry that the person has
 * replaced. Undefined for people who were added.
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
  // First, finds the same person, perhaps at another place in the list, because others have left. But if the proposer
  // has swapped names with somebody, the relation decides.
  matchBy(
    (previous, current, isSamePlace) =>
      isSamePerson(previous, current) &&
      (isSamePlace || isProposer(previous) === isProposer(current)),
  );
  // Then compares the first son with the first son, and so on, because two sons may have had each other's names.
  matchBy(
    (previous, current) =>
      indexAmongSameRelation(previousPeople, previous) ===
        indexAmongSameRelation(currentPeople, current) && isCorrectedPerson(previous, current),
  );
  matchBy(isCorrectedPerson);
  // At last, compares only the relation. Travellers may have only a birth date, so that only their place identifies
  // them.
  matchBy(
    (previous, current, isSamePlace) =>
      hasSameRelation(previous, current) &&
      (isSamePlace || !!(previous.firstName || previous.relationshipWithProposer)),
  );
  return matchedPeople;
}

/** Whether name and birth date are the same. For people without names, compares the relation and the birth date. */
function isSamePerson(previous: PolicyPerson, current: PolicyPerson): boolean {
  if (previous.firstName || current.firstName)
    return !!createPersonKey(current) && createPersonKey(previous) === createPersonKey(current);
  return hasSameRelation(previous, current) && hasSameBirthDate(previous, current);
}

/** Whether the relation is the same, and at most one of name and birth date was corrected. */
function isCorrectedPerson(previous: PolicyPerson, current: PolicyPerson): boolean {
  const [previousName, currentName] = [previous, current].map((person) =>
    normalizeText(personName(person)),
  );
  return (
    hasSameRelation(previous, current) &&
    (hasSameBirthDate(previous, current) || (!!currentName && previousName === currentName))
  );
}

/**
 * Returns the person's place among people with the same relation, for example 1 for the second son. Others are ignored,
 * because they may have left or joined.
 */
function indexAmongSameRelation(people: readonly PolicyPerson[], person: PolicyPerson): number {
  return people.filter((other) => hasSameRelation(person, other)).indexOf(person);
}

function hasSameRelation(previous: PolicyPerson, current: PolicyPerson): boolean {
  return previous.relationshipWithProposer === current.relationshipWithProposer;
}

function hasSameBirthDate(previous: PolicyPerson, current: PolicyPerson): boolean {
  return !!current.dateOfBirth && previous.dateOfBirth === current.dateOfBirth;
}
