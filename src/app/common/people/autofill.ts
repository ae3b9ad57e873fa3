import { inject } from '@angular/core';
import { SellerService } from '../session/seller.service';

/**
 * What a field tells the browser to fill in. Customers get their `own` details; a seller's would be
 * wrong in a customer's form.
 */
export function autofillOfCustomers(own: () => boolean): (detail: string) => string {
  const isCustomer = inject(SellerService).isCustomer();
  return (detail) => (isCustomer && own() ? detail : 'off');
}
