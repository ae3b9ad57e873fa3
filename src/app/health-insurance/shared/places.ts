import { membersOf } from '../../common/people/family.rules';
import { isChild, isSelf } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { lettersIn } from '../../common/record/describe';
import { isSamePerson, isSomebodyElse } from '../../common/record/guesses';
import { whoIs } from '../../common/record/who';

type Member = Pick<Insured, 'relationshipWithProposer' | 'firstName' | 'lastName' | 'dateOfBirth'>;

/**
 * The place in the family `before` of each one who is there `now`: their own, unless they were typed over somebody
 * else. -1 for whoever is new. `places`: whom each was typed over.
 */
export function placesBefore(
  now: readonly Member[],
  before: readonly Member[],
  places = sameRelations(now, before),
): number[] {
  const stays = (at: number) => now.some((one, n) => places[n] === at && isCalled(one, before[at]));
  return now.map((one, n) => {
    const place = places[n];
    const was = before[place];
    if (!one.firstName || !was?.firstName || whoIs(was) === whoIs(one)) return place;
    const moved = before.findIndex((other) => whoIs(other) === whoIs(one));
    if (moved >= 0) return moved;
    // Not every form that asks the name asks the birth date, too.
    const namesake = before.findIndex((other, at) => isCalled(one, other) && !stays(at));
    if (namesake >= 0) return namesake;
    // A child's name and birth date are corrected together: a quote may begin with a makeshift.
    if (isChild(one.relationshipWithProposer) || !isSomebodyElse(was, one)) return place;
    // Another form may have asked for the proposer's name only: then the birth date still tells who that was.
    const isThere = (other: Member) => now.some((is) => whoIs(is) === whoIs(other));
    return before.findIndex((other) => other.dateOfBirth === one.dateOfBirth && !isThere(other));
  });
}

/** Whether another one of the family buys, or somebody new, in place of the one who was insured as "Self". */
export function hasOtherBuyer(now: readonly Member[], before: readonly Member[]): boolean {
  const [self, was] = [now, before].map((people) => people.findIndex(isSelf));
  return self >= 0 && was >= 0 && placesBefore(now, before)[self] !== was;
}

function sameRelations(now: readonly Member[], before: readonly Member[]): number[] {
  const relationOf = (one?: Member) => one?.relationshipWithProposer ?? '';
  const members = membersOf<Member | undefined>(
    now.map(relationOf),
    before,
    relationOf,
    () => undefined,
  );
  return members.map((one) => (one ? before.indexOf(one) : -1));
}

function isCalled(one: Member, other: Member): boolean {
  return lettersIn(one.firstName) === lettersIn(other.firstName);
}

/** With the one who was insured as "Self" in place of the spouse, if that one was typed there and stands at both places. */
export function asCouple<P extends Member>(
  now: readonly P[],
  before: readonly Member[],
): readonly P[] {
  const [self, former] = [now.find(isSelf), before.find(isSelf)];
  if (!self || !former || !isSomebodyElse(former, self)) return now;
  if (now.some((one) => isSamePerson(one, former))) return now;
  const { firstName, lastName, dateOfBirth } = former;
  return now.map((one) =>
    one.relationshipWithProposer === 'Spouse' && isSamePerson(one, self)
      ? { ...one, firstName, lastName, dateOfBirth }
      : one,
  );
}

/** What a form asks of somebody's body, work and benefit, with what follows from it. */
const ASKED: readonly (readonly [asked: string[], follows: string[]])[] = [
  [
    ['heightInFeet', 'heightInInch', 'weight'],
    ['height', 'bmi'],
  ],
  [['occupation', 'otherDescP'], []],
  [['isHealthNWellnessBenefitCoverageSelected', 'mobileNumber'], ['healthAndWellnessCover']],
];

/** An entry, with the place where that person was told of before: see `placesBefore`. */
interface Entered<P> {
  person: P;
  place: number;
}

/**
 * The entries of a form that has the people `before`, in the same order. Of somebody who was typed over another one of
 * them, an entry that still says what it said of that one was not told: it stays as it was known.
 */
export function enteredOver<P extends Insured>(
  typed: readonly P[],
  before: readonly P[],
): Entered<P>[] {
  const people = asCouple(typed, before);
  return placesBefore(people, before).map((place, at) => {
    const known = place === at ? undefined : before[place];
    return { place, person: known ? withOwn(people[at], before[at], known) : people[at] };
  });
}

function withOwn<P extends Insured>(typed: P, before: P, known: P): P {
  const isLeft = (name: string) =>
    (typed[name as keyof P] || '') === (before[name as keyof P] || '');
  const left = ASKED.filter(([asked]) => asked.every(isLeft)).flat(2);
  // An earlier form may have asked for the birth date and the gender: these are right already.
  if (known.dateOfBirth === typed.dateOfBirth && isLeft('gender')) left.push('gender');
  return { ...typed, ...Object.fromEntries(left.map((name) => [name, known[name as keyof P]])) };
}

/** Back ends have the answers and the illnesses at many places. */
const HEALTH = /medical|lifestyle|question/i;

/**
 * The people as entered, each with what was told of their own health. Of somebody new, that is nothing. `before`: to whom
 * the form refers.
 */
export function enterPeople<M extends Insured>(
  people: readonly Insured[],
  before: readonly M[],
  newMember: (relation: string) => M,
): M[] {
  return enteredOver(people, before).map(({ person, place }, at) => {
    const known = before[place] ?? newMember(person.relationshipWithProposer);
    const told = { ...before[at], ...person };
    const names = Object.keys({ ...told, ...known }).filter((name) => HEALTH.test(name));
    const health = names.map((name) => [name, known[name as keyof M]]);
    return { ...told, ...Object.fromEntries(health) } as M;
  });
}
