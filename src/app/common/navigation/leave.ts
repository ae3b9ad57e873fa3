import { inject, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { ConfirmDialogData } from '../look/confirm-dialog.component';
import { markQuotesAsSaved } from '../saved-quote/quote-notes';
import { ModelDataService } from '../session/model-data.service';
import { QuoteNotes } from '../session/page-models';

export const LEAVE_QUESTION = { title: 'Leave this sale?', confirmLabel: 'Leave' };

/**
 * Asks the user to confirm that entries will be lost, for a route guard. The dialog loads only now, because few
 * customers need it. Returns false if the user has clicked another link meanwhile.
 */
export async function confirmLeaving(question: ConfirmDialogData): Promise<boolean> {
  const injector = inject(Injector);
  const { currentNavigation } = inject(Router);
  const navigationId = currentNavigation()?.id;
  const { askToConfirm } = await import('../look/ask-to-confirm');
  return currentNavigation()?.id === navigationId && askToConfirm(injector, question);
}

/**
 * Says which entries of the open sale will be lost, and how to find the quote again. '' if nothing is lost, and right
 * after a reload, because then there is no page to stay on. Set `isLogout` to include quotes that can only be opened
 * from the home page.
 */
export function getLeaveWarning(
  hasUnsent: (notes: QuoteNotes) => boolean,
  isLogout = false,
): string {
  const pageModels = inject(ModelDataService);
  const hasEnded = !!pageModels.getPageModel('reportedEnd');
  if (!inject(Router).navigated || hasEnded) return '';
  return Object.entries(pageModels.getPageModel('notes') ?? {})
    .filter(([, notes]) => isLogout || notes?.foundBy !== 'home')
    .map(([quoteId, notes = {}]) => getQuoteWarning(quoteId, notes, hasUnsent(notes)))
    .filter(Boolean)
    .join(' ');
}

function getQuoteWarning(quoteId: string, { foundBy }: QuoteNotes, hasUnsent: boolean): string {
  if (!hasUnsent && !foundBy) return '';
  if (!quoteId) return 'It has no quote number yet, so everything that you entered will be lost.';
  if (foundBy === 'nothing' || foundBy === 'home')
    return "You can't open this quote again, so all entries will be lost.";
  const unsentWarning = hasUnsent ? ' Anything that you entered after that will be lost.' : '';
  const numberHint = foundBy
    ? ' You need the quote number to open it again, so write it down.'
    : '';
  return `Quote ${quoteId} is kept as it was last saved.${unsentWarning}${numberHint}`;
}

/** Asks the user before unsaved entries are lost. For routes that clear the open sale and the drafts of its forms. */
export function canLeaveSale(): boolean | Promise<boolean> {
  const warning = getLeaveWarning(hasUnsentEntries);
  return !warning || confirmLeaving({ ...LEAVE_QUESTION, text: warning });
}

/** Whether a form has a draft, or a part of the record isn't saved yet. */
export function hasUnsentEntries({ isUnsaved, drafts = {} }: QuoteNotes): boolean {
  return !!isUnsaved || Object.keys(drafts).length > 0;
}

/** Asks the user before the search replaces the open quote. Drafts aren't lost, because they are stored by quote. */
export async function canLeaveForSearch(): Promise<boolean> {
  const warning = getLeaveWarning(({ isUnsaved }) => !!isUnsaved);
  if (!warning) return true;
  const pageModels = inject(ModelDataService);
  const isConfirmed = await confirmLeaving({ ...LEAVE_QUESTION, text: warning });
  if (isConfirmed) markQuotesAsSaved(pageModels); // otherwise the home page would ask again
  return isConfirmed;
}
