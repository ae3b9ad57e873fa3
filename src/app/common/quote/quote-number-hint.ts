import { CurrentSale } from '../record/current-sale';

/**
 * Tells customers without a link which quote number they need to open the quote again. They also need the mobile number
 * in the quote. If there is none, and the open page doesn't ask for it, the text is empty.
 */
export function getQuoteNumberHint(
  { product, value }: CurrentSale<object>,
  asksForMobileNumber = false,
): string {
  const record = value();
  const quoteNumberText = `the number of this quote: ${product.quoteId(record)}`;
  if (product.customer(record).mobile) return `To come back later, you need ${quoteNumberText}`;
  return asksForMobileNumber ? `After this page, you can come back with ${quoteNumberText}` : '';
}
