import { Person } from '../../common/record/product-people';
import { own, ownBut } from '../../common/record/who';
import { withBuyersOwn } from '../shared/people';
import {
  DevududModel,
  isSelf,
  newTraveller,
  Proposer,
  studiesIn,
  TravellerDetail,
} from './devudud.model';

type Sale = Pick<DevududModel, 'product' | 'proposer' | 'travellerDetails'>;

/** Who travels, and whoever buys and stays at home. */
export function devududPeople(record: Sale): Person[] {
  const { proposer, travellerDetails: travellers } = record;
  const buyer = buyerAmong(record);
  const people = travellers.map((one) => ({
    ...told(one),
    relationshipWithProposer: one === buyer ? 'Self' : one.relationshipWithProposer,
    own: [ofTraveller(one)],
  }));
  const atHome = { ...told(proposer), relationshipWithProposer: 'Self', own: [own({}, {})] };
  const { sponsors } = travellers.length ? studiesIn(record) : {};
  return withBuyersOwn(
    buyer ? people : [...people, atHome],
    travellers,
    own(
      proposer,
      {},
      ...(['gender', 'occupation', 'mobileNumber', 'email', 'passportNo'] as const),
    ),
    own(
      sponsors && isNamedAlike(sponsors, proposer) ? sponsors : {},
      {},
      ...(['relationshiptoInsured', 'contactNumber'] as const),
    ),
  );
}

/** Whoever was the proposer, and is nothing to another one yet, may still be. */
export function buyerAmong({ proposer, travellerDetails: travellers }: Sale) {
  return (
    travellers.find(isSelf) ??
    travellers.find((one) => !one.relationshipWithProposer && isNamedAlike(one, proposer))
  );
}

function ofTraveller(one: TravellerDetail) {
  // Nobody is taken for healthy who wasn't asked.
  const none = { ...newTraveller(), ...(one.passportNo && { anyPreExistingDisease: '' as const }) };
  return ownBut(
    one,
    none,
    ...KEPT,
    ...(isSelf(one) ? (['relationshipWithProposer'] as const) : []),
  );
}

/** `countryGroup` is told of the trip. */
const KEPT = [
  ...(['firstName', 'lastName', 'dateofBirth', 'nominee'] as const),
  ...(['countryGroup', 'isSelfTraveller'] as const),
] as const satisfies readonly (keyof TravellerDetail)[];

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
