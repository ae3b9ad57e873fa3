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
  readonly busyText = signal('');
}

/**
 * While a summary stands open, somebody else may change the quote, and the next form would write over that. So
 * whoever goes to one takes the saved quote along. When it is paid, the summary opens. From elsewhere, the
 * record here is the newer one.
 */
export function canOpenForm(product: Product<object>, address: string): MaybeAsync<GuardResult> {
  const router = inject(Router);
  const { busyText } = inject(GuardProgressService);
  const messageService = inject(MessageService);
  const summaryPath = summaryAddress(product);
  if (!formAddresses(product).includes(address)) return true;
  if (router.url.split('?')[0] !== summaryPath) {
    openSummaryIfPaid(product);
    return true;
  }

  busyText.set('Getting the proposal');
  const record = new OpenRecord(product);
  const shownRecord = record.value();
  return record.updateFromSavedQuote().pipe(
    switchMap(async (outcome): Promise<GuardResult> => {
      if (outcome.ok) {
        await record.noteChangeMessage(shownRecord);
        return isPaid(outcome.value) ? router.parseUrl(summaryPath) : true;
      }
      messageService.clear();
      messageService.show(...outcome.messages);
      return false;
    }),
    finalize(() => busyText.set('')),
  );
}

/** Somebody else may change the quote from now on, or have paid meanwhile. Nobody waits for that answer. */
function openSummaryIfPaid(product: Product<object>): void {
  const injector = inject(Injector);
  const router = inject(Router);
  const createOpenRecord = () => runInInjectionContext(injector, () => new OpenRecord(product));
  const initialRecord = createOpenRecord();
  const quoteId = product.quoteId(initialRecord.value());
  initialRecord.refreshMergeBase().subscribe((outcome) => {
    if (!outcome.ok || !outcome.value || !formAddresses(product).includes(currentPath(router)))
      return;
    const currentRecord = createOpenRecord(); // the form may have been sent since
    if (product.quoteId(currentRecord.value()) !== quoteId) return;
    currentRecord.change(
      (copy) => void assignTo(copy as Partial<QuoteFlags>, { isPaymentDone: 'Yes' }),
    );
    currentRecord.store();
    void router.navigateByUrl(summaryAddress(product));
  });
}

/** Where the user is, or is about to be. */
function currentPath({ currentNavigation, url }: Router): string {
  return (currentNavigation()?.extractedUrl.toString() ?? url).split('?')[0];
}
