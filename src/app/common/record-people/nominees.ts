import { normalizeText } from '../product/describe';
import { Product } from '../product/product';
import { Nominee, PersonDetails, UpdateNominee } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';
import { isProposer, personKey } from './people';
import { matchPreviousPeople } from './previous-entries';

/** The names that most back ends use for a nominee's fields. */
const DEFAULT_NOMINEE_KEYS = {
  firstName: 'nomineeFirstName',
  lastName: 'nomineeLastName',
  dateOfBirth: 'nomineeDateOfBirth',
  gender: 'nomineeGender',
  occupation: 'nomineeOccupation',
  relation: 'nomineeRelationship',
} as const satisfies Nominee;
const NOMINEE_FIELDS = [
  'firstName',
  'lastName',
  'dateOfBirth',
  'gender',
  'occupation',
  'relation',
] as const;

/** `relation` is the relation to the person who has named the nominee, if it is known. */
type KnownPerson = Partial<PolicyPerson> & Nominee;

/** Whether a nominee is a copy of this person. Without a name, only the birth date was copied. */
export function matchesNominee(person: PersonDetails, nominee: PersonDetails): boolean {
  if (person.firstName) return personKey(person) === personKey(nominee);
  return !!person.dateOfBirth && person.dateOfBirth === nominee.dateOfBirth;
}

/**
 * Returns a function that gives a nominee who was picked from `previousPeople` the corrections of the same person in
 * `currentPeople`. Both lists have the same order. Nominees who were typed stay as they are, and so do those who have
 * only changed places in the list. `nominator` is the person who has named the nominee.
 */
export function createNomineeUpdater(
  previousPeople: readonly (KnownPerson | undefined)[],
  currentPeople: readonly KnownPerson[],
  nominator?: PersonDetails,
): UpdateNominee {
  return (nominee) => {
    const matches = previousPeople.filter((person) => person && matchesNominee(person, nominee));
    const namedMatch = matches.find((person) => person?.firstName);
    // The relation only tells people with the same birth date apart, because a child's father is "Self" in this list.
    const relation = normalizeText(nominee.relation);
    const relatedMatches = matches.filter(
      (person) => normalizeText(person?.relationshipWithProposer) === relation,
    );
    const unnamedMatches = matches.length > 1 ? relatedMatches : matches;
    const previous = namedMatch ?? (unnamedMatches.length > 1 ? undefined : unnamedMatches[0]); // none if several match, such as twins
    if (!previous) return correctedBirthDate(nominee, previousPeople, currentPeople);
    const current = currentPeople[previousPeople.indexOf(previous)];
    if (!current || (previous.firstName && !current.firstName)) return {};
    const nomineeKey = personKey(nominee);
    const isRenamed = !!previous.firstName && personKey(current) !== nomineeKey;
    if (
      isRenamed &&
      currentPeople.some((person) => person !== nominator && personKey(person) === nomineeKey)
    )
      return {};
    const changedFields = NOMINEE_FIELDS.filter(
      (field) =>
        (current[field] || field === 'lastName') &&
        current[field] !== previous[field] &&
        normalizeText(nominee[field]) === normalizeText(previous[field]), // otherwise the user has changed it
    );
    // Some back ends store a nominee's name as one text, so that "Arvind", "Kumar Mehta" may come back as "Arvind
    // Kumar", "Mehta".
    const isNameSplitDifferently =
      normalizeText(nominee.firstName) !== normalizeText(previous.firstName);
    const { firstName, lastName = '' } = current;
    return {
      ...Object.fromEntries(changedFields.map((field) => [field, current[field]])),
      ...(isNameSplitDifferently && isRenamed && { firstName, lastName }),
    };
  };
}

/**
 * Returns a corrected birth date for a nominee with the first name and the old birth date of a person: “Arvind” for the
 * price may be Arvind Mehta as the nominee.
 */
