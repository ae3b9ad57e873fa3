import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { forgetEnd } from '../record/ended-sale';
import { OpenRecord } from '../record/open-record';
import { placeOf } from '../record/place';
import { Product } from '../record/product';
import { forgetAhead } from '../record/quote-notes';
import { ModelDataService } from '../session/model-data.service';

/** The quote that a customer's link names: '' when the link can't be read, undefined without one. */
export function linkedQuote(
  { plainLinks }: Pick<Product<never>, 'plainLinks'>,
  { queryParamMap: query } = inject(ActivatedRoute).snapshot,
): string | undefined {
  const id = query.get('quoteid') || query.get('quoteId');
  if (!id) return undefined;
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
  const what = ownQuote ? `Quote ${ownQuote}` : 'Vudedev sends you this proposal';
  if (!missingScreen) return `${what}. Check it${isHeld ? '' : ', then agree with a code'}.`;
  const { name } = placeOf(product, `${product.root}/${missingScreen}`);
  return `${what}. Go on with “${name}”`;
}

/** For a summary: the record of this sale, or an empty one for the quote of a link. */
export function openSummary<R extends object>(product: Product<R>): OpenRecord<R> {
  const isLinked = !!linkedQuote(product);
  const pages = inject(ModelDataService);
  forgetEnd(pages); // whoever comes back after a link went out goes on with this sale
  if (isLinked) forgetAhead(pages);
  return new OpenRecord(product, isLinked);
}
