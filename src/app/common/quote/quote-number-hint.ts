import { OpenRecord } from '../record/open-record';

/**
 * Tells customers without a link how to return to their quote. They need the quote's number and their mobile number, so
 * the hint is empty until the mobile number is saved or the page asks for it (`asksMobile`).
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
