import { FormGroup } from '@angular/forms';
import { textControl } from '../../common/fields/text-control';
import { filled, listed } from '../../common/fields/validators';
import { ANY_AGE } from '../../common/people/ages';
import { Identity, identityOf, namesToSend } from '../../common/people/identity';
import { personFields } from '../../common/people/identity.form';
import { genderOf, peopleOf, relationInWords, relationToSend } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { nomineeFields } from '../../common/proposal/nominee.form';
import { isMissing } from '../../common/record/told';
import { nameOf } from '../../common/record/who';
import { joined, nomineeFact } from '../../common/summary/facts';
import { SummarySection } from '../../common/summary/summary-settings';

export type Nominee = Omit<Identity, 'gender'> & { relation: string };

/** A traveller, as the page about them knows one. */
export interface Traveller extends Identity {
  /** To the proposer; "Self" is the proposer. */
  relation: string;
  nominee: Nominee;
}

/** Relations to the proposer and of nominees, as the back end calls them. */
export interface RelationLists {
  relations: readonly string[];
  nominees: readonly string[];
}

/** `gender` would be asked with the names, before the relation can tell it. */
export type TravellerEntries = Traveller & { sex: string };

/** Their relation is asked together with the names, so they are told apart by their number. */
export function asInsured<T extends Traveller>(travellers: readonly T[]): (Insured & T)[] {
  return travellers.map((one, at) => ({
    ...one,
    relationshipWithProposer: `Traveller ${at + 1}`,
  }));
}

/** Whoever is "Self" stays so where the list doesn't offer it. */
export function travellerFields(known: Traveller, { relations, nominees }: RelationLists) {
  const relation = textControl(
    filled('Choose the relationship'),
    listed(() => relations.map(relationInWords), 'Choose a relationship from the list'),
  );
  relation.setValue(relationInWords(known.relation));
  if (known.relation === 'Self' && !relations.includes('Self')) relation.disable();
  const { relation: ofNominee } = nomineeFields(() => nominees);
  const nominee = new FormGroup({ relation: ofNominee, ...personFields(() => ANY_AGE) });
  nominee.setValue({ ...known.nominee, relation: relationInWords(known.nominee.relation) });
  const sex = textControl(filled('Choose the gender'));
  sex.setValue(known.gender || genderOf(known.relation));
  return { relation, sex, nominee };
}

/** The names of those who travel no longer. `places`: of those who do, among the travellers `before`. */
export function leaversIn(
  before: readonly Pick<Traveller, 'firstName' | 'lastName'>[],
  places: readonly number[],
): string {
  const left = before.filter((_, place) => !places.includes(place));
  return joined(left.map(nameOf));
}

/** The entries as back ends take them. */
export function finishedTraveller<T extends TravellerEntries>(
  person: T,
  { relations, nominees }: RelationLists,
): T {
  const { nominee, relation, sex: gender } = person;
  return {
    ...person,
    ...namesToSend(identityOf(person)),
    gender,
    relation: relation === 'Self' ? relation : relationToSend(relation, relations),
    nominee: {
      ...nominee,
      ...namesToSend(identityOf(nominee)),
      relation: relationToSend(nominee.relation, nominees),
    },
  };
}

/** Whether a traveller born then can be the proposer, of whom this birth date is known or none yet. */
export function fitsBirth(ofProposer = '', ofTraveller = ''): boolean {
  return !ofProposer || ofProposer === ofTraveller;
}

export function isComplete({ firstName, dateOfBirth, gender, nominee, relation }: Traveller) {
  return !!(firstName && dateOfBirth && gender && relation && nominee.firstName);
}

/**
 * Whether something is missing that the page about the travellers asks. `own`: what only one product asks there.
 * `isFinished`: the proposal is, so that a saved quote may keep to itself what it tells of nobody.
 */
export function lacksDetails<T extends Traveller>(
  travellers: readonly T[],
  isFinished: boolean,
  own: (one: T) => unknown = () => true,
): boolean {
  const asked: ((one: T) => unknown)[] = [
    ({ firstName }) => firstName,
    ({ dateOfBirth }) => dateOfBirth,
    ({ gender }) => gender,
    ({ relation }) => relation,
    ({ nominee }) => nominee.firstName,
    own,
  ];
  // Whoever has only a birth date has joined with the first form, perhaps in place of all others.
  const isNew = (one: T) => !!one.dateOfBirth && !one.nominee.firstName && !own(one);
  return travellers.some(isNew) || asked.some((told) => isMissing(travellers, told, isFinished));
}

function relationOf({ relation }: Traveller): string {
  return relation === 'Self' ? 'proposer' : relationInWords(relation).toLowerCase();
}

/** A section for each. `more`: what only one product knows of them. */
export function travellerSections<T extends Traveller>(
  travellers: readonly T[],
  screen: string,
  more: (one: T) => SummarySection['facts'] = () => [],
): SummarySection[] {
  return peopleOf(asInsured(travellers)).map(({ name }, at) => {
    const one = travellers[at];
    return {
      heading: name,
      screen,
      facts: [
        ['Name', one.firstName && joined([nameOf(one), relationOf(one)])],
        ['Born', joined([one.dateOfBirth, (one.gender || genderOf(one.relation)).toLowerCase()])],
        ...more(one),
        nomineeFact(one.nominee),
      ],
    };
  });
}
