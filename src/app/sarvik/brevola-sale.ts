/*
 * Connects the rules for a Brevola sale with the two services that they need. `brevolaSale` must
 * run in an injection context because it calls `inject`; the returned functions keep the services
 * and can run later.
 */
import { inject } from '@angular/core';
import { SaleRules } from '../common/record/sale-rules';
import { SellerService } from '../common/session/seller.service';
import { SavedBrevola } from './brevola-replies';
import { DevazuBrevola } from './brevola.model';
import { derive, missingScreen, takeSavedQuote } from './brevola.rules';
import { BrevolaService } from './brevola.service';

export function brevolaSale(): SaleRules<DevazuBrevola, SavedBrevola> {
  const brevola = inject(BrevolaService);
  const seller = inject(SellerService);
  return {
    saved: {
      retrieve: (quoteId) => brevola.retrievequotedetails(quoteId),
      take: (record, quote) => takeSavedQuote(record, quote, seller),
    },
    missingScreen,
    derive,
  };
}
