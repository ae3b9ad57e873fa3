/*
 * Connects this product's service and rules to the general handling of a sale: how a saved quote
 * is fetched and taken over, and which screen is still incomplete.
 */
import { inject } from '@angular/core';
import { SaleRules } from '../../common/record/sale-rules';
import { SellerService } from '../../common/session/seller.service';
import { deriveHome } from '../shared/proposer.rules';
import { Domvela } from './domvela.model';
import { missingScreen, takeSavedQuote } from './domvela.rules';
import { DomvelaService } from './domvela.service';

/**
 * Uses inject(), so it must be called in an injection context.
 */
export function domvelaSale(): SaleRules<Domvela, Domvela> {
  const domvela = inject(DomvelaService);
  const seller = inject(SellerService);
  return {
    saved: {
      retrieve: (quoteId) => domvela.retrievequotedetails(quoteId),
      take: (record, saved) => takeSavedQuote(record, saved, seller),
    },
    missingScreen: (record) => missingScreen(record, seller),
    derive: deriveHome,
  };
}
