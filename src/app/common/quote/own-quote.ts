import { OpenRecord } from '../record/open-record';

/** For customers who have begun by themselves: they have no link to come back with. */
export function numberToKeep({ product, value }: OpenRecord<object>): string {
  return `To come back later, you need the number of this quote: ${product.quoteId(value())}`;
}
