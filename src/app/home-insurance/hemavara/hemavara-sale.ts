/*
 * Connects a sale to this product's back end and to its check for a missing screen. The factory
 * calls inject, so it must run in an injection context; the returned callbacks can run later
 * because they keep both services.
 */
import { inject } from '@angular/core';
import { SaleRules } from '../../common/record/sale-rules';
import { SellerService } from '../../common/session/seller.service';
import { deriveHome } from '../shared/proposer.rules';
import { HomePolicyDetails } from './hemavara.model';
import { missingScreen, takeSavedQuote } from './hemavara.rules';
import { HemavaraService } from './hemavara.service';

export function hemavaraSale(): SaleRules<HomePolicyDetails, HomePolicyDetails> {
  const hemavara = inject(HemavaraService);
  const seller = inject(SellerService);
  return {
    saved: {
      retrieve: (quoteId) => hemavara.retrievequotedetails(quoteId),
      take: (record, saved) => takeSavedQuote(record, saved, seller),
    },
    missingScreen: (record) => missingScreen(record, seller),
    derive: deriveHome,
  };
}
