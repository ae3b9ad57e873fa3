import { COVER_KEYS, turn } from './covers';
import { coversOf } from './plans';
import { TravoraModel } from './travora.model';

/** The record as it travels: with the covers that its plan has. */
export function asSent(record: TravoraModel): TravoraModel {
  const product = { ...record.product };
  for (const key of COVER_KEYS) if (!coversOf(product).includes(key)) turn(product, key, false);
  return { ...record, product };
}
