/*
 * Connects the product's rules and its backend service to the form that the shared sale code
 * expects. Retrieving a saved quote and taking it into the record are separate steps.
 */
import { inject } from '@angular/core';
import { SaleRules } from '../../common/record/sale-rules';
import { takeSaved } from '../../common/record/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { SavedDevudud } from './devudud-replies';
import { DevududModel } from './devudud.model';
import { DEVUDUD } from './devudud.product';
import { derive, hasBegun, missingScreen } from './devudud.rules';
import { DevududService } from './devudud.service';

export function devududSale(): SaleRules<DevududModel, SavedDevudud> {
  // `inject` works only in an injection context, so both services are fetched here and not inside
  // the callbacks, which run later.
  const devudud = inject(DevududService);
  const seller = inject(SellerService);
  return {
    saved: {
      retrieve: (quoteId) => devudud.retrievequotedetails(quoteId),
      take: (record, quote) => takeSaved(DEVUDUD, record, quote, seller),
    },
    // Nobody fills in the rest for a trip that can't be insured.
    missingScreen: (record) => (hasBegun(record) ? '' : missingScreen(record)),
    derive,
  };
}
