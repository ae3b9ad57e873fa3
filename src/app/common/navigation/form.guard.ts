import { inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import { GuardResult, MaybeAsync, Router } from '@angular/router';
import { finalize, switchMap } from 'rxjs';
import { assignKnownFields } from '../assign-to';
import { QuoteFlags } from '../common.model';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { getFormAddresses, getSummaryAddress } from '../product/screen-addresses';
import { CurrentSale } from '../record/current-sale';
import { MessageService } from '../record/message.service';

/** Holds the text that the open page shows while a route guard delays the next page: "Getting the proposal". */
@Injectable({ providedIn: 'root' })
export class GuardProgressService {
  readonly busyText = signal('');
}

/**
 * Returns whether the form can open. If the user comes from the summary, the record is first updated from the saved
 * quote, because another user may have changed the quote. If the quote is paid, the summary opens again. If the user
 * comes from another page, the form opens at once, and the saved quote is checked in the background.
 */
export function checkQuoteBeforeOpeningForm(
  product: Product<object>,
  formAddress: string,
): MaybeAsync<GuardResult> {
  const router = inject(Router);
  const { busyText } = inject(GuardProgressService);
  const messageService = inject(MessageService);
  const summaryPath = getSummaryAddress(product);
  if (!getFormAddresses(product).includes(formAddress)) return true;
  if (router.url.split('?')[0] !== summaryPath) {
    openSummaryIfPaid(product);
    return true;
  }

  busyText.set('Getting the proposal');
  const currentSale = new CurrentSale(product);
  const shownRecord = currentSale.value();
  return currentSale.updateFromSavedQuote().pipe(
    switchMap(async (outcome): Promise<GuardResult> => {
      if (outcome.ok) {
        await currentSale.storeOtherUserChangeMessage(shownRecord);
        return isPaid(outcome.value) ? router.parseUrl(summaryPath) : true;
      }
      messageService.clear();
      messageService.show(...outcome.messages);
      return false;
    }),
    finalize(() => busyText.set('')),
  );
}

/**
 * Loads the saved quote in the background, and opens the summary if the quote is paid. The loaded quote is also the
 * base for merging other users' changes later.
 */
function openSummaryIfPaid(product: Product<object>): void {
  const injector = inject(Injector);
  const router = inject(Router);
  const createCurrentSale = () => runInInjectionContext(injector, () => new CurrentSale(product));
  const initialSale = createCurrentSale();
  const quoteId = product.quoteId(initialSale.value());
  initialSale.refreshMergeBaseAndCheckPaid().subscribe((outcome) => {
    if (
      !outcome.ok ||
      !outcome.value ||
      !getFormAddresses(product).includes(getPathAfterNavigation(router))
    )
      return;
    const latestSale = createCurrentSale(); // the user may have sent the form since
    if (product.quoteId(latestSale.value()) !== quoteId) return;
    latestSale.editRecord(
      (copy) => void assignKnownFields(copy as Partial<QuoteFlags>, { isPaymentDone: 'Yes' }),
    );
    latestSale.storeRecord();
    void router.navigateByUrl(getSummaryAddress(product));
  });
}

/** Returns the path of the page that is about to open, or of the open page if the user isn't changing pages. */
function getPathAfterNavigation({ currentNavigation, url }: Router): string {
  return (currentNavigation()?.extractedUrl.toString() ?? url).split('?')[0];
}
