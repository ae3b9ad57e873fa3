import type { DevazuBrevola } from '../../src/app/sarvik/brevola.model';
import { Customer } from '../quotes/quote';

/** Until the proposer is saved, the first insured person stands in. */
export function customerOf({ insuredDetails: [first], proposerDetails }: DevazuBrevola): Customer {
  const { email: emailId, ...proposer } = proposerDetails;
  const { firstName, lastName } = proposer.firstName ? proposer : (first ?? {});
  return { ...proposer, firstName, lastName, emailId };
}
