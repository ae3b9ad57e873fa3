import { inject } from '@angular/core';
import { SellerService } from './seller.service';

/** Returns the text for the current user, who is a customer or a seller. Call this in a field initializer. */
export function textForUser(customerText: string, sellerText: string): string {
  return inject(SellerService).isCustomer() ? customerText : sellerText;
}
