/*
 * Supplies the rules for reopening a saved Kinfold quote: how to retrieve it, take it into the
 * record, derive values and find the missing screen.
 */
import { inject } from '@angular/core';
import { SaleRules } from '../../common/record/sale-rules';
import { takeSaved } from '../../common/record/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { KinfoldModel } from './kinfold.model';
import { KINFOLD } from './kinfold.product';
import { derive, missingScreen } from './kinfold.rules';
import { KinfoldService } from './kinfold.service';
import { SavedKinfold } from './saved-quote-replies';

export function kinfoldSale(): SaleRules<KinfoldModel, SavedKinfold> {
  // `inject` works only while this function runs in an injection context, so the callbacks below
  // use these constants when they are called later.
  const kinfold = inject(KinfoldService);
  const seller = inject(SellerService);
  return {
    saved: {
      retrieve: (quoteId) => kinfold.retrievequotedetails(quoteId),
      take: (record, quote) => takeSaved(KINFOLD, record, quote, seller),
    },
    missingScreen,
    derive,
  };
}
