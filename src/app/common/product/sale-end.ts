import { ModelDataService } from '../session/model-data.service';

/** How a sale ends in this app. After a payment page, the thank-you screen is told that page's own words. */
export type SaleEnd =
  /** A link went out: from the prices, from the summary, or from the search. */
  | 'preQuoteSendLinkToCustomer'
  | 'sendLinktoCustomer'
  | 'sendLinkFromSearchScreen'
  /** The customer is asked by link to agree, before an offline payment. */
  | 'preofflinepayment'
  /** The customer has agreed to an offline payment. */
  | 'afterotp'
  | 'offlinepayment'
  /** A paid proposal lacks nothing any more. */
  | 'quotefinalize';

/** The screen that tells how a sale has ended, with what it is told. */
export function thankYouPath(status: SaleEnd, quoteId = ''): string {
  return `thank-you?${new URLSearchParams({ status, ...(quoteId && { quoteId }) })}`;
}

/** For another sale, or to go on with this one. */
export function clearSaleEnd(pageModels: ModelDataService): void {
  pageModels.removeModel('firstThankYouVisit');
  pageModels.removeModel('reportedEnd');
}
