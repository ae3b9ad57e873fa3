import { PersonDetails } from './product-nominees';

/** Somebody who is insured or buys. Whoever buys is "Self", insured or not. */
export interface PolicyPerson extends PersonDetails {
  relationshipWithProposer: string;
  /** Buys without being insured. */
  isNotInsured?: true;
}
