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
  const owed = pageModels.getPageModel('owed');
  const setAside = Object.keys(pageModels.getPageModel('setAside') ?? {});
  const loss = leaveWarning(hasUnsentEntries, true);
  if (!owed && !setAside.length) return !loss || confirmLeaving({ ...LEAVE_QUESTION, text: loss });
  const quoteWarnings = setAside.map(
    (quoteId) => `Quote ${quoteId} can't be opened again after that.`,
  );
  const isSure = await confirmLeaving({
    title: 'Log out now?',
    text: [...(owed ? [pendingInWords(owed)] : []), ...quoteWarnings, loss]
      .filter(Boolean)
      .join(' '),
    yes: 'Log out',
  });
  return isSure || (!router.navigated && router.parseUrl('/')); // a typed address has no page to stay on
};

function pendingInWords(owed: readonly PendingRequest[]): string {
  const quotes = [...new Set(owed.map(quoteIdOf))].join(', ');
  // Only with the quote itself it is known whether its payment has arrived.
  const which = owed.some(({ ifPaid }) => ifPaid) ? 'that quote' : 'a quote of the same product';
  return (
    `Part of quote ${quotes} has not reached the insurer yet. ` +
    `It will be sent when you open ${which}. If you log out now, it will be lost.`
  );
}
