import { Told } from './product-nominees';

/** Somebody who is insured or buys. Whoever buys is "Self", insured or not. */
export interface Party extends Told {
  relationshipWithProposer: string;
  /** Buys without being insured. */
  onlyBuys?: true;
}
