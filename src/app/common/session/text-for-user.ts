import { inject } from '@angular/core';
import { SellerService } from './seller.service';

/** Returns the first text for a customer, or the second one for a seller. Call this in a field initializer. */
export function textForUser(customerText: string, sellerText: string): string {
  return inject(SellerService).isCustomer() ? customerText : sellerText;
}
