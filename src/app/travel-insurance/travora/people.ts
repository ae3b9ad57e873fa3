/*
 * Turns the travellers and the proposer of a record into the list of people, with the proposer's
 * own details passed on separately.
 */
import { Person } from '../../common/record/product-people';
import { own, ownBut } from '../../common/record/who';
import { withBuyersOwn } from '../shared/people';
import { TravellerDetail, TravoraModel } from './travora.model';

/** The first traveller buys. */
export function travoraPeople({
  proposerDetails: proposer,
  TravellerDetails: travellers,
}: TravoraModel): Person[] {
  // The place decides, not the stored relation: place 0 becomes "Self" even if the record says
  // otherwise. Later travellers keep their relation, or get an empty one if it is missing.
  const people = travellers.map((one, at) => ({
    ...one,
    relationshipWithProposer: at ? (one.relationshipWithProposer ?? '') : 'Self',
    own: [ownBut(one, {}, ...NAMES, ...(at ? [] : (['relationshipWithProposer'] as const)))],
  }));
  return withBuyersOwn(
    people,
    travellers,
    own(
      proposer,
      {},
      ...(['gender', 'mobileNumber', 'emailId', 'panNumber'] as const),
      ...(['occupation', 'annualIncome', 'aadharNumber'] as const),
    ),
  );
}

/** Whoever is somebody's nominee is asked for together. */
const NAMES = [
  ...(['firstName', 'lastName', 'dateOfBirth'] as const),
  ...(['nomineeRelationship', 'nomineeFirstName', 'nomineeLastName'] as const),
  'nomineeDateOfBirth',
] as const satisfies readonly (keyof TravellerDetail)[];
