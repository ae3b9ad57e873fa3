import { OpenRecord } from '../record/open-record';

/**
 * Tells customers without a link how to open the quote again later. This takes the quote's number and their mobile
 * number, so the text is empty if the quote has no mobile number. Set `asksMobile` if the open page asks for it.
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
