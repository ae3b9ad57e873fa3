import { effect, inject } from '@angular/core';
import { Router } from '@angular/router';
import { QuoteFlags } from '../../common/common.model';
import { OpenRecord } from '../../common/record/open-record';
import { summaryOf } from '../../common/record/place';

/** A paid quote is never priced again: the summary opens in place of the screen. */
export function leavePaidQuote<R extends QuoteFlags>(record: OpenRecord<R>): void {
  const router = inject(Router);
  effect(() => {
    if (record.value().isPaymentDone === 'Yes')
      void router.navigateByUrl(summaryOf(record.product));
  });
}