function correctedBirthDate(
  { firstName, dateOfBirth }: PersonDetails,
  previousPeople: readonly (KnownPerson | undefined)[],
  currentPeople: readonly KnownPerson[],
): PersonDetails {
  const name = normalizeText(firstName);
  const isAlike = (previous: KnownPerson | undefined, current: KnownPerson) =>
    previous?.dateOfBirth === dateOfBirth &&
    [previous, current].every((person) => name && normalizeText(person?.firstName) === name);
  const match = currentPeople.find((person, index) => isAlike(previousPeople[index], person));
  return match?.dateOfBirth ? { dateOfBirth: match.dateOfBirth } : {};
}

/** Field names that differ from the default. Those of the names and the birth date are required then. */
type NomineeKeys<Part> = Partial<Record<keyof typeof DEFAULT_NOMINEE_KEYS, keyof Part>> & {
  [
    Field in
      | 'firstName'
      | 'lastName'
      | 'dateOfBirth' as (typeof DEFAULT_NOMINEE_KEYS)[Field] extends keyof Part ? never : Field
  ]: keyof Part;
};

/** Updates the nominee in a part of a record. `specialKeys` are field names that differ from the default. */
export function updateNomineeIn<Part extends object>(
  recordPart: Part,
  update: UpdateNominee,
  ...[specialKeys]: object extends NomineeKeys<Part> ? [NomineeKeys<Part>?] : [NomineeKeys<Part>]
): void {
  const recordFields = recordPart as Record<string, string>;
  const keys = { ...DEFAULT_NOMINEE_KEYS, ...specialKeys } as Record<string, string>;
  const presentFields = NOMINEE_FIELDS.filter((field) => keys[field] in recordPart);
  const changes = update(
    Object.fromEntries(presentFields.map((field) => [field, recordFields[keys[field]]])),
  );
  for (const field of presentFields) {
    if (changes[field] !== undefined) recordFields[keys[field]] = changes[field];
  }
}

export type ProductWithNominees<R> = Partial<Pick<Product<R>, 'nominees' | 'people'>>;

/** Returns all nominees, each with the person who has named them. */
export function nomineesIn<R>({ nominees, people = () => [] }: ProductWithNominees<R>, record: R) {
  const allPeople = people(record);
  const foundNominees: (Nominee & { nominator?: PolicyPerson })[] = [];
  nominees?.updateEach(record, (nominee, nominatorIndex) => {
    foundNominees.push({ ...nominee, nominator: findNominator(allPeople, nominatorIndex) });
    return {};
  });
  return foundNominees;
}

function findNominator(
  people: readonly PolicyPerson[],
  nominatorIndex?: number,
): PolicyPerson | undefined {
  return nominatorIndex === undefined ? people.find(isProposer) : people[nominatorIndex];
}

/**
 * Call this after people were corrected in a record, to correct nominees who were picked from them. `openedRecord` is
 * the record with which the form opened: the form may write the nominees from there again.
 */
export function updateNominees<R>(
  product: ProductWithNominees<R>,
  record: R,
  previousRecord: R,
  openedRecord = previousRecord,
): void {
  const { nominees, people } = product;
  if (!nominees || !people) return;
  for (const oldRecord of new Set([openedRecord, previousRecord])) {
    const currentPeople = people(record);
    const previousPeople = matchPreviousPeople(currentPeople, people(oldRecord));
    const oldNomineeKeys = nomineesIn(product, oldRecord).map(personKey);
    let nomineeIndex = 0;
    nominees.updateEach(record, (nominee, nominatorIndex) => {
      // A nominee who was named since then is not a copy, even with a previous person's name: a wife who buys now may
      // name her husband.
      const isUnchanged = oldNomineeKeys[nomineeIndex++] === personKey(nominee);
      return isUnchanged
        ? createNomineeUpdater(
            previousPeople,
            currentPeople,
            findNominator(currentPeople, nominatorIndex),
          )(nominee)
        : {};
    });
  }
}
