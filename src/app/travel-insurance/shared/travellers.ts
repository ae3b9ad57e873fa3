import { FormGroup } from '@angular/forms';
import { textControl } from '../../common/fields/text-control';
import { oneOfValidator, required } from '../../common/fields/validators';
import { ANY_AGE } from '../../common/people/ages';
import { getNamesToSend, Identity, normalizeIdentity } from '../../common/people/identity';
import { createNameAndBirthDateControls } from '../../common/people/identity.form';
import {
  formatRelation,
  inferGenderFromRelation,
  toBackEndRelation,
  toLabelledPeople,
} from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { createNomineeControls } from '../../common/proposal/nominee.form';
import { getPersonName } from '../../common/record-people/people';
import { isEntryMissingForSome } from '../../common/saved-quote/missing-entries';
import { createNomineeFact, joinTexts } from '../../common/summary/facts';
import { SummarySection } from '../../common/summary/summary-settings';

export type Nominee = Omit<Identity, 'gender'> & { relation: string };

/** A traveller, in the format that the forms of all travel products use. */
export interface Traveller extends Identity {
  /** Relation to the proposer; "Self" for the proposer. */
  relation: string;
  nominee: Nominee;
}

/** The relations that the back end accepts, for travellers (`relations`) and for their nominees. */
export interface RelationLists {
  relations: readonly string[];
  nomineeRelations: readonly string[];
}

/**
 * The gender is in `sex`, because a control called `gender` would appear at the top of the form, with the name. It has
 * to come after the relation, from which the form suggests the gender.
 */
export type TravellerEntries = Traveller & { sex: string };

/**
 * Returns the travellers with "Traveller 1", "Traveller 2" and so on in `relationshipWithProposer`. Forms use this
 * field as a label, but the real relations may not be known yet.
 */
export function withTravellerNumbersAsRelations<T extends Traveller>(
  travellers: readonly T[],
): (Insured & T)[] {
  return travellers.map((traveller, index) => ({
    ...traveller,
    relationshipWithProposer: `Traveller ${index + 1}`,
  }));
}

/** If `relations` lacks "Self", the proposer's own relation is read-only. */
export function createTravellerFields(
  traveller: Traveller,
  { relations, nomineeRelations }: RelationLists,
) {
  const relation = textControl(
    required('Choose the relationship'),
    oneOfValidator(() => relations.map(formatRelation), 'Choose a relationship from the list'),
  );
  relation.setValue(formatRelation(traveller.relation));
  if (traveller.relation === 'Self' && !relations.includes('Self')) relation.disable();
  const { relation: nomineeRelation } = createNomineeControls(() => nomineeRelations);
  const nominee = new FormGroup({
    relation: nomineeRelation,
    ...createNameAndBirthDateControls(() => ANY_AGE),
  });
  nominee.setValue({ ...traveller.nominee, relation: formatRelation(traveller.nominee.relation) });
  const sex = textControl(required('Choose the gender'));
  sex.setValue(traveller.gender || inferGenderFromRelation(traveller.relation));
  return { relation, sex, nominee };
}

/** Returns for example "Asha Rao, Ravi Rao". */
export function getRemovedTravellerNames(
  initialTravellers: readonly Pick<Traveller, 'firstName' | 'lastName'>[],
  remainingIndexes: readonly number[],
): string {
  const removedTravellers = initialTravellers.filter(
    (_, index) => !remainingIndexes.includes(index),
  );
  return joinTexts(removedTravellers.map(getPersonName));
}

export function toBackEndTraveller<T extends TravellerEntries>(
  travellerEntries: T,
  { relations, nomineeRelations }: RelationLists,
): T {
  const { nominee, relation, sex: gender } = travellerEntries;
  return {
    ...travellerEntries,
    ...getNamesToSend(normalizeIdentity(travellerEntries)),
    gender,
    relation: relation === 'Self' ? relation : toBackEndRelation(relation, relations),
    nominee: {
      ...nominee,
      ...getNamesToSend(normalizeIdentity(nominee)),
      relation: toBackEndRelation(nominee.relation, nomineeRelations),
    },
  };
}

export function matchesProposerBirthDate(proposerBirthDate = '', travellerBirthDate = ''): boolean {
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
 * Whether the travellers' form is incomplete. `getProductDetail` returns an entry that only this product requires. In a
 * finished proposal, an entry may be missing for all travellers, because saved quotes can omit it.
 */
export function lacksTravellerDetails<T extends Traveller>(
  travellers: readonly T[],
  isProposalFinished: boolean,
  getProductDetail: (traveller: T) => unknown = () => true,
): boolean {
  const requiredDetails: ((traveller: T) => unknown)[] = [
    ({ firstName }) => firstName,
    ({ dateOfBirth }) => dateOfBirth,
    ({ gender }) => gender,
    ({ relation }) => relation,
    ({ nominee }) => nominee.firstName,
    getProductDetail,
  ];
  // A traveller who has only a birth date was added in the first form, which doesn't ask for the other details.
  const isNewTraveller = (traveller: T) =>
    !!traveller.dateOfBirth && !traveller.nominee.firstName && !getProductDetail(traveller);
  return (
    travellers.some(isNewTraveller) ||
    requiredDetails.some((detail) => isEntryMissingForSome(travellers, detail, isProposalFinished))
  );
}

function getTravellerRelationText({ relation }: Traveller): string {
  return relation === 'Self' ? 'proposer' : formatRelation(relation).toLowerCase();
}

export function createTravellerSummarySections<T extends Traveller>(
  travellers: readonly T[],
  screen: string,
  getProductFacts: (traveller: T) => SummarySection['facts'] = () => [],
): SummarySection[] {
  return toLabelledPeople(withTravellerNumbersAsRelations(travellers)).map(({ name }, index) => {
    const traveller = travellers[index];
    return {
      heading: name,
      screen,
      facts: [
        [
          'Name',
          traveller.firstName &&
            joinTexts([getPersonName(traveller), getTravellerRelationText(traveller)]),
        ],
        [
          'Born',
          joinTexts([
            traveller.dateOfBirth,
            (traveller.gender || inferGenderFromRelation(traveller.relation)).toLowerCase(),
          ]),
        ],
        ...getProductFacts(traveller),
        createNomineeFact(traveller.nominee),
      ],
    };
  });
}
