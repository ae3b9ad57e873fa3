import { assignTo } from '../assign-to';
import { AuthenticationData } from '../common.model';
import { Product } from '../product/product';
import { SellerService } from '../session/seller.service';
import { fillGaps } from './merge';

/** A saved quote, as it goes into a record. */
export interface SavedQuoteParts<R> {
  parts: Partial<R>;
  /** Who made it. */
  agent: AuthenticationData;
}

/** The "none" and "no" of a new record, which are no answers for a quote that was made elsewhere. */
const DEFAULT_ANSWERS = ['existingInsurerData', 'isLoanApplicable', 'sendLinkToCustomer'];

/** What a saved quote tells. What it leaves out stays as it is known here, if that is the same quote. */
export function withKnownParts<P extends { quoteId?: string }>(record: object, parts: P): P {
  const { quoteId } = record as { quoteId?: string };
  return quoteId && quoteId === parts.quoteId ? fillGaps(parts, record) : parts;
}

export function applySaved<R extends object>(
  { agentKey, quoteId }: Pick<Product<R>, 'agentKey' | 'quoteId'>,
  record: R,
  { agent, parts }: SavedQuoteParts<R>,
  sellerService: SellerService,
): void {
  const previousQuoteId = quoteId(record);
  assignTo(
    record,
    withKnownParts(record, parts) as object,
    agentKey && ({ [agentKey]: sellerService.agentForQuoteBy(agent) } as object),
  );
  if (previousQuoteId === quoteId(record)) return;
  for (const key of DEFAULT_ANSWERS) {
    if (!(key in parts)) delete (record as Record<string, unknown>)[key];
  }
}
