import { assignKnownFields } from '../assign-to';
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

/**
 * Fields with a default in a new record, such as "No". If a saved quote lacks them, they are deleted, because the
 * default would look like the customer's answer.
 */
const DEFAULT_ANSWERS = ['existingInsurerData', 'isLoanApplicable', 'sendLinkToCustomer'];

/** Returns `savedParts`, with gaps filled in from `record` if both are about the same quote. */
export function fillGapsIfSameQuote<P extends { quoteId?: string }>(
  record: object,
  savedParts: P,
): P {
  const { quoteId } = record as { quoteId?: string };
  return quoteId && quoteId === savedParts.quoteId ? fillReplyGaps(savedParts, record) : savedParts;
}

export function applySavedQuoteParts<R extends object>(
  { agentKey, quoteId }: Pick<Product<R>, 'agentKey' | 'quoteId'>,
  record: R,
  { agent, parts }: SavedQuoteParts<R>,
  sellerService: SellerService,
): void {
  const previousQuoteId = quoteId(record);
  assignKnownFields(
    record,
    fillGapsIfSameQuote(record, parts) as object,
    agentKey && ({ [agentKey]: sellerService.getSellingAgent(agent) } as object),
  );
  if (previousQuoteId === quoteId(record)) return;
  for (const key of DEFAULT_ANSWERS) {
    if (!(key in parts)) delete (record as Record<string, unknown>)[key];
  }
}
