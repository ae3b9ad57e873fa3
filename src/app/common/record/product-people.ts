import { Told } from './product-nominees';

/** What nobody else could tell of somebody, in one part of a record. What is asked together stands in one list. */
export interface Own {
  part: object;
  /** The same part of a new record. '' is no answer everywhere. */
  none: object;
  names: readonly (readonly string[])[];
}

/** Whoever buys is "Self", insured or not. */
export interface Person extends Told {
  relationshipWithProposer: string;
  /** It was chosen before there were names: whoever has another one is somebody else. */
  hasFixedRelation?: true;
  own: readonly Own[];
}
