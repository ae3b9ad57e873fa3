import { OpenRecord } from '../record/open-record';

/**
 * Tells customers without a link how to return to their quote: with its number and their mobile number, once that is
 * saved. `asksMobile`: whether the page asks for the mobile number.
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
