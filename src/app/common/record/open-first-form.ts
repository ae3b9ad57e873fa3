import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { assignKnownFields } from '../assign-to';
import { getRecordAgent, Product } from '../product/product';
import { SellerService } from '../session/seller.service';
import { OpenRecord } from './open-record';

/** Opens the record for the first form, with the current seller as its agent. `?status=new` starts an empty record. */
export function openRecordForFirstForm<R extends object>(product: Product<R>): OpenRecord<R> {
  const sellerService = inject(SellerService);
  const isNew = inject(ActivatedRoute).snapshot.queryParamMap.get('status') === 'new';
  const record = new OpenRecord(product, isNew);
  const { agentKey } = product;
  if (agentKey) {
    record.editRecord((copy) =>
      assignKnownFields(copy, {
        [agentKey]: sellerService.getSellingAgent(getRecordAgent(product, copy)),
      } as object),
    );
  }
  return record;
}
