import { normalizeForComparison } from '../product/describe';
import { PersonDetails } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';
import { getPersonName, isProposer } from './people';
import { matchPreviousPeople } from './previous-entries';

export interface PossiblyReplacedPerson {
  previous: PolicyPerson;
  current: PolicyPerson;
}

/** Returns the people who may be different people now, because their new name is more than a corrected spelling. */
export function findPossiblyReplacedPeople(
  currentPeople: readonly PolicyPerson[],
  previousPeople: readonly PolicyPerson[],
): PossiblyReplacedPerson[] {
  const matchedPeople = canCompareByIndex(currentPeople, previousPeople)
    ? previousPeople
    : matchPreviousPeople(currentPeople, previousPeople);
  const previousProposer = previousPeople.find(isProposer);
  return currentPeople.flatMap((current, index) => {
    const previous = (isProposer(current) && previousProposer) || matchedPeople[index]; // another person may have become the proposer
    return previous && mayBeAnotherPerson(previous, current) ? [{ previous, current }] : [];
  });
}

/** Returns a text such as "Arvind Mehta is now Vijay Rao. All other details …", or '' if nobody was renamed. */
export function describeReplacedPeople(replacedPeople: readonly PossiblyReplacedPerson[]): string {
  const sentences = replacedPeople.map(
    ({ previous, current }) => `${getPersonName(previous)} is now ${getPersonName(current)}. `,
  );
  return sentences.length
    ? `${sentences.join('')}All other details are the same as before. Check them`
    : '';
}

/**
 * Whether the lists have the same relations in the same order, and everybody has a name now. Each person is then
 * compared with the previous person at the same place, so that the app notices if two sons have swapped names.
 */
function canCompareByIndex(
  currentPeople: readonly PolicyPerson[],
  previousPeople: readonly PolicyPerson[],
): boolean {
  const relations = [currentPeople, previousPeople].map((people) =>
    people.map((person) => person.relationshipWithProposer).join(),
  );
  return relations[0] === relations[1] && currentPeople.every(({ firstName }) => firstName);
}

/** Whether the new name may be another person's. "Mohd" and "Mohammed" with the same birth date count as one person. */
function mayBeAnotherPerson(previous: PersonDetails, current: PersonDetails): boolean {
  const [previousName, currentName] = [previous, current].map((person) =>
    normalizeForComparison(getPersonName(person)),
  );
  if (!previousName || !currentName || previousName === currentName) return false;
  const isCompatible = (field: 'dateOfBirth' | 'gender') =>
    !previous[field] || !current[field] || previous[field] === current[field];
  return !(
    (haveSameNameInAnyOrder(previous, current) ||
      mayBeSameName(previous.firstName, current.firstName)) &&
    isCompatible('dateOfBirth') &&
    isCompatible('gender')
  );
}

/** Whether the names have the same words in another order, such as "Arvind Mehta" and "Mehta Arvind". */
function haveSameNameInAnyOrder(...people: PersonDetails[]): boolean {
  const [previousWords, currentWords] = people.map((person) =>
    getPersonName(person).split(/\s+/).map(normalizeForComparison).sort().join(),
  );
  return previousWords === currentWords;
}

/**
 * Whether two names may be spellings of one name. Letters may be missing or swapped, one letter may be wrong, or the
 * names may sound alike. Names with different initials, such as "Mohan" and "Rohan", are different. Also true if a name
 * is empty.
 */
export function mayBeSameName(previousName = '', currentName = ''): boolean {
  const [shorterName, longerName] = [previousName, currentName]
    .map((name) => [...normalizeForComparison(name)])
    .sort((first, second) => first.length - second.length);
  const [previousInitials, currentInitials] = [previousName, currentName].map(
    (name): string[] => name.toLowerCase().match(/(?<!\S)\p{L}/gu) ?? [],
  );
  if (!shorterName.length) return true;
  if (!currentInitials.some((initial) => previousInitials.includes(initial))) return false;
  const matchedLetterCount = longerName.reduce(
    (count, letter) => (letter === shorterName[count] ? count + 1 : count),
    0,
  );
  const hasSameLetters = [...shorterName].sort().join() === [...longerName].sort().join();
  if (matchedLetterCount === shorterName.length || hasSameLetters) return true;
  const wrongLetters = longerName.filter((letter, index) => letter !== shorterName[index]);
  const isSmallMistake =
    wrongLetters.length === 1 || createPhoneticKey(previousName) === createPhoneticKey(currentName);
  return isSmallMistake && previousInitials.join() === currentInitials.join();
}

/** Returns the same text for names that sound alike, such as "Laxmi" and "Lakshmi", but not for "Mohan" and "Meena". */
function createPhoneticKey(name: string): string {
  return normalizeForComparison(name)
    .replaceAll('x', 'ks')
    .replace(/(.)\1+/g, '$1')
    .replace(/(?<=[^aeiou])h|\B(?:[aeiou]|[hwy](?![aeiou]))/g, '');
}
