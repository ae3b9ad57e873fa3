import { ModelDataService } from '../session/model-data.service';

/**
 * The status on the thank-you screen after a sale without a payment page. After a payment page, the status comes from
 * that page.
 */
export type SaleEnd =
  /** A link was sent from the prices, from the summary, or from the search. */
  | 'preQuoteSendLinkToCustomer'
  | 'sendLinktoCustomer'
  | 'sendLinkFromSearchScreen'
  /** A link asks the customer to agree to an offline payment. */
  | 'preofflinepayment'
  /** The customer has agreed to an offline payment. */
  | 'afterotp'
  | 'offlinepayment'
  /** A paid proposal is complete. */
  | 'quotefinalize';

/** "thank-you?status=afterotp&quoteId=Q1" */
export function getThankYouPath(status: SaleEnd, quoteId = ''): string {
  return `thank-you?${new URLSearchParams({ status, ...(quoteId && { quoteId }) })}`;
}

/** Forgets how the last sale has ended. Call this before the next sale, or when the user continues the same one. */
export function clearSaleEnd(pageModels: ModelDataService): void {
  pageModels.removeModel('firstThankYouVisit');
  pageModels.removeModel('reportedEnd');
}
