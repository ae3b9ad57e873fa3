import { OpenRecord } from '../record/open-record';

/**
 * For customers who have begun by themselves: they have no link to come back with. Their quote is found by its
 * number together with the mobile number, so only once that is saved.
 */
export function numberToKeep({ product, value }: OpenRecord<object>): string {
  const record = value();
  const whatFor = product.customer(record).mobile
    ? 'To come back later, you need'
    : 'After this page, you can come back with';
  return `${whatFor} the number of this quote: ${product.quoteId(record)}`;
}
