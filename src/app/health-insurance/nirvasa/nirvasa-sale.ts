/*
 * Supplies the rules by which the shared sale code handles this product: how to fetch a saved
 * quote and take it into a record, which screen is still missing, and how to derive values.
 */
import { inject } from '@angular/core';
import { SaleRules } from '../../common/record/sale-rules';
import { SellerService } from '../../common/session/seller.service';
import { SavedNirvasa } from './nirvasa-replies';
import { RootObject } from './nirvasa.model';
import { derive, takeSavedQuote } from './nirvasa.rules';
import { NirvasaService } from './nirvasa.service';
import { missingScreen } from './questions';

export function nirvasaSale(): SaleRules<RootObject, SavedNirvasa> {
  // `inject` works only in an injection context, so `nirvasaSale` has to be called in one. The
  // functions below can run later.
  const nirvasa = inject(NirvasaService);
  const seller = inject(SellerService);
  return {
    saved: {
      retrieve: (quoteId) => nirvasa.retrievequotedetails(quoteId),
      take: (record, quote) => takeSavedQuote(record, quote, seller),
    },
    missingScreen: (record) => missingScreen(record, !seller.isCustomer()),
    derive,
  };
}
