import { normalizeText } from '../product/describe';
import { Product } from '../product/product';
import { Nominee, PersonDetails, UpdateNominee } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';
import { createPersonKey, isProposer } from './people';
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

/**
 * A person who can be picked as a nominee. `relation` is the relation to the person who names the nominee, if it is
 * known.
 */
type KnownPerson = Partial<PolicyPerson> & Nominee;

/** Whether this person was picked as the nominee. If the person has no name yet, the birth dates are compared. */
export function matchesNominee(person: PersonDetails, nominee: PersonDetails): boolean {
  if (person.firstName) return createPersonKey(person) === createPersonKey(nominee);
  return !!person.dateOfBirth && person.dateOfBirth === nominee.dateOfBirth;
}

/**
 * Returns a function that corrects a nominee who was picked from `previousPeople`, if that person was corrected since,
 * for example a misspelt name. `currentPeople` has the same people in the same order. Nominees who were typed stay as
 * they are, and so do those who have only changed places in the list. `nominator` is the person who has named the
 * nominee.
 */
export function createNomineeUpdater(
  previousPeople: readonly (KnownPerson | undefined)[],
  currentPeople: readonly KnownPerson[],
  nominator?: PersonDetails,
): UpdateNominee {
  return (nominee) => {
    const matches = previousPeople.filter((person) => person && matchesNominee(person, nominee));
    const namedMatch = matches.find((person) => person?.firstName);
    // The relation is compared only to tell people with the same birth date apart. It often differs: a child's nominee
    // is "Father", but the same person is "Self" in this list.
    const relation = normalizeText(nominee.relation);
    const relatedMatches = matches.filter(
      (person) => normalizeText(person?.relationshipWithProposer) === relation,
    );
    const unnamedMatches = matches.length > 1 ? relatedMatches : matches;
    const previous = namedMatch ?? (unnamedMatches.length > 1 ? undefined : unnamedMatches[0]); // none if several match, such as twins
    if (!previous) return findCorrectedBirthDate(nominee, previousPeople, currentPeople);
    const current = currentPeople[previousPeople.indexOf(previous)];
    if (!current || (previous.firstName && !current.firstName)) return {};
    const nomineeKey = createPersonKey(nominee);
    const isRenamed = !!previous.firstName && createPersonKey(current) !== nomineeKey;
    if (
      isRenamed &&
      currentPeople.some((person) => person !== nominator && createPersonKey(person) === nomineeKey)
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
 * Returns the corrected birth date of a person with the nominee's first name and old birth date. The last name isn't
 * compared, because a person who was entered as "Arvind" to get a price may be "Arvind Mehta" as a nominee.
 */
function findCorrectedBirthDate(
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

/**
 * The names of a nominee's fields in a part of a record, where they differ from the default. If the part lacks the
 * default field for a name or the birth date, that field is required here.
 */
type NomineeKeys<Part> = Partial<Record<keyof typeof DEFAULT_NOMINEE_KEYS, keyof Part>> & {
  [
    Field in
      | 'firstName'
      | 'lastName'
      | 'dateOfBirth' as (typeof DEFAULT_NOMINEE_KEYS)[Field] extends keyof Part ? never : Field
  ]: keyof Part;
};

/** Updates the nominee in a part of a record. `specialKeys` are field names that differ from the default. */
export function updateNomineeFields<Part extends object>(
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
export function findNominees<R>(
  { nominees, people = () => [] }: ProductWithNominees<R>,
  record: R,
) {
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
 * Corrects the nominees who were picked from the people in a record. Call this after these people were corrected.
 * `openedRecord` is the record with which the form opened: the form may have written its nominees into the record
 * again, without later corrections.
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
    const oldNomineeKeys = findNominees(product, oldRecord).map(createPersonKey);
    let nomineeIndex = 0;
    nominees.updateEach(record, (nominee, nominatorIndex) => {
      // Nominees who were entered since `oldRecord` stay as they are, even if a previous person has the same name. For
      // example, the wife may have replaced her husband as the proposer, and named him as her nominee.
      const isUnchanged = oldNomineeKeys[nomineeIndex++] === createPersonKey(nominee);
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
