import { PolicyPerson } from '../../common/product/product-people';
import { isProposer, withProposer } from '../../common/record-people/people';
import { DevududModel, Proposer, TravellerDetail } from './devudud.model';

type ProposerAndTravellers = Pick<DevududModel, 'product' | 'proposer' | 'travellerDetails'>;

/** Returns the travellers, and also the proposer if the proposer stays at home. */
export function getTravellersAndProposer(record: ProposerAndTravellers): PolicyPerson[] {
  const { proposer, travellerDetails: travellers } = record;
  const travellingProposer = findProposerByRelationOrIdentity(record);
  const travellingPeople = travellers.map((traveller) => ({
    ...toPersonDetails(traveller),
    relationshipWithProposer:
      traveller === travellingProposer ? 'Self' : traveller.relationshipWithProposer,
  }));
  return withProposer(travellingPeople, toPersonDetails(proposer));
}

/**
 * Returns the traveller who is the proposer. If no traveller is marked as "Self", looks for one without a relation who
 * has the proposer's name and birth date.
 */
export function findProposerByRelationOrIdentity({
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
 * Returns the birth date of a proposer who stays at home. If a traveller has the same date and the proposer's gender is
 * unknown, returns '', because the date was probably copied from that traveller.
 */
export function getProposerBirthDateUnlessCopied({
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
