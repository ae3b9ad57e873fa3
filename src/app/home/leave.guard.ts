import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import {
  confirmLeaving,
  confirmLeavingSale,
  getLeaveWarning,
  hasUnsentEntries,
  LEAVE_QUESTION,
} from '../common/navigation/leave';
import { ModelDataService } from '../common/session/model-data.service';
import { getQuoteIdOfRequest, PendingRequest } from '../common/session/page-models';

/** Asks the user first if opening the home screen would lose unsaved entries. */
export const leaveGuard = confirmLeavingSale;

/**
 * Asks the user before a logout that would lose unsaved entries, requests that haven't reached the back end yet, or
 * suspended quotes.
 */
export const logoutGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const pageModels = inject(ModelDataService);
  const pendingRequests = pageModels.getPageModel('pendingRequests');
  const suspendedQuoteIds = Object.keys(pageModels.getPageModel('suspendedQuotes') ?? {});
  const unsavedEntriesWarning = getLeaveWarning(hasUnsentEntries, true);
  if (!pendingRequests && !suspendedQuoteIds.length)
    return (
      !unsavedEntriesWarning || confirmLeaving({ ...LEAVE_QUESTION, text: unsavedEntriesWarning })
    );
  const suspendedQuoteWarnings = suspendedQuoteIds.map(
    (quoteId) => `Quote ${quoteId} can't be opened again after that.`,
  );
  const isConfirmed = await confirmLeaving({
    title: 'Log out now?',
    text: [
      ...(pendingRequests ? [getPendingRequestsWarning(pendingRequests)] : []),
      ...suspendedQuoteWarnings,
      unsavedEntriesWarning,
    ]
      .filter(Boolean)
      .join(' '),
    confirmLabel: 'Log out',
  });
  return isConfirmed || (!router.navigated && router.parseUrl('/')); // after a typed address, there is no page to stay on
};

function getPendingRequestsWarning(pendingRequests: readonly PendingRequest[]): string {
  const quoteIds = [...new Set(pendingRequests.map(getQuoteIdOfRequest))].join(', ');
  // A request that waits for a payment is sent only when its own quote is open, because only then does the app check
  // the payment.
  const quoteToOpenText = pendingRequests.some(({ ifPaid }) => ifPaid)
    ? 'that quote'
    : 'a quote of the same product';
  return (
    `Part of quote ${quoteIds} has not reached the insurer yet. ` +
    `It will be sent when you open ${quoteToOpenText}. If you log out now, it will be lost.`
  );
}
