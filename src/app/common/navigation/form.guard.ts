import { inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import { GuardResult, MaybeAsync, Router } from '@angular/router';
import { finalize, switchMap } from 'rxjs';
import { assignTo } from '../assign-to';
import { QuoteFlags } from '../common.model';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { formAddresses, summaryAddress } from '../product/screen-addresses';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';

/** What the user waits for at the door of a form. The page that is still open shows it. */
@Injectable({ providedIn: 'root' })
export class GuardProgressService {
  readonly busy = signal('');
}

/**
 * While a summary stands open, somebody else may change the quote, and the next form would write over that. So
 * whoever goes to one takes the saved quote along. When it is paid, the summary opens. From elsewhere, the
 * record here is the newer one.
 */
export function canOpenForm(product: Product<object>, address: string): MaybeAsync<GuardResult> {
  const router = inject(Router);
  const { busy } = inject(GuardProgressService);
  const messages = inject(MessageService);
  const summary = summaryAddress(product);
  if (!formAddresses(product).includes(address)) return true;
  if (router.url.split('?')[0] !== summary) {
    checkSavedQuote(product);
    return true;
  }

  busy.set('Getting the proposal');
  const record = new OpenRecord(product);
  const shown = record.value();
  return record.updateFromSaved().pipe(
    switchMap(async (caughtUp): Promise<GuardResult> => {
      if (caughtUp.ok) {
        await record.keepNews(shown);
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
function checkSavedQuote(product: Product<object>): void {
  const injector = inject(Injector);
  const router = inject(Router);
  const open = () => runInInjectionContext(injector, () => new OpenRecord(product));
  const known = open();
  const quoteId = product.quoteId(known.value());
  known.readBase().subscribe((isPaid) => {
    if (!isPaid.ok || !isPaid.value || !formAddresses(product).includes(currentPath(router)))
      return;
    const record = open(); // the form may have been sent since
    if (product.quoteId(record.value()) !== quoteId) return;
    record.change((copy) => void assignTo(copy as Partial<QuoteFlags>, { isPaymentDone: 'Yes' }));
    record.store();
    void router.navigateByUrl(summaryAddress(product));
  });
}

/** Where the user is, or is about to be. */
function currentPath({ currentNavigation, url }: Router): string {
  return (currentNavigation()?.extractedUrl.toString() ?? url).split('?')[0];
}
