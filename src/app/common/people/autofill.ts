import { inject } from '@angular/core';
import { SellerService } from '../session/seller.service';

/**
 * Returns a function that gives form fields their `autocomplete` attributes. For sellers, the attribute is "off",
 * because their browser would fill in their own details instead of the customer's.
 */
export function injectAutocompleteGetter(
  isProposer: () => boolean,
): (valueForCustomer: string) => string {
  const isCustomer = inject(SellerService).isCustomer();
  return (valueForCustomer) => (isCustomer && isProposer() ? valueForCustomer : 'off');
}
