import { inject } from '@angular/core';
import { SellerService } from './seller.service';

/** A text for whoever reads the screen: the customer, or the seller beside them. For a field of a component. */
export function toReader(customer: string, seller: string): string {
  return inject(SellerService).isCustomer() ? customer : seller;
}
