import { normalizeText } from '../product/describe';
import { PersonDetails } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';
import { isProposer, personName } from './people';
import { matchPreviousPeople } from './previous-entries';

export interface RenamedPerson {
  previous: PolicyPerson;
  current: PolicyPerson;
}

/** Returns the entries whose new name may be another person's, and not only a corrected spelling. */
export function findRenamedPeople(
  currentPeople: readonly PolicyPerson[],
  previousPeople: readonly PolicyPerson[],
): RenamedPerson[] {
  const matchedPeople = isSameFamily(currentPeople, previousPeople)
    ? previousPeople
    : matchPreviousPeople(currentPeople, previousPeople);
  const previousProposer = previousPeople.find(isProposer);
  return currentPeople.flatMap((current, index) => {
    const previous = (isProposer(current) && previousProposer) || matchedPeople[index]; // one of the others may be the proposer now
    return previous && mayBeAnotherPerson(previous, current) ? [{ previous, current }] : [];
  });
}

/** "Arvind Mehta is now Vijay Rao. All other details …", or '' if nobody was renamed. */
export function renamedPeopleText(renamedPeople: readonly RenamedPerson[]): string {
  const sentences = renamedPeople.map(
    ({ previous, current }) => `${personName(previous)} is now ${personName(current)}. `,
  );
  return sentences.length
    ? `${sentences.join('')}All other details are the same as before. Check them`
    : '';
}

/**
 * Whether the relations are the same as before, and everybody has a name. Then people are compared by their place,
 * because two sons may have got each other's names.
 */
function isSameFamily(
  currentPeople: readonly PolicyPerson[],
  previousPeople: readonly PolicyPerson[],
): boolean {
  const relations = [currentPeople, previousPeople].map((people) =>
    people.map((person) => person.relationshipWithProposer).join(),
  );
  return relations[0] === relations[1] && currentPeople.every(({ firstName }) => firstName);
}

/** Whether a new name may be another person's. "Mohd" and "Mohammed" with the same birth date are taken for one person. */
function mayBeAnotherPerson(previous: PersonDetails, current: PersonDetails): boolean {
  const [previousName, currentName] = [previous, current].map((person) =>
    normalizeText(personName(person)),
  );
  if (!previousName || !currentName || previousName === currentName) return false;
  const isCompatible = (field: 'dateOfBirth' | 'gender') =>
    !previous[field] || !current[field] || previous[field] === current[field];
  return !(
    (hasSwappedNames(previous, current) || isRespelled(previous.firstName, current.firstName)) &&
    isCompatible('dateOfBirth') &&
    isCompatible('gender')
  );
}

/** Whether only the order of the words differs: "Arvind Mehta" and "Mehta Arvind". */
function hasSwappedNames(...people: PersonDetails[]): boolean {
  const [previousWords, currentWords] = people.map((person) =>
    personName(person).split(/\s+/).map(normalizeText).sort().join(),
  );
  return previousWords === currentWords;
}

/**
 * Whether a name may be another spelling of the other one: letters are missing, one is wrong, some have changed places,
 * or the consonants sound the same. With another initial it is another name: Mohan isn't Rohan. Also true if a name is
 * empty.
 */
export function isRespelled(previousName = '', currentName = ''): boolean {
  const [shorter, longer] = [previousName, currentName]
    .map((name) => [...normalizeText(name)])
    .sort((first, second) => first.length - second.length);
  const [previousInitials, currentInitials] = [previousName, currentName].map(
    (name): string[] => name.toLowerCase().match(/(?<!\S)\p{L}/gu) ?? [],
  );
  if (!shorter.length) return true;
  if (!currentInitials.some((initial) => previousInitials.includes(initial))) return false;
  const matchedCount = longer.reduce(
    (count, letter) => (letter === shorter[count] ? count + 1 : count),
    0,
  );
  const hasSameLetters = [...shorter].sort().join() === [...longer].sort().join();
  if (matchedCount === shorter.length || hasSameLetters) return true;
  const wrongLetters = longer.filter((letter, index) => letter !== shorter[index]);
  const isSmallMistake =
    wrongLetters.length === 1 ||
    reduceToConsonants(previousName) === reduceToConsonants(currentName);
  return isSmallMistake && previousInitials.join() === currentInitials.join();
}

/** The consonants as they sound: the same for "Laxmi" and "Lakshmi", but not for "Mohan" and "Meena". */
function reduceToConsonants(name: string): string {
  return normalizeText(name)
    .replaceAll('x', 'ks')
    .replace(/(.)\1+/g, '$1')
    .replace(/(?<=[^aeiou])h|\B(?:[aeiou]|[hwy](?![aeiou]))/g, '');
}
