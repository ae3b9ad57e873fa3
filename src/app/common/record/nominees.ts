import { lettersIn } from './describe';
import { formersOf } from './formers';
import { Product } from './product';
import { Follow, Nominee, Told } from './product-nominees';
import { Party } from './product-people';
import { isSelf, whoIs } from './who';

/** What most back ends call a nominee's fields. */
const NAMES = {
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
export function isCopyOf(one: Told, nominee: Told): boolean {
  if (one.firstName) return whoIs(one) === whoIs(nominee);
  return !!one.dateOfBirth && one.dateOfBirth === nominee.dateOfBirth;
}

/**
 * Whoever was picked is a copy of one of the people `before`, and stays the one at that place, whatever is corrected
 * there, unless they have only changed places. All others were typed, and follow nobody: whoever has the birth date of somebody
 * without a name counts as picked. `now`: the same people, in the same order. `nominator`: nobody is their own nominee.
 */
export function followerOf(
  before: readonly (Known | undefined)[],
  now: readonly Known[],
  nominator?: Told,
): Follow {
  return (nominee) => {
    const copied = before.filter((one) => one && isCopyOf(one, nominee));
    const named = copied.find((one) => one?.firstName);
    // The relation only tells several apart who were born that day: the father of a child is "Self" here.
    const relation = lettersIn(nominee.relation);
    const kin = copied.filter((one) => lettersIn(one?.relationshipWithProposer) === relation);
    const unnamed = copied.length > 1 ? kin : copied;
    const was = named ?? (unnamed.length > 1 ? undefined : unnamed[0]); // one of twins
    if (!was) return bornAs(nominee, before, now);
    const is = now[before.indexOf(was)];
    if (!is || (was.firstName && !is.firstName)) return {};
    const who = whoIs(nominee);
    const isMoved = !!was.firstName && whoIs(is) !== who;
    if (isMoved && now.some((one) => one !== nominator && whoIs(one) === who)) return {};
    const changed = FIELDS.filter(
      (name) =>
        (is[name] || name === 'lastName') &&
        is[name] !== was[name] &&
        lettersIn(nominee[name]) === lettersIn(was[name]), // otherwise it was typed
    );
    // Some back ends keep a nominee's name in one text: "Arvind", "Kumar Mehta" may be "Arvind Kumar", "Mehta".
    const isParted = lettersIn(nominee.firstName) !== lettersIn(was.firstName);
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
function bornAs(
  { firstName, dateOfBirth }: Told,
  before: readonly (Known | undefined)[],
  now: readonly Known[],
): Told {
  const name = lettersIn(firstName);
  const isAlike = (was: Known | undefined, is: Known) =>
    was?.dateOfBirth === dateOfBirth &&
    [was, is].every((one) => name && lettersIn(one?.firstName) === name);
  const is = now.find((one, at) => isAlike(before[at], one));
  return is?.dateOfBirth ? { dateOfBirth: is.dateOfBirth } : {};
}

/** What a part of a record calls otherwise than most. Everybody is told of by name and birth date. */
type Own<Part> = Partial<Record<keyof typeof NAMES, keyof Part>> & {
  [
    Field in 'firstName' | 'lastName' | 'dateOfBirth' as (typeof NAMES)[Field] extends keyof Part
      ? never
      : Field
  ]: keyof Part;
};

/** For a nominee in a part of a record. */
export function leadIn<Part extends object>(
  part: Part,
  follow: Follow,
  ...[own]: object extends Own<Part> ? [Own<Part>?] : [Own<Part>]
): void {
  const nominee = part as Record<string, string>;
  const names = { ...NAMES, ...own } as Record<string, string>;
  const told = FIELDS.filter((field) => names[field] in part);
  const changes = follow(Object.fromEntries(told.map((field) => [field, nominee[names[field]]])));
  for (const field of told) {
    if (changes[field] !== undefined) nominee[names[field]] = changes[field];
  }
}

export type Nominated<R> = Partial<Pick<Product<R>, 'nominees' | 'people'>>;

/** With whose nominee each of them is. */
export function nomineesIn<R>({ nominees, people = () => [] }: Nominated<R>, record: R) {
  const all = people(record);
  const found: (Nominee & { of?: Party })[] = [];
  nominees?.lead(record, (one, of) => {
    found.push({ ...one, of: nominatorIn(all, of) });
    return {};
  });
  return found;
}

function nominatorIn(people: readonly Party[], of?: number): Party | undefined {
  return of === undefined ? people.find(isSelf) : people[of];
}

/** After people were corrected in a record. `opened`: as a form has them that may enter the nominees of that time again. */
export function leadNominees<R>(
  product: Nominated<R>,
  record: R,
  before: R,
  opened = before,
): void {
  const { nominees, people } = product;
  if (!nominees || !people) return;
  for (const known of new Set([opened, before])) {
    const now = people(record);
    const formers = formersOf(now, people(known));
    const named = nomineesIn(product, known).map(whoIs);
    let next = 0;
    nominees.lead(record, (nominee, of) => {
      // Whoever was named since then may be called as one of them was: a wife who buys now names her husband.
      const isSame = named[next++] === whoIs(nominee);
      return isSame ? followerOf(formers, now, nominatorIn(now, of))(nominee) : {};
    });
  }
}
