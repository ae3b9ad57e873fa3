import { PolicyPerson } from '../../common/product/product-people';
import { isProposer, withProposer } from '../../common/record-people/people';
import { DevududModel, Proposer, TravellerDetail } from './devudud.model';

type ProposerAndTravellers = Pick<DevududModel, 'product' | 'proposer' | 'travellerDetails'>;

/** Who travels, and whoever buys and stays at home. */
export function travellersAndProposer(record: ProposerAndTravellers): PolicyPerson[] {
  const { proposer, travellerDetails: travellers } = record;
  const travellingProposer = findTravellingProposer(record);
  const people = travellers.map((traveller) => ({
    ...toPersonDetails(traveller),
    relationshipWithProposer:
      traveller === travellingProposer ? 'Self' : traveller.relationshipWithProposer,
  }));
  return withProposer(people, toPersonDetails(proposer));
}

/** Whoever was the proposer, and is nothing to another one yet, may still be. */
export function findTravellingProposer({
  proposer,
  travellerDetails: travellers,
}: ProposerAndTravellers) {
  return (
    travellers.find(isProposer) ??
    travellers.find(
      (traveller) => !traveller.relationshipWithProposer && hasSameIdentity(traveller, proposer),
    )
  );
}

/**
 * Of whoever buys and stays at home. Somebody who travels may have been taken for the buyer at first: as long as no
 * gender is known, a traveller's birth date is nobody else's.
 */
export function knownProposerBirthDate({
  proposer,
  travellerDetails: travellers,
}: ProposerAndTravellers): string {
  const { dateofBirth = '', gender } = proposer;
  const isTravellersBirthDate = travellers.some(
    (traveller) => traveller.dateofBirth === dateofBirth,
  );
  return isTravellersBirthDate && !gender ? '' : dateofBirth;
}

export const IDENTITY_FIELDS = [
  'firstName',
  'lastName',
  'dateofBirth',
] as const satisfies readonly (keyof Proposer)[];
type IdentityFields = Partial<Record<(typeof IDENTITY_FIELDS)[number], string>>;

function toPersonDetails({
  dateofBirth,
  firstName,
  gender,
  lastName,
  occupation,
}: Proposer | TravellerDetail) {
  return { firstName, lastName, dateOfBirth: dateofBirth, gender, occupation };
}

export function hasSameIdentity(person: IdentityFields, otherPerson: IdentityFields): boolean {
  return IDENTITY_FIELDS.every((field) => (person[field] ?? '') === (otherPerson[field] ?? ''));
}
