import { ModelDataService } from '../session/model-data.service';

/** Whether the customer has just agreed to this quote, so that its proposal has to be sent. Returns true only once. */
export function consumeAgreement(pageModels: ModelDataService, quoteId: string): boolean {
  const isForThisQuote = pageModels.getPageModel('agreedQuoteId') === quoteId;
  if (isForThisQuote) pageModels.removeModel('agreedQuoteId');
  return isForThisQuote;
}
