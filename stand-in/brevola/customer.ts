import type { DevazuBrevola } from '../../src/app/sarvik/brevola.model';
import { Customer } from '../quotes/quote';

/**
 * Returns the proposer. Until the proposer's name is saved, the name is that of the first insured
 * person.
 */
export function customerOf({ insuredDetails: [first], proposerDetails }: DevazuBrevola): Customer {
  const { email: emailId, ...proposer } = proposerDetails;
  const { firstName, lastName } = proposer.firstName ? proposer : (first ?? {});
  return { ...proposer, firstName, lastName, emailId };
}
