import { OpenRecord } from '../record/open-record';

/**
 * For customers who have begun by themselves: they have no link to come back with. Their quote is found by its
 * number together with the mobile number, so only once that is saved. `asksMobile`: the page asks for it.
 */
export function quoteNumberHint(
  { product, value }: OpenRecord<object>,
  asksMobile = false,
): string {
  const record = value();
  const number = `the number of this quote: ${product.quoteId(record)}`;
  if (product.customer(record).mobile) return `To come back later, you need ${number}`;
  return asksMobile ? `After this page, you can come back with ${number}` : '';
}
