import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { GuardResult, MaybeAsync, Router } from '@angular/router';
import { finalize, map } from 'rxjs';
import { QuoteFlags } from '../common.model';
import { MessageService } from './message.service';
import { OpenRecord } from './open-record';
import { isPaid } from './paid';
import { formsOf, summaryOf } from './place';
import { Product } from './product';
import { SALE_RULES, SaleRules } from './sale-rules';

/** What the user waits for at the door of a form. The page that is still open shows it. */
@Injectable({ providedIn: 'root' })
export class DoorService {
  readonly busy = signal('');
}

/**
 * While a summary stands open, somebody else may change the quote, and the next form would write over that. So
 * whoever goes to one takes the saved quote along. When it is paid, the summary opens. From elsewhere, the
 * record here is the newer one.
 */
export function letIn(product: Product<object>, address: string): MaybeAsync<GuardResult> {
  const router = inject(Router);
  const { busy } = inject(DoorService);
  const messages = inject(MessageService);
  const summary = summaryOf(product);
  const isFromSummary = router.url.split('?')[0] === summary;
  if (!isFromSummary || !formsOf(product).includes(address)) return true;

  busy.set('Getting the proposal');
  return new OpenRecord(product).catchUp().pipe(
    map((caughtUp): GuardResult => {
      if (caughtUp.ok) return isPaid(caughtUp.value) ? router.parseUrl(summary) : true;
      messages.clear();
      messages.show(...caughtUp.messages);
      return false;
    }),
    finalize(() => busy.set('')),
  );
}

/** For a screen that has to know whether a customer with a link has paid meanwhile. It takes nothing else. */
export function leaveIfPaid<R extends QuoteFlags>(record: OpenRecord<R>): void {
  const { retrieve, take } = inject<SaleRules<R>>(SALE_RULES).saved!;
  const router = inject(Router);
  const { product, value } = record;
  if (value().sendLinkToCustomer !== 'Yes' || isPaid(value())) return;
  retrieve(product.quoteId(value()))
    .pipe(takeUntilDestroyed())
    .subscribe((quote) => {
      const saved = structuredClone(value());
      if (quote.ok) take(saved, quote.value);
      if (!isPaid(saved)) return;
      record.change((copy) => {
        copy.isPaymentDone = 'Yes';
      });
      record.save();
      void router.navigateByUrl(summaryOf(product));
    });
}
