import { Party } from '../../common/product/product-people';
import { isSelf, withProposer } from '../../common/record-people/people';
import { DevududModel, Proposer, TravellerDetail } from './devudud.model';

type ProposerAndTravellers = Pick<DevududModel, 'product' | 'proposer' | 'travellerDetails'>;

/** Who travels, and whoever buys and stays at home. */
export function devududPeople(record: ProposerAndTravellers): Party[] {
  const { proposer, travellerDetails: travellers } = record;
  const travellingProposer = findTravellingProposer(record);
  const people = travellers.map((one) => ({
    ...personDetails(one),
    relationshipWithProposer: one === travellingProposer ? 'Self' : one.relationshipWithProposer,
  }));
  return withProposer(people, personDetails(proposer));
}

/** Whoever was the proposer, and is nothing to another one yet, may still be. */
export function findTravellingProposer({
  proposer,
  travellerDetails: travellers,
}: ProposerAndTravellers) {
  return (
    travellers.find(isSelf) ??
    travellers.find((one) => !one.relationshipWithProposer && hasSameIdentity(one, proposer))
  );
}

/**
 * Of whoever buys and stays at home. Somebody who travels may have been taken for the buyer at first: as long as no
 * gender is known, a traveller's birth date is nobody else's.
 */
export function proposerBirthDate({
  proposer,
  travellerDetails: travellers,
}: ProposerAndTravellers): string {
  const { dateofBirth = '', gender } = proposer;
  const isOfTraveller = travellers.some((one) => one.dateofBirth === dateofBirth);
  return isOfTraveller && !gender ? '' : dateofBirth;
}

export const IDENTITY_FIELDS = [
  'firstName',
  'lastName',
  'dateofBirth',
] as const satisfies readonly (keyof Proposer)[];
type IdentityFields = Partial<Record<(typeof IDENTITY_FIELDS)[number], string>>;

function personDetails({
  dateofBirth,
  firstName,
  gender,
  lastName,
  occupation,
}: Proposer | TravellerDetail) {
  return { firstName, lastName, dateOfBirth: dateofBirth, gender, occupation };
}

export function hasSameIdentity(one: IdentityFields, other: IdentityFields): boolean {
  return IDENTITY_FIELDS.every((field) => (one[field] ?? '') === (other[field] ?? ''));
}
