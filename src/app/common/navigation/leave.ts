import { inject, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { ConfirmDialogData } from '../look/confirm-dialog.component';
import { markAllQuotesAsUnchanged } from '../saved-quote/local-quote-state';
import { ModelDataService } from '../session/model-data.service';
import { LocalQuoteState } from '../session/page-models';

export const LEAVE_QUESTION = { title: 'Leave this sale?', confirmLabel: 'Leave' };

/**
 * Asks the user in a dialog whether to leave the page and lose entries, and returns the answer. Returns false if the
 * user has clicked another link before the dialog opened. Call this in a route guard.
 */
export async function confirmLeaving(question: ConfirmDialogData): Promise<boolean> {
  const injector = inject(Injector);
  const { currentNavigation } = inject(Router);
  const navigationId = currentNavigation()?.id;
  const { askToConfirm } = await import('../look/ask-to-confirm');
  return currentNavigation()?.id === navigationId && askToConfirm(injector, question);
}

/**
 * Returns a warning that says which entries will be lost, and how to find the quote again. Returns '' if nothing will
 * be lost, or if the user has just reloaded the page. Some quotes can be opened again from the home page, but only
 * until the logout. Set `isLogout` to warn of these, too.
 */
export function getLeaveWarning(
  hasUnsentChanges: (localState: LocalQuoteState) => boolean,
  isLogout = false,
): string {
  const pageModels = inject(ModelDataService);
  const hasSaleEnded = !!pageModels.getPageModel('reportedEnd');
  if (!inject(Router).navigated || hasSaleEnded) return '';
  return Object.entries(pageModels.getPageModel('localQuoteStates') ?? {})
    .filter(([, localState]) => isLogout || localState?.foundBy !== 'home')
    .map(([quoteId, localState = {}]) =>
      getQuoteLossWarning(quoteId, localState, hasUnsentChanges(localState)),
    )
    .filter(Boolean)
    .join(' ');
}

function getQuoteLossWarning(
  quoteId: string,
  { foundBy }: LocalQuoteState,
  hasUnsentChanges: boolean,
): string {
  if (!hasUnsentChanges && !foundBy) return '';
  if (!quoteId) return 'It has no quote number yet, so everything that you entered will be lost.';
  if (foundBy === 'nothing' || foundBy === 'home')
    return "You can't open this quote again, so all entries will be lost.";
  const unsentWarning = hasUnsentChanges
    ? ' Anything that you entered after that will be lost.'
    : '';
  const quoteNumberHint = foundBy
    ? ' You need the quote number to open it again, so write it down.'
    : '';
  return `Quote ${quoteId} is kept as it was last saved.${unsentWarning}${quoteNumberHint}`;
}

/** Route guard for pages that clear the open sale and its drafts. Asks the user first if entries would be lost. */
export function confirmLeavingSale(): boolean | Promise<boolean> {
  const warning = getLeaveWarning(hasUnsentEntries);
  return !warning || confirmLeaving({ ...LEAVE_QUESTION, text: warning });
}

export function hasUnsentEntries({ isUnsaved, drafts = {} }: LocalQuoteState): boolean {
  return !!isUnsaved || Object.keys(drafts).length > 0;
}

/**
 * Route guard for searches, which replace the open quote. Asks the user first if the back end hasn't saved all changes
 * to the quote. Drafts of forms aren't lost, because they are stored for each quote.
 */
export async function confirmLeavingForSearch(): Promise<boolean> {
  const warning = getLeaveWarning(({ isUnsaved }) => !!isUnsaved);
  if (!warning) return true;
  const pageModels = inject(ModelDataService);
  const isConfirmed = await confirmLeaving({ ...LEAVE_QUESTION, text: warning });
  if (isConfirmed) markAllQuotesAsUnchanged(pageModels); // otherwise, the home page would ask again
  return isConfirmed;
}
