import { PersonDetails } from './product-nominees';

/** An insured person or the proposer. The proposer is "Self", insured or not. */
export interface PolicyPerson extends PersonDetails {
  relationshipWithProposer: string;
  isNotInsured?: true;
}
