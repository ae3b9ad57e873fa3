import { normalizeText } from '../product/describe';
import { PolicyPerson } from '../product/product-people';
import { isProposer, personKey, personName } from './people';

/** Who stood before at the place of each one who is there `currentPeople`. Undefined for whoever has just come. */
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
  // Others may have left before them. But a couple may have changed places.
  matchBy(
    (previous, current, isSamePlace) =>
      isSamePerson(previous, current) &&
      (isSamePlace || isProposer(previous) === isProposer(current)),
  );
  // Two sons may have been named the wrong way round: then their order tells them, and not the name.
  matchBy(
    (previous, current) =>
      indexAmongSameRelation(previousPeople, previous) ===
        indexAmongSameRelation(currentPeople, current) && isCorrectedPerson(previous, current),
  );
  matchBy(isCorrectedPerson);
  // Of travellers, perhaps nothing is known but the birth date: then only their place tells them.
  matchBy(
    (previous, current, isSamePlace) =>
      hasSameRelation(previous, current) &&
      (isSamePlace || !!(previous.firstName || previous.relationshipWithProposer)),
  );
  return matchedPeople;
}

/** Whoever has no name yet is known by the relation and the birth date. */
function isSamePerson(previous: PolicyPerson, current: PolicyPerson): boolean {
  if (previous.firstName || current.firstName)
    return !!personKey(current) && personKey(previous) === personKey(current);
  return hasSameRelation(previous, current) && hasSameBirthDate(previous, current);
}

/** Has another name or another birth date, but not both. */
function isCorrectedPerson(previous: PolicyPerson, current: PolicyPerson): boolean {
  const [previousName, currentName] = [previous, current].map((person) =>
    normalizeText(personName(person)),
  );
  return (
    hasSameRelation(previous, current) &&
    (hasSameBirthDate(previous, current) || (!!currentName && previousName === currentName))
  );
}

/** Among those with the same relation: others may have left, or joined. */
function indexAmongSameRelation(people: readonly PolicyPerson[], person: PolicyPerson): number {
  return people.filter((other) => hasSameRelation(person, other)).indexOf(person);
}

function hasSameRelation(previous: PolicyPerson, current: PolicyPerson): boolean {
  return previous.relationshipWithProposer === current.relationshipWithProposer;
}

function hasSameBirthDate(previous: PolicyPerson, current: PolicyPerson): boolean {
  return !!current.dateOfBirth && previous.dateOfBirth === current.dateOfBirth;
}
