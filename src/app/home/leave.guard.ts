import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import {
  canLeaveSale,
  confirmLeaving,
  hasUnsentEntries,
  LEAVE_QUESTION,
  leaveWarning,
} from '../common/navigation/leave';
import { ModelDataService } from '../common/session/model-data.service';
import { PendingRequest, quoteIdOf } from '../common/session/page-models';

/** Home forgets the sale that is open. What was typed in it is not dropped unasked. */
export const leaveGuard = canLeaveSale;

/** The logout forgets besides what home keeps: the reports that the insurer still has to get, and quotes in no list. */
export const logoutGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const pageModels = inject(ModelDataService);
  const pendingRequests = pageModels.getPageModel('pendingRequests');
  const suspendedQuoteIds = Object.keys(pageModels.getPageModel('setAside') ?? {});
  const lossWarning = leaveWarning(hasUnsentEntries, true);
  if (!pendingRequests && !suspendedQuoteIds.length)
    return !lossWarning || confirmLeaving({ ...LEAVE_QUESTION, text: lossWarning });
  const quoteWarnings = suspendedQuoteIds.map(
    (quoteId) => `Quote ${quoteId} can't be opened again after that.`,
  );
  const isConfirmed = await confirmLeaving({
    title: 'Log out now?',
    text: [
      ...(pendingRequests ? [pendingRequestsText(pendingRequests)] : []),
      ...quoteWarnings,
      lossWarning,
    ]
      .filter(Boolean)
      .join(' '),
    confirmLabel: 'Log out',
  });
  return isConfirmed || (!router.navigated && router.parseUrl('/')); // a typed address has no page to stay on
};

function pendingRequestsText(pendingRequests: readonly PendingRequest[]): string {
  const quoteIds = [...new Set(pendingRequests.map(quoteIdOf))].join(', ');
  // Only with the quote itself it is known whether its payment has arrived.
  const quoteToOpen = pendingRequests.some(({ ifPaid }) => ifPaid)
    ? 'that quote'
    : 'a quote of the same product';
  return (
    `Part of quote ${quoteIds} has not reached the insurer yet. ` +
    `It will be sent when you open ${quoteToOpen}. If you log out now, it will be lost.`
  );
}
