import { normalizeText } from '../product/describe';
import { Product } from '../product/product';
import { Nominee, PersonDetails, UpdateNominee } from '../product/product-nominees';
import { Party } from '../product/product-people';
import { isSelf, personKey } from './people';
import { previousEntries } from './previous-entries';

/** What most back ends call a nominee's fields. */
const FIELD_NAMES = {
  firstName: 'nomineeFirstName',
  lastName: 'nomineeLastName',
  dateOfBirth: 'nomineeDateOfBirth',
  gender: 'nomineeGender',
  occupation: 'nomineeOccupation',
  relation: 'nomineeRelationship',
} as const satisfies Nominee;
const FIELDS = [
  'firstName',
  'lastName',
  'dateOfBirth',
  'gender',
  'occupation',
  'relation',
] as const;

/** `relation`: to the one whose nominee it is, where that is known. */
type Known = Partial<Party> & Nominee;

/** Of whoever has no name yet, only the birth date was taken. */
export function isCopyOf(one: PersonDetails, nominee: PersonDetails): boolean {
  if (one.firstName) return personKey(one) === personKey(nominee);
  return !!one.dateOfBirth && one.dateOfBirth === nominee.dateOfBirth;
}

/**
 * Whoever was picked is a copy of one of the people `before`, and stays the one at that place, whatever is corrected
 * there, unless they have only changed places. All others were typed, and follow nobody: whoever has the birth date of somebody
 * without a name counts as picked. `now`: the same people, in the same order. `nominator`: nobody is their own nominee.
 */
export function nomineeUpdater(
  before: readonly (Known | undefined)[],
  now: readonly Known[],
  nominator?: PersonDetails,
): UpdateNominee {
  return (nominee) => {
    const copied = before.filter((one) => one && isCopyOf(one, nominee));
    const named = copied.find((one) => one?.firstName);
    // The relation only tells several apart who were born that day: the father of a child is "Self" here.
    const relation = normalizeText(nominee.relation);
    const kin = copied.filter((one) => normalizeText(one?.relationshipWithProposer) === relation);
    const unnamed = copied.length > 1 ? kin : copied;
    const was = named ?? (unnamed.length > 1 ? undefined : unnamed[0]); // one of twins
    if (!was) return correctedBirthDate(nominee, before, now);
    const is = now[before.indexOf(was)];
    if (!is || (was.firstName && !is.firstName)) return {};
    const who = personKey(nominee);
    const isMoved = !!was.firstName && personKey(is) !== who;
    if (isMoved && now.some((one) => one !== nominator && personKey(one) === who)) return {};
    const changed = FIELDS.filter(
      (name) =>
        (is[name] || name === 'lastName') &&
        is[name] !== was[name] &&
        normalizeText(nominee[name]) === normalizeText(was[name]), // otherwise it was typed
    );
    // Some back ends keep a nominee's name in one text: "Arvind", "Kumar Mehta" may be "Arvind Kumar", "Mehta".
    const isParted = normalizeText(nominee.firstName) !== normalizeText(was.firstName);
    const { firstName, lastName = '' } = is;
    return {
      ...Object.fromEntries(changed.map((name) => [name, is[name]])),
      ...(isParted && isMoved && { firstName, lastName }),
    };
  };
}

/**
 * The price may have been sent to “Arvind”, who is Arvind Mehta as a nominee: whoever has the same first name, before and now,
 * and the same birth date leads that date, and nothing else.
 */
function correctedBirthDate(
  { firstName, dateOfBirth }: PersonDetails,
  before: readonly (Known | undefined)[],
  now: readonly Known[],
): PersonDetails {
  const name = normalizeText(firstName);
  const isAlike = (was: Known | undefined, is: Known) =>
    was?.dateOfBirth === dateOfBirth &&
    [was, is].every((one) => name && normalizeText(one?.firstName) === name);
  const is = now.find((one, at) => isAlike(before[at], one));
  return is?.dateOfBirth ? { dateOfBirth: is.dateOfBirth } : {};
}

/** What a part of a record calls otherwise than most. Everybody is told of by name and birth date. */
type Own<Part> = Partial<Record<keyof typeof FIELD_NAMES, keyof Part>> & {
  [
    Field in
      'firstName' | 'lastName' | 'dateOfBirth' as (typeof FIELD_NAMES)[Field] extends keyof Part
      ? never
      : Field
  ]: keyof Part;
};

/** For a nominee in a part of a record. */
export function updateNomineeIn<Part extends object>(
  part: Part,
  update: UpdateNominee,
  ...[own]: object extends Own<Part> ? [Own<Part>?] : [Own<Part>]
): void {
  const nominee = part as Record<string, string>;
  const names = { ...FIELD_NAMES, ...own } as Record<string, string>;
  const told = FIELDS.filter((field) => names[field] in part);
  const changes = update(Object.fromEntries(told.map((field) => [field, nominee[names[field]]])));
  for (const field of told) {
    if (changes[field] !== undefined) nominee[names[field]] = changes[field];
  }
}

export type WithNominees<R> = Partial<Pick<Product<R>, 'nominees' | 'people'>>;

/** With whose nominee each of them is. */
export function nomineesIn<R>({ nominees, people = () => [] }: WithNominees<R>, record: R) {
  const all = people(record);
  const found: (Nominee & { of?: Party })[] = [];
  nominees?.updateEach(record, (one, of) => {
    found.push({ ...one, of: nominatorIn(all, of) });
    return {};
  });
  return found;
}

function nominatorIn(people: readonly Party[], of?: number): Party | undefined {
  return of === undefined ? people.find(isSelf) : people[of];
}

/** After people were corrected in a record. `opened`: as a form has them that may enter the nominees of that time again. */
export function updateNominees<R>(
  product: WithNominees<R>,
  record: R,
  before: R,
  opened = before,
): void {
  const { nominees, people } = product;
  if (!nominees || !people) return;
  for (const known of new Set([opened, before])) {
    const now = people(record);
    const formers = previousEntries(now, people(known));
    const named = nomineesIn(product, known).map(personKey);
    let next = 0;
    nominees.updateEach(record, (nominee, of) => {
      // Whoever was named since then may be called as one of them was: a wife who buys now names her husband.
      const isSame = named[next++] === personKey(nominee);
      return isSame ? nomineeUpdater(formers, now, nominatorIn(now, of))(nominee) : {};
    });
  }
}
