import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { ProductService } from '../backend/product.service';
import { QuoteFlags } from '../common.model';
import { SellerService } from '../session/seller.service';
import { OpenRecord } from './open-record';
import { isPaid } from './paid';
import { summaryOf } from './place';

/**
 * Once the customer has a link, the saved quote may know more than this record, which the next step would
 * write over it. So the record takes the saved quote first; when it is paid, the summary opens.
 */
export function catchUp<R extends QuoteFlags, Q>(
  record: OpenRecord<R>,
  backEnd: Pick<ProductService<R, unknown, unknown, Q>, 'retrievequotedetails'>,
  take: (record: R, quote: Q, seller: SellerService) => void,
): void {
  const router = inject(Router);
  const seller = inject(SellerService);
  const { product, value } = record;
  if (value().sendLinkToCustomer !== 'Yes' || isPaid(value())) return;
  record.take({
    waiting: 'Getting the proposal',
    send: (known) => backEnd.retrievequotedetails(product.quoteId(known)),
    accept: (known, quote) => take(known, quote, seller),
    next: (known) => {
      if (isPaid(known)) void router.navigateByUrl(summaryOf(product));
    },
  });
}
