import { PersonDetails } from './product-nominees';

/** An insured person or the proposer. The proposer's relation is always "Self", even if `isNotInsured` is set. */
export interface PolicyPerson extends PersonDetails {
  relationshipWithProposer: string;
  isNotInsured?: true;
}
