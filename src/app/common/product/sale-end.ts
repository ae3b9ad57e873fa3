import { ModelDataService } from '../session/model-data.service';

/**
 * The status on the thank-you screen after a sale without an online payment. After an online payment, the payment page
 * sends the status.
 */
export type SaleEnd =
  /** A link was sent to the customer from the price screen. */
  | 'preQuoteSendLinkToCustomer'
  /** A link was sent to the customer from the summary. */
  | 'sendLinktoCustomer'
  /** A link was sent to the customer from the search for quotes. */
  | 'sendLinkFromSearchScreen'
  /** A link was sent with which the customer can agree to an offline payment. */
  | 'preofflinepayment'
  /** The customer has agreed to an offline payment. */
  | 'afterotp'
  /**
   * An offline payment was recorded. Some products also use this when the customer has agreed to an offline payment.
   */
  | 'offlinepayment'
  /** The proposal is paid, and the insurer has everything that is needed to issue the policy. */
  | 'quotefinalize';

/** Returns a path such as "thank-you?status=afterotp&quoteId=Q1". */
export function getThankYouPath(status: SaleEnd, quoteId = ''): string {
  return `thank-you?${new URLSearchParams({ status, ...(quoteId && { quoteId }) })}`;
}

/**
 * Removes what the thank-you screen has stored about the last sale. Call this before the next sale, or when the user
 * continues the last one.
 */
export function clearThankYouPageState(pageModels: ModelDataService): void {
  pageModels.removeModel('firstThankYouVisit');
  pageModels.removeModel('reportedEnd');
}
