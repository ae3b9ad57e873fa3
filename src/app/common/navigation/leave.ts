import { inject, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { ConfirmDialogData } from '../look/confirm-dialog.component';
import { markQuotesAsSaved } from '../saved-quote/quote-notes';
import { ModelDataService } from '../session/model-data.service';
import { QuoteNotes } from '../session/page-models';

export const LEAVE_QUESTION = { title: 'Leave this sale?', confirmLabel: 'Leave' };

/**
 * For a guard whose page drops something. Its dialog comes only now, as hardly any customer needs it; whoever taps
 * again meanwhile is asked once.
 */
export async function confirmLeaving(question: ConfirmDialogData): Promise<boolean> {
  const injector = inject(Injector);
  const { currentNavigation } = inject(Router);
  const navigationId = currentNavigation()?.id;
  const { askToConfirm } = await import('../look/ask-to-confirm');
  return currentNavigation()?.id === navigationId && askToConfirm(injector, question);
}

/**
 * What is lost of the open sale, and how its quote is found again; '' when there is nothing to tell. Right after a
 * load nobody can be asked: there is no page to stay on. `isLogout`: home leads back to nothing any more.
 */
export function leaveWarning(hasUnsent: (notes: QuoteNotes) => boolean, isLogout = false): string {
  const pageModels = inject(ModelDataService);
  const hasEnded = !!pageModels.getPageModel('reportedEnd');
  if (!inject(Router).navigated || hasEnded) return '';
  return Object.entries(pageModels.getPageModel('notes') ?? {})
    .filter(([, notes]) => isLogout || notes?.foundBy !== 'home')
    .map(([quoteId, notes = {}]) => quoteWarning(quoteId, notes, hasUnsent(notes)))
    .filter(Boolean)
    .join(' ');
}

function quoteWarning(quoteId: string, { foundBy }: QuoteNotes, hasUnsent: boolean): string {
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

/** For whatever forgets the open sale, and the drafts of its forms. */
export function canLeaveSale(): boolean | Promise<boolean> {
  const warning = leaveWarning(hasUnsentEntries);
  return !warning || confirmLeaving({ ...LEAVE_QUESTION, text: warning });
}

/** A form keeps its draft until it is accepted, and a part of the record may still have to be sent. */
export function hasUnsentEntries({ isUnsaved, drafts = {} }: QuoteNotes): boolean {
  return !!isUnsaved || Object.keys(drafts).length > 0;
}

/**
 * The search puts another quote in the place of the one that is open, and no way leads back. Drafts are kept by
 * quote, and found again there.
 */
export async function canLeaveForSearch(): Promise<boolean> {
  const warning = leaveWarning(({ isUnsaved }) => !!isUnsaved);
  if (!warning) return true;
  const pageModels = inject(ModelDataService);
  const isConfirmed = await confirmLeaving({ ...LEAVE_QUESTION, text: warning });
  if (isConfirmed) markQuotesAsSaved(pageModels); // else home would ask again
  return isConfirmed;
}
