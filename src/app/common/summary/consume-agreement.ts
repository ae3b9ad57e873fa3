import { ModelDataService } from '../session/model-data.service';

/**
 * Whether the customer has just agreed to this quote. True only at the first call, so that the proposal isn't sent
 * twice.
 */
export function consumeAgreement(pageModels: ModelDataService, quoteId: string): boolean {
  const isAgreedQuote = pageModels.getPageModel('agreedQuoteId') === quoteId;
  if (isAgreedQuote) pageModels.removeModel('agreedQuoteId');
  return isAgreedQuote;
}
