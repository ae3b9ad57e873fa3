import { NomineeFields } from '../record/product';
import { Identity, identityOf, namesToSend } from './identity';

type Named = Partial<Pick<Identity, 'firstName' | 'lastName' | 'dateOfBirth'>>;

/** A nominee that a part of a record names in fields of its own. */
export function nomineeIn<P extends object>(
  part: P,
  firstName: keyof P & string,
  lastName: keyof P & string,
  dateOfBirth: keyof P & string,
): NomineeFields {
  return { part: part as NomineeFields['part'], firstName, lastName, dateOfBirth };
}

/**
 * Whoever is picked as a nominee is copied. So a nominee who was called as somebody was `before` is
 * called as that one is `now`. Both lists have the same people at the same place, or nobody.
 * `known`: the nominees as they were. Whom the form has just named otherwise keeps that name.
 */
export function renameNominees(
  nominees: readonly NomineeFields[] = [],
  before: readonly (Named | undefined)[],
  now: readonly Named[],
  known: readonly NomineeFields[] = [],
): void {
  const isAsMany = known.length === nominees.length; // otherwise somebody has joined or left
  for (const [at, { part, ...fields }] of nominees.entries()) {
    const nominee = whoIs({ part, ...fields });
    if (isAsMany && !isSame(nominee, whoIs(known[at]))) continue;
    const one = now.find((_, at) => isSame(nominee, identityOf(before[at])));
    if (!nominee.firstName || !one?.firstName) continue;
    const { firstName, lastName } = namesToSend(identityOf(one));
    part[fields.firstName] = firstName;
    // Some back ends get a blank for a missing one.
    if (nominee.lastName || lastName !== '.') part[fields.lastName] = lastName;
    if (nominee.dateOfBirth && one.dateOfBirth) part[fields.dateOfBirth] = one.dateOfBirth;
  }
}

function whoIs({ part, firstName, lastName, dateOfBirth }: NomineeFields): Identity {
  return identityOf({
    firstName: part[firstName],
    lastName: part[lastName],
    dateOfBirth: part[dateOfBirth],
  });
}

/** A birth date tells namesakes apart, where both are known. */
function isSame(one: Identity, other: Identity): boolean {
  const [name, otherName] = [one, other].map(({ firstName, lastName }) =>
    `${firstName.trim()} ${lastName}`.toLowerCase(),
  );
  const births = [one.dateOfBirth, other.dateOfBirth].filter(Boolean);
  return name === otherName && new Set(births).size < 2;
}
