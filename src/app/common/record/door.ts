import { inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import { GuardResult, MaybeAsync, Router } from '@angular/router';
import { finalize, switchMap } from 'rxjs';
import { assignTo } from '../assign-to';
import { QuoteFlags } from '../common.model';
import { MessageService } from './message.service';
import { OpenRecord } from './open-record';
import { isPaid } from './paid';
import { formsOf, summaryOf } from './place';
import { Product } from './product';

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
  if (!formsOf(product).includes(address)) return true;
  if (router.url.split('?')[0] !== summary) {
    begin(product);
    return true;
  }

  busy.set('Getting the proposal');
  const record = new OpenRecord(product);
  const shown = record.value();
  return record.catchUp().pipe(
    switchMap(async (caughtUp): Promise<GuardResult> => {
      if (caughtUp.ok) {
        await record.passNews(shown);
        return isPaid(caughtUp.value) ? router.parseUrl(summary) : true;
      }
      messages.clear();
      messages.show(...caughtUp.messages);
      return false;
    }),
    finalize(() => busy.set('')),
  );
}

/** Somebody else may change the quote from now on, or have paid meanwhile. Nobody waits for that answer. */
function begin(product: Product<object>): void {
  const injector = inject(Injector);
  const router = inject(Router);
  const open = () => runInInjectionContext(injector, () => new OpenRecord(product));
  const known = open();
  const quoteId = product.quoteId(known.value());
  known.begin().subscribe((isPaid) => {
    if (!isPaid.ok || !isPaid.value || !formsOf(product).includes(pathIn(router))) return;
    const record = open(); // the form may have been sent since
    if (product.quoteId(record.value()) !== quoteId) return;
    record.change((copy) => void assignTo(copy as Partial<QuoteFlags>, { isPaymentDone: 'Yes' }));
    record.save();
    void router.navigateByUrl(summaryOf(product));
  });
}

/** Where the user is, or is about to be. */
function pathIn({ currentNavigation, url }: Router): string {
  return (currentNavigation()?.extractedUrl.toString() ?? url).split('?')[0];
}
