import { inject } from '@angular/core';
import { SaleRules } from '../../common/record/sale-rules';
import { takeSaved } from '../../common/record/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { SavedTravora } from './travora-replies';
import { TravoraModel } from './travora.model';
import { TRAVORA } from './travora.product';
import { derive, isTripOver, missingScreen } from './travora.rules';
import { TravoraService } from './travora.service';

export function travoraSale(): SaleRules<TravoraModel, SavedTravora> {
  const travora = inject(TravoraService);
  const seller = inject(SellerService);
  return {
    saved: {
      retrieve: (quoteId) => travora.retrievequotedetails(quoteId),
      take: (record, quote) => takeSaved(TRAVORA, record, quote, seller),
    },
    // Nobody fills in the rest for a trip that is over.
    missingScreen: (record) => (isTripOver(record) ? '' : missingScreen(record)),
    derive,
  };
}
