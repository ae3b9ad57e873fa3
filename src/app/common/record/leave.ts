import { inject, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { Confirmation } from '../look/confirm.component';
import { ModelDataService } from '../session/model-data.service';
import { QuoteNotes } from '../session/page-models';
import { forgetUnsaved } from './quote-notes';

export const LEAVE = { title: 'Leave this sale?', yes: 'Leave' };

/**
 * For a guard whose page drops something. Its dialog comes only now, as hardly any customer needs it; whoever taps
 * again meanwhile is asked once.
 */
export async function mayLeave(question: Confirmation): Promise<boolean> {
  const injector = inject(Injector);
  const { currentNavigation } = inject(Router);
  const asked = currentNavigation()?.id;
  const { isConfirmed } = await import('../look/confirm');
  return currentNavigation()?.id === asked && isConfirmed(injector, question);
}

/**
 * What is lost of the open sale, and how its quote is found again; '' when there is nothing to tell. Right after a
 * load nobody can be asked: there is no page to stay on. `isLogout`: home leads back to nothing any more.
 */
export function lossIn(isUnsent: (notes: QuoteNotes) => boolean, isLogout = false): string {
  const pages = inject(ModelDataService);
  const hasEnded = !!pages.getPageModel('thankyouModel');
  if (!inject(Router).navigated || hasEnded) return '';
  return Object.entries(pages.getPageModel('notes') ?? {})
    .filter(([, notes]) => isLogout || notes?.foundBy !== 'home')
    .map(([quoteId, notes = {}]) => lossOf(quoteId, notes, isUnsent(notes)))
    .filter(Boolean)
    .join(' ');
}

function lossOf(quoteId: string, { foundBy }: QuoteNotes, isUnsent: boolean): string {
  if (!isUnsent && !foundBy) return '';
  if (!quoteId) return 'It has no quote number yet, so everything that you entered will be lost.';
  if (foundBy === 'nothing' || foundBy === 'home')
    return "You can't open this quote again, so all entries will be lost.";
  const since = isUnsent ? ' Anything that you entered after that will be lost.' : '';
  const number = foundBy ? ' You need the quote number to open it again, so write it down.' : '';
  return `Quote ${quoteId} is kept as it was last saved.${since}${number}`;
}

/** For whatever forgets the open sale, and the drafts of its forms. */
export function leaveSale(): boolean | Promise<boolean> {
  const text = lossIn(isUnsent);
  return !text || mayLeave({ ...LEAVE, text });
}

/** A form keeps its draft until it is accepted, and a part of the record may still have to be sent. */
export function isUnsent({ isUnsaved, drafts = {} }: QuoteNotes): boolean {
  return !!isUnsaved || Object.keys(drafts).length > 0;
}

/**
 * The search puts another quote in the place of the one that is open, and no way leads back. Drafts are kept by
 * quote, and found again there.
 */
export async function leaveForSearch(): Promise<boolean> {
  const text = lossIn(({ isUnsaved }) => !!isUnsaved);
  if (!text) return true;
  const pages = inject(ModelDataService);
  const isLeft = await mayLeave({ ...LEAVE, text });
  if (isLeft) forgetUnsaved(pages); // else home would ask again
  return isLeft;
}
