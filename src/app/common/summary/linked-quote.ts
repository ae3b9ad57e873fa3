import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { labelInSentence } from '../fields/control-state';
import { Product } from '../product/product';
import { clearSaleEnd } from '../product/sale-end';
import { stepPositionOf } from '../product/screen-addresses';
import { OpenRecord } from '../record/open-record';
import { markQuotesAsSaved } from '../saved-quote/quote-notes';
import { ModelDataService } from '../session/model-data.service';

/** The quote that a customer's link names: '' when the link can't be read, undefined without one. */
export function linkedQuoteId(
  { plainLinks }: Pick<Product<never>, 'plainLinks'>,
  { queryParamMap: query } = inject(ActivatedRoute).snapshot,
): string | undefined {
  const encodedId = query.get('quoteid') || query.get('quoteId');
  if (!encodedId) return undefined;
  const id = encodedId.replace(/[.,;>)]+$/, ''); // the message may go on right behind the link
  if (plainLinks) return id;
  try {
    return atob(id);
  } catch {
    return '';
  }
}

export function isBackFromKyc(): boolean {
  return inject(ActivatedRoute).snapshot.queryParamMap.get('fromKyc') === 'true';
}

/**
 * What customers read first, and what to do with it: who sends them the link, or the number of a quote that
 * they have begun by themselves. `firstIncompleteScreen` is the first screen that is not filled in yet.
 */
export function customerIntroText(
  product: Product<object>,
  firstIncompleteScreen: string,
  { isOnHold, ownQuoteId }: { isOnHold: boolean; ownQuoteId?: string },
): string {
  const subject = ownQuoteId
    ? `Quote ${ownQuoteId}`
    : `Vudedev has sent you this proposal for ${labelInSentence(product.kind)} insurance`;
  if (!firstIncompleteScreen)
    return `${subject}. Check it${isOnHold ? '' : ', then agree with a code'}.`;
  const { stepName } = stepPositionOf(product, `${product.root}/${firstIncompleteScreen}`);
  return `${subject}. Complete the details, starting with “${stepName}”`;
}

/**
 * For a summary: the record of this sale, or an empty one for the quote of a link. A link to the quote that is
 * open leads back to it, from the KYC check for instance: not all that is known here is saved.
 */
export function openSummaryRecord<R extends object>(product: Product<R>): OpenRecord<R> {
  const linkedId = linkedQuoteId(product);
  const pageModels = inject(ModelDataService);
  const isOtherQuote = !!linkedId && linkedId !== currentQuoteId(product, pageModels);
  clearSaleEnd(pageModels); // whoever comes back after a link went out goes on with this sale
  if (isOtherQuote) markQuotesAsSaved(pageModels);
  return new OpenRecord(product, isOtherQuote);
}

/** None after the end of a sale: the record may only tell to whom a link went. */
function currentQuoteId<R>(product: Product<R>, pageModels: ModelDataService) {
  const record = pageModels.getRecord(product);
  return record && !pageModels.getPageModel('reportedEnd') ? product.quoteId(record) : '';
}
