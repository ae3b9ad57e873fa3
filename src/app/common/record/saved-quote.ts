import { assignTo } from '../assign-to';
import { AuthenticationData } from '../common.model';
import { SellerService } from '../session/seller.service';
import { Product } from './product';

/** A saved quote, as it goes into a record. */
export interface Saved<R> {
  parts: Partial<R>;
  /** Who made it. */
  agent: AuthenticationData;
}

/** The "none" and "no" of a new record, which are no answers for a quote that was made elsewhere. */
const UNANSWERED = ['existingInsurerData', 'isLoanApplicable', 'sendLinkToCustomer'];

/** What the reply leaves out stays as it was known of this quote. */
export function takeSaved<R extends object>(
  { agentKey, quoteId }: Pick<Product<R>, 'agentKey' | 'quoteId'>,
  record: R,
  { agent, parts }: Saved<R>,
  seller: SellerService,
): void {
  const known = quoteId(record);
  assignTo(record, parts as object, agentKey && ({ [agentKey]: seller.agentFor(agent) } as object));
  if (known === quoteId(record)) return;
  for (const name of UNANSWERED) {
    if (!(name in parts)) delete (record as Record<string, unknown>)[name];
  }
}
