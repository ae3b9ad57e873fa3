import { COVER_KEYS, setCoverSelected } from './covers';
import { coversInPlan } from './plans';
import { TravoraModel } from './travora.model';

/** The back end wants these fields for each traveller, even if they are empty. */
const EMPTY_TRAVELLER = {
  relationshipWithProposer: '',
  firstName: '',
  lastName: '',
  dateOfBirth: '',
};

/** Sends 0 for covers that are off or missing in the plan, and nothing for covers that the saved quote has omitted. */
export function toRequest(record: TravoraModel): TravoraModel {
  const product = { ...record.product };
  for (const key of COVER_KEYS) {
    const isRemoved = product[`${key}Selected`] === ''; // by another user
    if (isRemoved || !coversInPlan(product).includes(key)) setCoverSelected(product, key, false);
    if (product[`${key}Selected`] === 'no') product[`${key}SI`] = 0;
  }
  const TravellerDetails = record.TravellerDetails.map((traveller) => ({
    ...EMPTY_TRAVELLER,
    ...traveller,
  }));
  return { ...record, product, TravellerDetails };
}
