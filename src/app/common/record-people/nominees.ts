import { normalizeText } from '../product/describe';
import { Product } from '../product/product';
import { Nominee, PersonDetails, UpdateNominee } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';
import { isProposer, personKey } from './people';
import { matchPreviousPeople } from './previous-entries';

/** What most back ends call a nominee's fields. */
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

/** `relation`: to the one whose nominee it is, where that is known. */
type KnownPerson = Partial<PolicyPerson> & Nominee;

/** Of whoever has no name yet, only the birth date was taken. */
export function matchesNominee(person: PersonDetails, nominee: PersonDetails): boolean {
  if (person.firstName) return personKey(person) === personKey(nominee);
  return !!person.dateOfBirth && person.dateOfBirth === nominee.dateOfBirth;
}

/**
 * Whoever was picked is a copy of one of the people `previousPeople`, and stays the one at that place, whatever is corrected
 * there, unless they have only changed places. All others were typed, and follow nobody: whoever has the birth date of somebody
 * without a name counts as picked. `currentPeople`: the same people, in the same order. `nominator`: nobody is their own nominee.
 */
export function createNomineeUpdater(
  previousPeople: readonly (KnownPerson | undefined)[],
  currentPeople: readonly KnownPerson[],
  nominator?: PersonDetails,
): UpdateNominee {
  return (nominee) => {
    const matches = previousPeople.filter((person) => person && matchesNominee(person, nominee));
    const namedMatch = matches.find((person) => person?.firstName);
    // The relation only tells several apart who were born that day: the father of a child is "Self" here.
    const relation = normalizeText(nominee.relation);
    const relatedMatches = matches.filter(
      (person) => normalizeText(person?.relationshipWithProposer) === relation,
    );
    const unnamedMatches = matches.length > 1 ? relatedMatches : matches;
    const previous = namedMatch ?? (unnamedMatches.length > 1 ? undefined : unnamedMatches[0]); // one of twins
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
        normalizeText(nominee[field]) === normalizeText(previous[field]), // otherwise it was typed
    );
    // Some back ends keep a nominee's name in one text: "Arvind", "Kumar Mehta" may be "Arvind Kumar", "Mehta".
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
 * The price may have been sent to “Arvind”, who is Arvind Mehta as a nominee: whoever has the same first name, before and now,
 * and the same birth date leads that date, and nothing else.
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

/** What a part of a record calls otherwise than most. Everybody is told of by name and birth date. */
type NomineeKeys<Part> = Partial<Record<keyof typeof DEFAULT_NOMINEE_KEYS, keyof Part>> & {
  [
    Field in
      | 'firstName'
      | 'lastName'
      | 'dateOfBirth' as (typeof DEFAULT_NOMINEE_KEYS)[Field] extends keyof Part ? never : Field
  ]: keyof Part;
};

/** For a nominee in a part of a record. */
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

/** With whose nominee each of them is. */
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

/** After people were corrected in a record. `openedRecord`: as a form has them that may enter the nominees of that time again. */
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
      // Whoever was named since then may be called as one of them was: a wife who buys now names her husband.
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
