import { inject, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { ConfirmDialogData } from '../look/confirm-dialog.component';
import { forgetUnsaved } from '../saved-quote/quote-notes';
import { ModelDataService } from '../session/model-data.service';
import { QuoteNotes } from '../session/page-models';

export const LEAVE_QUESTION = { title: 'Leave this sale?', yes: 'Leave' };

/**
 * For a guard whose page drops something. Its dialog comes only now, as hardly any customer needs it; whoever taps
 * again meanwhile is asked once.
 */
export async function confirmLeaving(question: ConfirmDialogData): Promise<boolean> {
  const injector = inject(Injector);
  const { currentNavigation } = inject(Router);
  const asked = currentNavigation()?.id;
  const { askToConfirm } = await import('../look/ask-to-confirm');
  return currentNavigation()?.id === asked && askToConfirm(injector, question);
}

/**
 * What is lost of the open sale, and how its quote is found again; '' when there is nothing to tell. Right after a
 * load nobody can be asked: there is no page to stay on. `isLogout`: home leads back to nothing any more.
 */
export function leaveWarning(isUnsent: (notes: QuoteNotes) => boolean, isLogout = false): string {
  const pageModels = inject(ModelDataService);
  const hasEnded = !!pageModels.getPageModel('thankyouModel');
  if (!inject(Router).navigated || hasEnded) return '';
  return Object.entries(pageModels.getPageModel('notes') ?? {})
    .filter(([, notes]) => isLogout || notes?.foundBy !== 'home')
    .map(([quoteId, notes = {}]) => warningFor(quoteId, notes, isUnsent(notes)))
    .filter(Boolean)
    .join(' ');
}

function warningFor(quoteId: string, { foundBy }: QuoteNotes, isUnsent: boolean): string {
  if (!isUnsent && !foundBy) return '';
  if (!quoteId) return 'It has no quote number yet, so everything that you entered will be lost.';
  if (foundBy === 'nothing' || foundBy === 'home')
    return "You can't open this quote again, so all entries will be lost.";
  const since = isUnsent ? ' Anything that you entered after that will be lost.' : '';
  const number = foundBy ? ' You need the quote number to open it again, so write it down.' : '';
  return `Quote ${quoteId} is kept as it was last saved.${since}${number}`;
}

/** For whatever forgets the open sale, and the drafts of its forms. */
export function canLeaveSale(): boolean | Promise<boolean> {
  const text = leaveWarning(hasUnsentEntries);
  return !text || confirmLeaving({ ...LEAVE_QUESTION, text });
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
  const text = leaveWarning(({ isUnsaved }) => !!isUnsaved);
  if (!text) return true;
  const pageModels = inject(ModelDataService);
  const isLeft = await confirmLeaving({ ...LEAVE_QUESTION, text });
  if (isLeft) forgetUnsaved(pageModels); // else home would ask again
  return isLeft;
}
