import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { labelInSentence } from '../fields/control-state';
import { Product } from '../product/product';
import { clearSaleEnd } from '../product/sale-end';
import { positionOf } from '../product/screen-addresses';
import { OpenRecord } from '../record/open-record';
import { forgetUnsaved } from '../saved-quote/quote-notes';
import { ModelDataService } from '../session/model-data.service';

/** The quote that a customer's link names: '' when the link can't be read, undefined without one. */
export function linkedQuoteId(
  { plainLinks }: Pick<Product<never>, 'plainLinks'>,
  { queryParamMap: query } = inject(ActivatedRoute).snapshot,
): string | undefined {
  const parameter = query.get('quoteid') || query.get('quoteId');
  if (!parameter) return undefined;
  const id = parameter.replace(/[.,;>)]+$/, ''); // the message may go on right behind the link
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
 * they have begun by themselves. `missingScreen` is the first screen that is not filled in yet.
 */
export function customerIntro(
  product: Product<object>,
  missingScreen: string,
  { isHeld, ownQuote }: { isHeld: boolean; ownQuote?: string },
): string {
  const subject = ownQuote
    ? `Quote ${ownQuote}`
    : `Vudedev has sent you this proposal for ${labelInSentence(product.kind)} insurance`;
  if (!missingScreen) return `${subject}. Check it${isHeld ? '' : ', then agree with a code'}.`;
  const { name } = positionOf(product, `${product.root}/${missingScreen}`);
  return `${subject}. Complete the details, starting with “${name}”`;
}

/**
 * For a summary: the record of this sale, or an empty one for the quote of a link. A link to the quote that is
 * open leads back to it, from the KYC check for instance: not all that is known here is saved.
 */
export function openSummary<R extends object>(product: Product<R>): OpenRecord<R> {
  const link = linkedQuoteId(product);
  const pageModels = inject(ModelDataService);
  const isOtherQuote = !!link && link !== currentQuoteId(product, pageModels);
  clearSaleEnd(pageModels); // whoever comes back after a link went out goes on with this sale
  if (isOtherQuote) forgetUnsaved(pageModels);
  return new OpenRecord(product, isOtherQuote);
}

/** None after the end of a sale: the record may only tell to whom a link went. */
function currentQuoteId<R>(product: Product<R>, pageModels: ModelDataService) {
  const record = pageModels.getRecord(product);
  return record && !pageModels.getPageModel('thankyouModel') ? product.quoteId(record) : '';
}
