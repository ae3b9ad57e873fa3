import { FormGroup } from '@angular/forms';
import { textControl } from '../../common/fields/text-control';
import { oneOf, required } from '../../common/fields/validators';
import { ANY_AGE } from '../../common/people/ages';
import { Identity, identityOf, namesToSend } from '../../common/people/identity';
import { personFields } from '../../common/people/identity.form';
import {
  genderOf,
  labelPeople,
  relationInWords,
  relationToSend,
} from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { nomineeFields } from '../../common/proposal/nominee.form';
import { nameOf } from '../../common/record-people/people';
import { isMissingForSome } from '../../common/saved-quote/missing-entries';
import { joinTexts, nomineeFact } from '../../common/summary/facts';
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
export function withTravellerNumbers<T extends Traveller>(
  travellers: readonly T[],
): (Insured & T)[] {
  return travellers.map((one, at) => ({
    ...one,
    relationshipWithProposer: `Traveller ${at + 1}`,
  }));
}

/** Whoever is "Self" stays so where the list doesn't offer it. */
export function travellerFields(traveller: Traveller, { relations, nominees }: RelationLists) {
  const relation = textControl(
    required('Choose the relationship'),
    oneOf(() => relations.map(relationInWords), 'Choose a relationship from the list'),
  );
  relation.setValue(relationInWords(traveller.relation));
  if (traveller.relation === 'Self' && !relations.includes('Self')) relation.disable();
  const { relation: nomineeRelation } = nomineeFields(() => nominees);
  const nominee = new FormGroup({ relation: nomineeRelation, ...personFields(() => ANY_AGE) });
  nominee.setValue({ ...traveller.nominee, relation: relationInWords(traveller.nominee.relation) });
  const sex = textControl(required('Choose the gender'));
  sex.setValue(traveller.gender || genderOf(traveller.relation));
  return { relation, sex, nominee };
}

/** The names of those who travel no longer. `stayingIndexes`: of those who do, among the travellers `travellersBefore`. */
export function removedNames(
  travellersBefore: readonly Pick<Traveller, 'firstName' | 'lastName'>[],
  stayingIndexes: readonly number[],
): string {
  const removed = travellersBefore.filter((_, place) => !stayingIndexes.includes(place));
  return joinTexts(removed.map(nameOf));
}

/** The entries as back ends take them. */
export function travellerToSend<T extends TravellerEntries>(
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
export function couldBeProposer(proposerBirthDate = '', travellerBirthDate = ''): boolean {
  return !proposerBirthDate || proposerBirthDate === travellerBirthDate;
}

export function isTravellerComplete({
  firstName,
  dateOfBirth,
  gender,
  nominee,
  relation,
}: Traveller) {
  return !!(firstName && dateOfBirth && gender && relation && nominee.firstName);
}

/**
 * Whether something is missing that the page about the travellers asks. `ownDetail`: what only one product asks there.
 * `isFinished`: the proposal is, so that a saved quote may keep to itself what it tells of nobody.
 */
export function lacksTravellerDetails<T extends Traveller>(
  travellers: readonly T[],
  isFinished: boolean,
  ownDetail: (one: T) => unknown = () => true,
): boolean {
  const details: ((one: T) => unknown)[] = [
    ({ firstName }) => firstName,
    ({ dateOfBirth }) => dateOfBirth,
    ({ gender }) => gender,
    ({ relation }) => relation,
    ({ nominee }) => nominee.firstName,
    ownDetail,
  ];
  // Whoever has only a birth date has joined with the first form, perhaps in place of all others.
  const isNew = (one: T) => !!one.dateOfBirth && !one.nominee.firstName && !ownDetail(one);
  return (
    travellers.some(isNew) ||
    details.some((detail) => isMissingForSome(travellers, detail, isFinished))
  );
}

function relationInSentence({ relation }: Traveller): string {
  return relation === 'Self' ? 'proposer' : relationInWords(relation).toLowerCase();
}

/** A section for each. `extraFacts`: what only one product knows of them. */
export function travellerSections<T extends Traveller>(
  travellers: readonly T[],
  screen: string,
  extraFacts: (one: T) => SummarySection['facts'] = () => [],
): SummarySection[] {
  return labelPeople(withTravellerNumbers(travellers)).map(({ name }, at) => {
    const one = travellers[at];
    return {
      heading: name,
      screen,
      facts: [
        ['Name', one.firstName && joinTexts([nameOf(one), relationInSentence(one)])],
        [
          'Born',
          joinTexts([one.dateOfBirth, (one.gender || genderOf(one.relation)).toLowerCase()]),
        ],
        ...extraFacts(one),
        nomineeFact(one.nominee),
      ],
    };
  });
}
