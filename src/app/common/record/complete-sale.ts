import { ModelDataService } from '../session/model-data.service';
import { placeOf, summaryOf } from './place';
import { Product } from './product';

/** The summary has everything it needs. From now on, each change leads back there. */
export function noteComplete(pages: ModelDataService, quoteId: string): void {
  pages.setPageModel('completeQuote', quoteId);
}

/** Where a sale goes on: past the screens between a change and the summary. */
export function nextAddress<R>(
  pages: ModelDataService,
  product: Product<R>,
  record: R,
  address: string,
): string {
  const summary = summaryOf(product);
  const { step } = placeOf(product, address);
  const isBetween = step > 0 && step < placeOf(product, summary).step;
  if (!isBetween || pages.getPageModel('completeQuote') !== product.quoteId(record)) return address;
  pages.setPageModel('isChanged', true);
  return summary;
}
