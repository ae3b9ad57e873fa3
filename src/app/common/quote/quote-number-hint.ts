import { OpenRecord } from '../record/open-record';

/**
 * Tells customers without a link which number they need to open the quote again. They also need the quote's mobile
 * number. If the quote has none and the open page doesn't ask for it (`asksForMobileNumber`), the text is empty.
 */
export function getQuoteNumberHint(
  { product, value }: OpenRecord<object>,
  asksForMobileNumber = false,
): string {
  const record = value();
  const quoteNumberText = `the number of this quote: ${product.quoteId(record)}`;
  if (product.customer(record).mobile) return `To come back later, you need ${quoteNumberText}`;
  return asksForMobileNumber ? `After this page, you can come back with ${quoteNumberText}` : '';
}
