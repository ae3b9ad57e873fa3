import { inject } from '@angular/core';
import { SellerService } from './seller.service';

/** A text for whoever reads the screen: the customer, or the seller beside them. For a field of a component. */
export function textForUser(customerText: string, sellerText: string): string {
  return inject(SellerService).isCustomer() ? customerText : sellerText;
}
