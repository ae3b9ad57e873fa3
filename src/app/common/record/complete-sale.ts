import { ModelDataService } from '../session/model-data.service';
import { hasDraft } from './drafts';
import { formsOf, summaryOf } from './place';
import { Product } from './product';

/** The summary has everything it needs. From now on, a change leads past the screens that lack nothing. */
export function noteComplete(pages: ModelDataService, quoteId: string): void {
  pages.setPageModel('completeQuote', quoteId);
}

/** The record was changed, and the back end does not know all of it yet: then it is newer than the saved quote. */
export function isNewerHere<R>(pages: ModelDataService, product: Product<R>, record: R): boolean {
  const changed = pages.getPageModel('changedQuote');
  return !!changed && changed === product.quoteId(record);
}

/**
 * Where a sale goes on that was complete once: past the screens between a change and the summary, but not past
 * the one that asks for what is `missing` now, nor past one where something was typed and not accepted.
 */
export function nextAddress<R>(
  pages: ModelDataService,
  product: Product<R>,
  record: R,
  address: string,
  missing: string,
): string {
  const { root, skips } = product;
  const quoteId = product.quoteId(record);
  const forms = formsOf(product);
  const between = forms.slice(forms.indexOf(address));
  if (!forms.includes(address) || pages.getPageModel('completeQuote') !== quoteId) return address;
  const skipped = skips?.(record).map((screen) => `${root}/${screen}`) ?? [];
  const isDue = (form: string) =>
    form === `${root}/${missing}` || (!skipped.includes(form) && hasDraft(pages, quoteId, form));
  const next = between.find(isDue) ?? summaryOf(product);
  if (next !== address) pages.setPageModel('changedQuote', quoteId);
  return next;
}
