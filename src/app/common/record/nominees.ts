import { QuoteNotes } from '../session/page-models';
import { Follow, Known, ProductNominees, Told } from './product-nominees';
import { lettersIn } from './proofs.service';
import { whoIs } from './who';

/** What most back ends call a nominee's fields. */
const NAMES: Readonly<Told> = {
  firstName: 'nomineeFirstName',
  lastName: 'nomineeLastName',
  dateOfBirth: 'nomineeDateOfBirth',
  gender: 'nomineeGender',
  occupation: 'nomineeOccupation',
};
const FIELDS = Object.keys(NAMES) as (keyof Told)[];

/** Whoever was picked is a copy of one of the people `before`, and stays one. All others were typed, and follow nobody. */
export function followerOf(before: readonly Known[], now: readonly Known[]): Follow {
  const known = before.map(whoIs);
  const isBuying = now.filter((one) => one.isProposer);
  const canBePicked = now.filter((one) => !one.isProposer);
  const find = (was: Told, people: readonly Told[]) => {
    const newcomers = people.filter((one) => one.firstName && !known.includes(whoIs(one)));
    return (
      people.find((one) => whoIs(one) === whoIs(was)) ??
      onlyOne(newcomers, 'firstName', was) ?? // a correction leaves that or the birth date
      onlyOne(newcomers, 'dateOfBirth', was)
    );
  };
  return (nominee) => {
    const who = whoIs(nominee);
    const at = who ? before.findIndex((one) => !one.isProposer && whoIs(one) === who) : -1;
    const was = before[at];
    if (!was) return {};
    const haveChangedPlaces = () => now.length === before.length && !!find(was, isBuying);
    const is = find(was, canBePicked) ?? (haveChangedPlaces() ? now[at] : undefined);
    if (!is?.firstName) return {};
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
      ...(isParted && whoIs(is) !== who && { firstName, lastName }),
    };
  };
}

function onlyOne(people: readonly Told[], field: keyof Told, was: Told): Told | undefined {
  const alike = people.filter(
    (one) => was[field] && lettersIn(one[field]) === lettersIn(was[field]),
  );
  return alike.length === 1 ? alike[0] : undefined;
}

/** For a nominee in a part of a record. `own`: what that calls otherwise. */
export function leadIn(part: object, follow: Follow, own: Told = {}): void {
  const nominee = part as Record<string, string>;
  const names = { ...NAMES, ...own } as Record<string, string>;
  const told = FIELDS.filter((field) => names[field] in part);
  const changes = follow(Object.fromEntries(told.map((field) => [field, nominee[names[field]]])));
  for (const field of told) nominee[names[field]] = changes[field] ?? nominee[names[field]];
}

/**
 * After people were corrected in a record. `notes` has them as they were when the form opened: after a refusal, it may
 * enter the nominees of that time again.
 */
export function leadNominees<R>(
  { nominees }: { nominees?: ProductNominees<R> },
  record: R,
  before: R,
  { people = [] }: QuoteNotes = {},
): void {
  if (!nominees) return;
  for (const known of [people, nominees.among(before)])
    nominees.lead(record, followerOf(known, nominees.among(record)));
}
