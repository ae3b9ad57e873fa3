import { inject } from '@angular/core';
import { SellerService } from './seller.service';

/** Returns the text that suits the user. Call this in a field initializer, because it uses `inject`. */
export function getTextForUser(customerText: string, sellerText: string): string {
  return inject(SellerService).isCustomer() ? customerText : sellerText;
}
