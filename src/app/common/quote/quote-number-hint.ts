import { OpenRecord } from '../record/open-record';

/**
 * Returns a text that tells customers without a link how to return to the quote later. They then have to enter a mobile
 * number, so the text is empty if the quote has none. Set `asksMobile` if the open page asks for the number.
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
