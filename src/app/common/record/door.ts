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
import { isReloaded } from './reloaded';
import { SALE_RULES, SaleRules } from './sale-rules';

/** What the user waits for at the door of a form. The page that is still open shows it. */
@Injectable({ providedIn: 'root' })
export class DoorService {
  readonly busy = signal('');
}

/**
 * Once the customer has a link, the saved quote may know more than this record, which the next form would write
 * over it. So whoever comes to a form from elsewhere takes the saved quote along; when it is paid, or doesn't
 * come, the summary opens. From form to form, and after a reload, the record here is the newer one.
 */
export function letIn(product: Product<object>, address: string): MaybeAsync<GuardResult> {
  const router = inject(Router);
  const { busy } = inject(DoorService);
  const messages = inject(MessageService);
  const forms = formsOf(product);
  const isForm = (url: string) => forms.includes(url.split('?')[0]);
  const from = router.currentNavigation()?.previousNavigation ? router.url : '';
  if (!isForm(address) || isForm(from) || isReloaded(router)) return true;

  const record = new OpenRecord(product);
  if (!isOut(record.value()) || record.notes.isAhead) return true;
  const summary = summaryOf(product);
  const isOnSummary = from.split('?')[0] === summary;
  busy.set('Getting the proposal');
  return record.catchUp().pipe(
    map((caughtUp): GuardResult => {
      if (caughtUp.ok) return isPaid(caughtUp.value) ? router.parseUrl(summary) : true;
      if (!isOnSummary) return router.parseUrl(summary);
      messages.clear();
      messages.show(...caughtUp.messages);
      return false;
    }),
    finalize(() => busy.set('')),
  );
}

/** The customer has the link, and can change the saved quote. */
function isOut(record: Partial<QuoteFlags>): boolean {
  return record.sendLinkToCustomer === 'Yes' && !isPaid(record);
}

/** For a screen that has to know whether the customer has paid meanwhile. It takes nothing else. */
export function leaveIfPaid<R extends QuoteFlags>(record: OpenRecord<R>): void {
  const { retrieve, take } = inject<SaleRules<R>>(SALE_RULES).saved!;
  const router = inject(Router);
  const { product, value } = record;
  if (!isOut(value())) return;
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
