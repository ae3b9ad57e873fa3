import { COVER_KEYS, turn } from './covers';
import { coversOf } from './plans';
import { TravoraModel } from './travora.model';

/** Of somebody who travels along, as long as nothing is known. */
const FELLOW = { relationshipWithProposer: '', firstName: '', lastName: '', dateOfBirth: '' };

/**
 * The record as it travels: with the covers that its plan has, and 0 for those that were taken off. Of a cover that nobody
 * here knows, it says nothing.
 */
export function asSent(record: TravoraModel): TravoraModel {
  const product = { ...record.product };
  for (const key of COVER_KEYS) {
    const isTakenOff = product[`${key}Selected`] === ''; // by somebody else
    if (isTakenOff || !coversOf(product).includes(key)) turn(product, key, false);
    if (product[`${key}Selected`] === 'no') product[`${key}SI`] = 0;
  }
  const TravellerDetails = record.TravellerDetails.map((one) => ({ ...FELLOW, ...one }));
  return { ...record, product, TravellerDetails };
}
