import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { isUnsent, leaveSale, lossIn, mayLeave } from '../common/record/leave';
import { ModelDataService } from '../common/session/model-data.service';
import { Owed, quoteOf } from '../common/session/page-models';

/** Home forgets the sale that is open. What was typed in it is not dropped unasked. */
export const leaveGuard = leaveSale;

/** The logout forgets besides what home keeps: the reports that the insurer still has to get. */
export const logoutGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const owed = inject(ModelDataService).getPageModel('owed');
  if (!owed) return leaveGuard();
  const isSure = await mayLeave({
    title: 'Log out now?',
    text: `${missing(owed)} ${lossIn(isUnsent)}`.trim(),
    yes: 'Log out',
  });
  return isSure || (!router.navigated && router.parseUrl('/')); // a typed address has no page to stay on
};

function missing(owed: readonly Owed[]): string {
  const quotes = [...new Set(owed.map(quoteOf))].join(', ');
  // Only with the quote itself it is known whether its payment has arrived.
  const which = owed.some(({ ifPaid }) => ifPaid) ? 'that quote' : 'a quote of the same product';
  return (
    `A part of quote ${quotes} has not reached the insurer yet. ` +
    `It goes out when you open ${which}. If you log out now, it is lost.`
  );
}
