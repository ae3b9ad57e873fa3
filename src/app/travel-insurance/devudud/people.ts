import { Party } from '../../common/record/product-people';
import { isSelf, withBuyer } from '../../common/record/who';
import { DevududModel, Proposer, TravellerDetail } from './devudud.model';

type Sale = Pick<DevududModel, 'product' | 'proposer' | 'travellerDetails'>;

/** Who travels, and whoever buys and stays at home. */
export function devududPeople(record: Sale): Party[] {
  const { proposer, travellerDetails: travellers } = record;
  const buyer = buyerAmong(record);
  const people = travellers.map((one) => ({
    ...told(one),
    relationshipWithProposer: one === buyer ? 'Self' : one.relationshipWithProposer,
  }));
  return withBuyer(people, told(proposer));
}

/** Whoever was the proposer, and is nothing to another one yet, may still be. */
export function buyerAmong({ proposer, travellerDetails: travellers }: Sale) {
  return (
    travellers.find(isSelf) ??
    travellers.find((one) => !one.relationshipWithProposer && isNamedAlike(one, proposer))
  );
}

/**
 * Of whoever buys and stays at home. Somebody who travels may have been taken for the buyer at first: as long as no
 * gender is known, a traveller's birth date is nobody else's.
 */
export function birthOfBuyer({ proposer, travellerDetails: travellers }: Sale): string {
  const { dateofBirth = '', gender } = proposer;
  const isTravellers = travellers.some((one) => one.dateofBirth === dateofBirth);
  return isTravellers && !gender ? '' : dateofBirth;
}

export const NAMED = [
  'firstName',
  'lastName',
  'dateofBirth',
] as const satisfies readonly (keyof Proposer)[];
type Named = Partial<Record<(typeof NAMED)[number], string>>;

function told({
  dateofBirth,
  firstName,
  gender,
  lastName,
  occupation,
}: Proposer | TravellerDetail) {
  return { firstName, lastName, dateOfBirth: dateofBirth, gender, occupation };
}

export function isNamedAlike(one: Named, other: Named): boolean {
  return NAMED.every((field) => (one[field] ?? '') === (other[field] ?? ''));
}
