import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { formatLabelForSentence } from '../fields/control-state';
import { Product } from '../product/product';
import { clearThankYouPageState } from '../product/sale-end';
import { getStepPosition } from '../product/screen-addresses';
import { CurrentSale } from '../record/current-sale';
import { markAllQuotesAsUnchanged } from '../saved-quote/local-quote-state';
import { ModelDataService } from '../session/model-data.service';

/** Returns the quote id from the page's URL; '' if the id can't be decoded, undefined if the URL has none. */
export function readQuoteIdFromUrl(
  { plainLinks }: Pick<Product<never>, 'plainLinks'>,
  { queryParamMap: query } = inject(ActivatedRoute).snapshot,
): string | undefined {
  const quoteIdParameter = query.get('quoteid') || query.get('quoteId');
  if (!quoteIdParameter) return undefined;
  const trimmedId = quoteIdParameter.replace(/[.,;>)]+$/, ''); // e-mail programs may add the punctuation after the link
  if (plainLinks) return trimmedId;
  try {
    return atob(trimmedId);
  } catch {
    return '';
  }
}

export function isBackFromKyc(): boolean {
  return inject(ActivatedRoute).snapshot.queryParamMap.get('fromKyc') === 'true';
}

/**
 * Returns the summary's introduction for customers: "Quote Q1. Check it, then agree with a code."
 * `firstIncompleteScreen`: '' if the proposal is complete. `customerCreatedQuoteId`: set only if the customer has started the quote
 * without a seller.
 */
export function getCustomerIntroText(
  product: Product<object>,
  firstIncompleteScreen: string,
  { isOnHold, customerCreatedQuoteId }: { isOnHold: boolean; customerCreatedQuoteId?: string },
): string {
  const openingText = customerCreatedQuoteId
    ? `Quote ${customerCreatedQuoteId}`
    : `Vudedev has sent you this proposal for ${formatLabelForSentence(product.kind)} insurance`;
  if (!firstIncompleteScreen)
    return `${openingText}. Check it${isOnHold ? '' : ', then agree with a code'}.`;
  const { stepName } = getStepPosition(product, `${product.root}/${firstIncompleteScreen}`);
  return `${openingText}. Complete the details, starting with “${stepName}”`;
}

/**
 * Opens the record for the summary: the record of the current sale, or an empty one if the user has opened a link to
 * another quote. A link to the current quote, for example after the KYC check, keeps the record's unsaved changes.
 */
export function openSaleForSummary<R extends object>(product: Product<R>): CurrentSale<R> {
  const linkedId = readQuoteIdFromUrl(product);
  const pageModels = inject(ModelDataService);
  const isLinkToOtherQuote =
    !!linkedId && linkedId !== getUnfinishedSaleQuoteId(product, pageModels);
  clearThankYouPageState(pageModels); // a seller who returns after sending a link continues the same sale
  if (isLinkToOtherQuote) markAllQuotesAsUnchanged(pageModels);
  return new CurrentSale(product, isLinkToOtherQuote);
}

/**
 * Returns '' if the sale has ended, because the stored record may then be incomplete, for example after a seller has
 * sent a link from the list of quotes.
 */
function getUnfinishedSaleQuoteId<R>(product: Product<R>, pageModels: ModelDataService) {
  const record = pageModels.getRecord(product);
  return record && !pageModels.getPageModel('reportedEnd') ? product.quoteId(record) : '';
}
