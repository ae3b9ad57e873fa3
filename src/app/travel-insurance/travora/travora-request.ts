import { COVER_KEYS, setCoverSelectionAndSum } from './covers';
import { listPlanCoverKeys } from './plans';
import { TravoraModel } from './travora.model';

/** The back end wants these fields for each traveller, even if they are empty. */
const EMPTY_TRAVELLER = {
  relationshipWithProposer: '',
  firstName: '',
  lastName: '',
  dateOfBirth: '',
};

/**
 * Returns the record as the back end expects it. Covers that the customer has deselected or the plan doesn't offer get
 * a sum of 0. Covers that the saved quote omits get no sum, because 0 would remove them.
 */
export function toTravoraRequest(record: TravoraModel): TravoraModel {
  const product = { ...record.product };
  for (const key of COVER_KEYS) {
    const isRemoved = product[`${key}Selected`] === ''; // by another user
    if (isRemoved || !listPlanCoverKeys(product).includes(key))
      setCoverSelectionAndSum(product, key, false);
    if (product[`${key}Selected`] === 'no') product[`${key}SI`] = 0;
  }
  const TravellerDetails = record.TravellerDetails.map((traveller) => ({
    ...EMPTY_TRAVELLER,
    ...traveller,
  }));
  return { ...record, product, TravellerDetails };
}
