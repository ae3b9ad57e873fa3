import { inject } from '@angular/core';
import { SellerService } from '../session/seller.service';

/**
 * What a field tells the browser to fill in. Customers get their `isProposer` details; a seller's would be
 * wrong in a customer's form.
 */
export function injectCustomerAutofill(isProposer: () => boolean): (detail: string) => string {
  const isCustomer = inject(SellerService).isCustomer();
  return (detail) => (isCustomer && isProposer() ? detail : 'off');
}
