import { assignTo } from '../assign-to';
import { AuthenticationData } from '../common.model';
import { Product } from '../product/product';
import { SellerService } from '../session/seller.service';
import { fillReplyGaps } from './merge';

/** A saved quote, converted to the fields of a record. */
export interface SavedQuoteParts<R> {
  parts: Partial<R>;
  /** The agent who made the quote. */
  agent: AuthenticationData;
}

/** Fields with a default "none" or "no" in a new record, which would pass for an answer in a quote from elsewhere. */
const DEFAULT_ANSWERS = ['existingInsurerData', 'isLoanApplicable', 'sendLinkToCustomer'];

/** Returns the parts of a saved quote. If the record is the same quote, missing values are filled in from the record. */
export function withKnownParts<P extends { quoteId?: string }>(record: object, parts: P): P {
  const { quoteId } = record as { quoteId?: string };
  return quoteId && quoteId === parts.quoteId ? fillReplyGaps(parts, record) : parts;
}

export function applySavedQuoteParts<R extends object>(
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
