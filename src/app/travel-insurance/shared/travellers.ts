import { FormGroup } from '@angular/forms';
import { textControl } from '../../common/fields/text-control';
import { oneOfValidator, required } from '../../common/fields/validators';
import { ANY_AGE } from '../../common/people/ages';
import { getNamesToSend, Identity, toIdentity } from '../../common/people/identity';
import { createPersonFields } from '../../common/people/identity.form';
import {
  inferGenderFromRelation,
  labelPeople,
  relationText,
  toBackEndRelation,
} from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { nomineeFields } from '../../common/proposal/nominee.form';
import { personName } from '../../common/record-people/people';
import { isEntryMissingForSome } from '../../common/saved-quote/missing-entries';
import { joinTexts, nomineeFact } from '../../common/summary/facts';
import { SummarySection } from '../../common/summary/summary-settings';

export type Nominee = Omit<Identity, 'gender'> & { relation: string };

/** A traveller in the forms that all travel products share. */
export interface Traveller extends Identity {
  /** Relation to the proposer; "Self" for the proposer. */
  relation: string;
  nominee: Nominee;
}

/** The back end's names for relations to the proposer, and for those of nominees. */
export interface RelationLists {
  relations: readonly string[];
  nominees: readonly string[];
}

/**
 * The field is called `sex`, because a field `gender` would appear beside the names, before the relation can suggest
 * the answer.
 */
export type TravellerEntries = Traveller & { sex: string };

/** Labels travellers by number, because the form asks for the relation only together with the names. */
export function withNumbersAsRelations<T extends Traveller>(
  travellers: readonly T[],
): (Insured & T)[] {
  return travellers.map((traveller, index) => ({
    ...traveller,
    relationshipWithProposer: `Traveller ${index + 1}`,
  }));
}

/** The relation "Self" can't be changed if the list doesn't offer it. */
export function createTravellerFields(
  traveller: Traveller,
  { relations, nominees }: RelationLists,
) {
  const relation = textControl(
    required('Choose the relationship'),
    oneOfValidator(() => relations.map(relationText), 'Choose a relationship from the list'),
  );
  relation.setValue(relationText(traveller.relation));
  if (traveller.relation === 'Self' && !relations.includes('Self')) relation.disable();
  const { relation: nomineeRelation } = nomineeFields(() => nominees);
  const nominee = new FormGroup({
    relation: nomineeRelation,
    ...createPersonFields(() => ANY_AGE),
  });
  nominee.setValue({ ...traveller.nominee, relation: relationText(traveller.nominee.relation) });
  const sex = textControl(required('Choose the gender'));
  sex.setValue(traveller.gender || inferGenderFromRelation(traveller.relation));
  return { relation, sex, nominee };
}

/** Returns the names of people who no longer travel. `stayingIndexes`: indexes of the others in `travellersBefore`. */
export function removedTravellerNames(
  travellersBefore: readonly Pick<Traveller, 'firstName' | 'lastName'>[],
  stayingIndexes: readonly number[],
): string {
  const removedTravellers = travellersBefore.filter((_, index) => !stayingIndexes.includes(index));
  return joinTexts(removedTravellers.map(personName));
}

export function travellerToSend<T extends TravellerEntries>(
  person: T,
  { relations, nominees }: RelationLists,
): T {
  const { nominee, relation, sex: gender } = person;
  return {
    ...person,
    ...getNamesToSend(toIdentity(person)),
    gender,
    relation: relation === 'Self' ? relation : toBackEndRelation(relation, relations),
    nominee: {
      ...nominee,
      ...getNamesToSend(toIdentity(nominee)),
      relation: toBackEndRelation(nominee.relation, nominees),
    },
  };
}

/** Whether the traveller has the proposer's birth date, or the proposer's birth date is unknown. */
export function fitsProposerBirthDate(proposerBirthDate = '', travellerBirthDate = ''): boolean {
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
 * Whether the form for the travellers lacks an entry. `productDetail`: an entry that only one product asks for.
 * `isFinished`: the proposal was complete, so an entry that no traveller has was only omitted by the saved quote.
 */
export function lacksTravellerDetails<T extends Traveller>(
  travellers: readonly T[],
  isFinished: boolean,
  productDetail: (traveller: T) => unknown = () => true,
): boolean {
  const requiredDetails: ((traveller: T) => unknown)[] = [
    ({ firstName }) => firstName,
    ({ dateOfBirth }) => dateOfBirth,
    ({ gender }) => gender,
    ({ relation }) => relation,
    ({ nominee }) => nominee.firstName,
    productDetail,
  ];
  // A traveller with only a birth date was added in the first form, perhaps in place of all others.
  const isNewTraveller = (traveller: T) =>
    !!traveller.dateOfBirth && !traveller.nominee.firstName && !productDetail(traveller);
  return (
    travellers.some(isNewTraveller) ||
    requiredDetails.some((detail) => isEntryMissingForSome(travellers, detail, isFinished))
  );
}

function travellerRelationText({ relation }: Traveller): string {
  return relation === 'Self' ? 'proposer' : relationText(relation).toLowerCase();
}

/** `extraFacts`: facts that only one product has. */
export function travellerSummarySections<T extends Traveller>(
  travellers: readonly T[],
  screen: string,
  extraFacts: (traveller: T) => SummarySection['facts'] = () => [],
): SummarySection[] {
  return labelPeople(withNumbersAsRelations(travellers)).map(({ name }, index) => {
    const traveller = travellers[index];
    return {
      heading: name,
      screen,
      facts: [
        [
          'Name',
          traveller.firstName &&
            joinTexts([personName(traveller), travellerRelationText(traveller)]),
        ],
        [
          'Born',
          joinTexts([
            traveller.dateOfBirth,
            (traveller.gender || inferGenderFromRelation(traveller.relation)).toLowerCase(),
          ]),
        ],
        ...extraFacts(traveller),
        nomineeFact(traveller.nominee),
      ],
    };
  });
}
