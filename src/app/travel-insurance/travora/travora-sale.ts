/*
 * Connects the Travora sale to the shared sale code: it loads a saved quote, merges it into the
 * record and passes on the product's rules for missing screens and dependent fields.
 */
import { inject } from '@angular/core';
import { SaleRules } from '../../common/record/sale-rules';
import { takeSaved } from '../../common/record/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { keepChosen } from './plans';
import { SavedTravora } from './travora-replies';
import { TravoraModel } from './travora.model';
import { TRAVORA } from './travora.product';
import { derive, isTripOver, missingScreen } from './travora.rules';
import { TravoraService } from './travora.service';

export function travoraSale(): SaleRules<TravoraModel, SavedTravora> {
  // inject works only in an injection context, so travoraSale must be called in one.
  const travora = inject(TravoraService);
  const seller = inject(SellerService);
  return {
    saved: {
      retrieve: (quoteId) => travora.retrievequotedetails(quoteId),
      take: (record, quote) => {
        // Held before takeSaved changes the record, because keepChosen needs the earlier product
        // too.
        const { product } = record;
        takeSaved(TRAVORA, record, quote, seller);
        keepChosen(record.product, product);
      },
    },
    // Nobody fills in the rest for a trip that is over.
    missingScreen: (record) => (isTripOver(record) ? '' : missingScreen(record)),
    derive,
  };
}
