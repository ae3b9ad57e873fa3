import { ModelDataService } from '../session/model-data.service';

/**
 * The status on the thank-you screen after a sale without an online payment. After an online payment, the payment page
 * sends the status.
 */
export type SaleEnd =
  /** The customer was sent a link from the price screen, the summary or the search for quotes. */
  | 'preQuoteSendLinkToCustomer'
  | 'sendLinktoCustomer'
  | 'sendLinkFromSearchScreen'
  /** The customer was sent a link to agree to an offline payment. */
  | 'preofflinepayment'
  /** The customer has agreed to an offline payment, or the payment was recorded. */
  | 'afterotp'
  | 'offlinepayment'
  /** The proposal is paid, and nothing is missing any more. */
  | 'quotefinalize';

/** "thank-you?status=afterotp&quoteId=Q1" */
export function getThankYouPath(status: SaleEnd, quoteId = ''): string {
  return `thank-you?${new URLSearchParams({ status, ...(quoteId && { quoteId }) })}`;
}

/** Forgets how the last sale has ended. Call this before the next sale, or when the user continues the last one. */
export function clearSaleEnd(pageModels: ModelDataService): void {
  pageModels.removeModel('firstThankYouVisit');
  pageModels.removeModel('reportedEnd');
}
