import { inject } from '@angular/core';
import { SellerService } from '../session/seller.service';

/**
 * Returns a function for the `autocomplete` attributes of a form. Only customers get their details filled in, because a
 * seller's browser would fill in the seller's.
 */
export function injectCustomerAutofill(isProposer: () => boolean): (detail: string) => string {
  const isCustomer = inject(SellerService).isCustomer();
  return (detail) => (isCustomer && isProposer() ? detail : 'off');
}
