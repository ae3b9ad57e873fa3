import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { assignKnownFields } from '../assign-to';
import { getRecordAgent, Product } from '../product/product';
import { SellerService } from '../session/seller.service';
import { CurrentSale } from './current-sale';

/** Opens the record for the first form, with the current seller as its agent. `?status=new` starts an empty record. */
export function openSaleForFirstForm<R extends object>(product: Product<R>): CurrentSale<R> {
  const sellerService = inject(SellerService);
  const isNew = inject(ActivatedRoute).snapshot.queryParamMap.get('status') === 'new';
  const currentSale = new CurrentSale(product, isNew);
  const { agentKey } = product;
  if (agentKey) {
    currentSale.editRecord((copy) =>
      assignKnownFields(copy, {
        [agentKey]: sellerService.getSellingAgent(getRecordAgent(product, copy)),
      } as object),
    );
  }
  return currentSale;
}
