import { ModelDataService } from '../session/model-data.service';

/** Returns true once after the customer has agreed to this quote, so that the proposal is sent only once. */
export function consumeAgreement(pageModels: ModelDataService, quoteId: string): boolean {
  const isForThisQuote = pageModels.getPageModel('agreedQuoteId') === quoteId;
  if (isForThisQuote) pageModels.removeModel('agreedQuoteId');
  return isForThisQuote;
}
