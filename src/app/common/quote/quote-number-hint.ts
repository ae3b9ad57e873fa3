import { OpenRecord } from '../record/open-record';

/**
 * Returns a text that tells customers without a link how to return to their quote. They need its number and their
 * mobile number, so the text is empty until the quote has a mobile number or the page asks for it (`asksMobile`).
 */
export function getQuoteNumberHint(
  { product, value }: OpenRecord<object>,
  asksMobile = false,
): string {
  const record = value();
  const quoteNumberText = `the number of this quote: ${product.quoteId(record)}`;
  if (product.customer(record).mobile) return `To come back later, you need ${quoteNumberText}`;
  return asksMobile ? `After this page, you can come back with ${quoteNumberText}` : '';
}
