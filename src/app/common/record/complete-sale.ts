import { ModelDataService } from '../session/model-data.service';
import { hasDraft } from './drafts';
import { summaryOf } from './place';
import { Product } from './product';

/** The summary has everything it needs. From now on, each change leads back there. */
export function noteComplete(pages: ModelDataService, quoteId: string): void {
  pages.setPageModel('completeQuote', quoteId);
}

/**
 * Where a sale goes on: past the screens between a change and the summary, but not past one where
 * something was typed and not accepted.
 */
export function nextAddress<R>(
  pages: ModelDataService,
  product: Product<R>,
  record: R,
  address: string,
): string {
  const { root, skips, steps } = product;
  const quoteId = product.quoteId(record);
  const addressOf = (screen: string) => `${root}/${screen}`;
  const screens = Object.values(steps).flat().map(addressOf);
  const summary = summaryOf(product);
  const between = screens.slice(screens.indexOf(address), screens.indexOf(summary));
  const isBetween = between.includes(address);
  if (!isBetween || pages.getPageModel('completeQuote') !== quoteId) return address;
  const skipped = skips?.(record).map(addressOf) ?? [];
  const next =
    between.find((one) => !skipped.includes(one) && hasDraft(pages, quoteId, one)) ?? summary;
  if (next !== address) pages.setPageModel('isChanged', true);
  return next;
}
