import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { withinSentence } from '../fields/control-state';
import { forgetEnd } from '../record/ended-sale';
import { OpenRecord } from '../record/open-record';
import { placeOf } from '../record/place';
import { Product } from '../record/product';
import { forgetUnsaved } from '../record/quote-notes';
import { ModelDataService } from '../session/model-data.service';

/** The quote that a customer's link names: '' when the link can't be read, undefined without one. */
export function linkedQuote(
  { plainLinks }: Pick<Product<never>, 'plainLinks'>,
  { queryParamMap: query } = inject(ActivatedRoute).snapshot,
): string | undefined {
  const told = query.get('quoteid') || query.get('quoteId');
  if (!told) return undefined;
  const id = told.replace(/[.,;>)]+$/, ''); // the message may go on right behind the link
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
export function welcome(
  product: Product<object>,
  missingScreen: string,
  { isHeld, ownQuote }: { isHeld: boolean; ownQuote?: string },
): string {
  const what = ownQuote
    ? `Quote ${ownQuote}`
    : `Vudedev has sent you this proposal for ${withinSentence(product.kind)} insurance`;
  if (!missingScreen) return `${what}. Check it${isHeld ? '' : ', then agree with a code'}.`;
  const { name } = placeOf(product, `${product.root}/${missingScreen}`);
  return `${what}. Complete the details, starting with “${name}”`;
}

/**
 * For a summary: the record of this sale, or an empty one for the quote of a link. A link to the quote that is
 * open leads back to it, from the KYC check for instance: not all that is known here is saved.
 */
export function openSummary<R extends object>(product: Product<R>): OpenRecord<R> {
  const link = linkedQuote(product);
  const pages = inject(ModelDataService);
  const isOther = !!link && link !== openQuote(product, pages);
  forgetEnd(pages); // whoever comes back after a link went out goes on with this sale
  if (isOther) forgetUnsaved(pages);
  return new OpenRecord(product, isOther);
}

/** None after the end of a sale: the record may only tell to whom a link went. */
function openQuote<R>(product: Product<R>, pages: ModelDataService) {
  const record = pages.getRecord(product);
  return record && !pages.getPageModel('thankyouModel') ? product.quoteId(record) : '';
}
