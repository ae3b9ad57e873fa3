import { COVER_KEYS, setCover } from './covers';
import { coversInPlan } from './plans';
import { TravoraModel } from './travora.model';

/** Of somebody who travels along, as long as nothing is known. */
const EMPTY_TRAVELLER = {
  relationshipWithProposer: '',
  firstName: '',
  lastName: '',
  dateOfBirth: '',
};

/**
 * The record as it travels: with the covers that its plan has, and 0 for those that were taken off. Of a cover that nobody
 * here knows, it says nothing.
 */
export function toRequest(record: TravoraModel): TravoraModel {
  const product = { ...record.product };
  for (const key of COVER_KEYS) {
    const isRemoved = product[`${key}Selected`] === ''; // by somebody else
    if (isRemoved || !coversInPlan(product).includes(key)) setCover(product, key, false);
    if (product[`${key}Selected`] === 'no') product[`${key}SI`] = 0;
  }
  const TravellerDetails = record.TravellerDetails.map((traveller) => ({
    ...EMPTY_TRAVELLER,
    ...traveller,
  }));
  return { ...record, product, TravellerDetails };
}
