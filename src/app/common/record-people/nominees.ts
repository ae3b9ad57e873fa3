import { normalizeForComparison } from '../product/describe';
import { Product } from '../product/product';
import { Nominee, PersonDetails, UpdateNominee } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';
import { createPersonKey, isProposer } from './people';
import { matchPreviousPeople } from './previous-entries';

/** The names that most back ends use for the fields of a nominee. */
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

/** A person who can be picked as a nominee. `relation` is the relation to the person who names the nominee. */
type KnownPerson = Partial<PolicyPerson> & Nominee;

/** Whether the nominee is this person. If the person has no name yet, only the birth dates are compared. */
export function matchesNominee(person: PersonDetails, nominee: PersonDetails): boolean {
  if (person.firstName) return createPersonKey(person) === createPersonKey(nominee);
  return !!person.dateOfBirth && person.dateOfBirth === nominee.dateOfBirth;
}

/**
 * Returns a function that corrects a nominee who is also one of the people in the record. For example, if the nominee
 * is the insured father, the nominee gets the father's corrected name. Both lists must have the same people in the same
 * order. `nominator` is the person who has named the nominee.
 */
export function createNomineeUpdater(
  previousPeople: readonly (KnownPerson | undefined)[],
  currentPeople: readonly KnownPerson[],
  nominator?: PersonDetails,
): UpdateNominee {
  return (nominee) => {
    const matchingPeople = previousPeople.filter(
      (person) => person && matchesNominee(person, nominee),
    );
    const namedMatch = matchingPeople.find((person) => person?.firstName);
    // Compares the relation only if several people match, because it often differs for the same person. For example, a
    // child's nominee is the "Father", but in the list of people, he is "Self".
    const nomineeRelation = normalizeForComparison(nominee.relation);
    const matchesWithSameRelation = matchingPeople.filter(
      (person) => normalizeForComparison(person?.relationshipWithProposer) === nomineeRelation,
    );
    const unnamedMatches = matchingPeople.length > 1 ? matchesWithSameRelation : matchingPeople;
    const previousPerson =
      namedMatch ?? (unnamedMatches.length > 1 ? undefined : unnamedMatches[0]); // no match if there are several, such as twins
    if (!previousPerson) return findBirthDateCorrection(nominee, previousPeople, currentPeople);
    const currentPerson = currentPeople[previousPeople.indexOf(previousPerson)];
    if (!currentPerson || (previousPerson.firstName && !currentPerson.firstName)) return {};
    const nomineeKey = createPersonKey(nominee);
    const isRenamed = !!previousPerson.firstName && createPersonKey(currentPerson) !== nomineeKey;
    if (
      isRenamed &&
      currentPeople.some((person) => person !== nominator && createPersonKey(person) === nomineeKey)
    )
      return {};
    const changedFields = NOMINEE_FIELDS.filter(
      (field) =>
        (currentPerson[field] || field === 'lastName') &&
        currentPerson[field] !== previousPerson[field] &&
        normalizeForComparison(nominee[field]) === normalizeForComparison(previousPerson[field]), // otherwise the user has changed it
    );
    // Some back ends store the first and last name as one text, and split it differently: "Arvind", "Kumar Mehta" may
    // come back as "Arvind Kumar", "Mehta".
    const isNameSplitDifferently =
      normalizeForComparison(nominee.firstName) !==
      normalizeForComparison(previousPerson.firstName);
    const { firstName, lastName = '' } = currentPerson;
    return {
      ...Object.fromEntries(changedFields.map((field) => [field, currentPerson[field]])),
      ...(isNameSplitDifferently && isRenamed && { firstName, lastName }),
    };
  };
}

/**
 * Returns the nominee's new birth date, if the birth date of a person with the same first name was corrected. Last
 * names aren't compared, because "Arvind Mehta" may have been entered as "Arvind" to get a price.
 */
function findBirthDateCorrection(
  { firstName, dateOfBirth }: PersonDetails,
  previousPeople: readonly (KnownPerson | undefined)[],
  currentPeople: readonly KnownPerson[],
): PersonDetails {
  const normalizedFirstName = normalizeForComparison(firstName);
  const matchesNomineeBeforeCorrection = (
    previous: KnownPerson | undefined,
    current: KnownPerson,
  ) =>
    previous?.dateOfBirth === dateOfBirth &&
    [previous, current].every(
      (person) =>
        normalizedFirstName && normalizeForComparison(person?.firstName) === normalizedFirstName,
    );
  const correctedPerson = currentPeople.find((person, index) =>
    matchesNomineeBeforeCorrection(previousPeople[index], person),
  );
  return correctedPerson?.dateOfBirth ? { dateOfBirth: correctedPerson.dateOfBirth } : {};
}

/**
 * Maps a nominee's fields to their names in `Part`, an object in the record: `{ dateOfBirth: 'nomineeDob' }`. Names
 * from `DEFAULT_NOMINEE_KEYS` can be omitted.
 */
type NomineeKeys<Part> = Partial<Record<keyof typeof DEFAULT_NOMINEE_KEYS, keyof Part>> & {
  [
    Field in
      | 'firstName'
      | 'lastName'
      | 'dateOfBirth' as (typeof DEFAULT_NOMINEE_KEYS)[Field] extends keyof Part ? never : Field
  ]: keyof Part;
};

/**
 * Updates the nominee in `recordPart`, for example in the proposer's details. `specialKeys` has the field names that
 * differ from the default.
 */
export function updateNomineeFields<Part extends object>(
  recordPart: Part,
  updateNominee: UpdateNominee,
  ...[specialKeys]: object extends NomineeKeys<Part> ? [NomineeKeys<Part>?] : [NomineeKeys<Part>]
): void {
  const recordFields = recordPart as Record<string, string>;
  const nomineeKeys = { ...DEFAULT_NOMINEE_KEYS, ...specialKeys } as Record<string, string>;
  const presentFields = NOMINEE_FIELDS.filter((field) => nomineeKeys[field] in recordPart);
  const changes = updateNominee(
    Object.fromEntries(presentFields.map((field) => [field, recordFields[nomineeKeys[field]]])),
  );
  for (const field of presentFields) {
    if (changes[field] !== undefined) recordFields[nomineeKeys[field]] = changes[field];
  }
}

export type ProductWithNominees<R> = Partial<Pick<Product<R>, 'nominees' | 'people'>>;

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
 * Updates the nominees who are also insured people or the proposer. Call this after a person's details were corrected.
 * `initialRecord` is the record from when the form opened. The form may have written a nominee's details from that time
 * into the record again.
 */
export function syncNomineesWithPeople<R>(
  product: ProductWithNominees<R>,
  record: R,
  previousRecord: R,
  initialRecord = previousRecord,
): void {
  const { nominees, people } = product;
  if (!nominees || !people) return;
  for (const oldRecord of new Set([initialRecord, previousRecord])) {
    const currentPeople = people(record);
    const previousPeople = matchPreviousPeople(currentPeople, people(oldRecord));
    const oldNomineeKeys = findNominees(product, oldRecord).map(createPersonKey);
    let nomineeIndex = 0;
    nominees.updateEach(record, (nominee, nominatorIndex) => {
      // Updates only nominees who were already in `oldRecord`. A new nominee may have the name of a previous person.
      // For example, the wife may have replaced her husband as the proposer, and named him as her nominee.
      const wasInOldRecord = oldNomineeKeys[nomineeIndex++] === createPersonKey(nominee);
      return wasInOldRecord
        ? createNomineeUpdater(
            previousPeople,
            currentPeople,
            findNominator(currentPeople, nominatorIndex),
          )(nominee)
        : {};
    });
  }
}
