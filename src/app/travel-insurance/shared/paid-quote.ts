/*
 * Asks through the caller's `ask` whether a quote that was sent as a link is now paid. If so, it
 * marks the record, saves it and opens the product's summary; a failed or unpaid reply changes
 * nothing.
 */
import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Observable } from 'rxjs';
import { Outcome } from '../../common/backend/outcome';
import { QuoteFlags } from '../../common/common.model';
import { OpenRecord } from '../../common/record/open-record';
import { summaryOf } from '../../common/record/place';

/** The customer may have paid by the link in the meantime. */
export function askForPayment<R extends QuoteFlags>(
  record: OpenRecord<R>,
  ask: (record: R) => Observable<Outcome<{ flags: QuoteFlags }>>,
): void {
  if (record.value().sendLinkToCustomer !== 'Yes') return;
  // Injected before the request, because the reply arrives outside the injection context.
  const router = inject(Router);
  ask(record.value())
    .pipe(takeUntilDestroyed(inject(DestroyRef)))
    .subscribe((outcome) => {
      if (!outcome.ok || outcome.value.flags.isPaymentDone !== 'Yes') return;
      record.change((copy) => {
        copy.isPaymentDone = 'Yes';
      });
      record.save();
      void router.navigateByUrl(summaryOf(record.product));
    });
}
