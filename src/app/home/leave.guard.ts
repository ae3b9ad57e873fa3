import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { isUnsent, LEAVE, leaveSale, lossIn, mayLeave } from '../common/record/leave';
import { ModelDataService } from '../common/session/model-data.service';
import { Owed, quoteOf } from '../common/session/page-models';

/** Home forgets the sale that is open. What was typed in it is not dropped unasked. */
export const leaveGuard = leaveSale;

/** The logout forgets besides what home keeps: the reports that the insurer still has to get, and quotes in no list. */
export const logoutGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const pages = inject(ModelDataService);
  const owed = pages.getPageModel('owed');
  const aside = Object.keys(pages.getPageModel('setAside') ?? {});
  const loss = lossIn(isUnsent, true);
  if (!owed && !aside.length) return !loss || mayLeave({ ...LEAVE, text: loss });
  const left = aside.map((quoteId) => `Quote ${quoteId} can't be opened again after that.`);
  const isSure = await mayLeave({
    title: 'Log out now?',
    text: [...(owed ? [missing(owed)] : []), ...left, loss].filter(Boolean).join(' '),
    yes: 'Log out',
  });
  return isSure || (!router.navigated && router.parseUrl('/')); // a typed address has no page to stay on
};

function missing(owed: readonly Owed[]): string {
  const quotes = [...new Set(owed.map(quoteOf))].join(', ');
  // Only with the quote itself it is known whether its payment has arrived.
  const which = owed.some(({ ifPaid }) => ifPaid) ? 'that quote' : 'a quote of the same product';
  return (
    `Part of quote ${quotes} has not reached the insurer yet. ` +
    `It will be sent when you open ${which}. If you log out now, it will be lost.`
  );
}
