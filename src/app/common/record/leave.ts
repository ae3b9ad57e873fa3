import { inject, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { Question } from '../look/confirm.component';
import { ModelDataService } from '../session/model-data.service';
import { QuoteNotes } from '../session/page-models';
import { forgetAhead } from './quote-notes';

const LEAVE: Question = {
  title: 'Leave this sale?',
  text: 'What you have typed in it and not yet sent is lost.',
  yes: 'Leave',
};

/**
 * For a guard whose page drops something. Its dialog comes only now, as hardly any customer needs it; whoever taps
 * again meanwhile is asked once.
 */
export async function mayLeave(question = LEAVE): Promise<boolean> {
  const injector = inject(Injector);
  const { currentNavigation } = inject(Router);
  const asked = currentNavigation()?.id;
  const { isConfirmed } = await import('../look/confirm');
  return currentNavigation()?.id === asked && isConfirmed(injector, question);
}

/**
 * Whether a sale is open of which something would be lost. Right after a load nobody can be asked: there is no
 * page to stay on.
 */
export function wouldLose(isLossy: (notes: QuoteNotes) => boolean): boolean {
  const pages = inject(ModelDataService);
  const notes = Object.values(pages.getPageModel('notes') ?? {});
  const hasEnded = !!pages.getPageModel('thankyouModel');
  return inject(Router).navigated && !hasEnded && notes.some((known) => !!known && isLossy(known));
}

/**
 * The search puts another quote in the place of the one that is open, and no way leads back. Drafts are kept by
 * quote, and found again there.
 */
export async function leaveForSearch(): Promise<boolean> {
  if (!wouldLose(({ isAhead }) => !!isAhead)) return true;
  const pages = inject(ModelDataService);
  const isLeft = await mayLeave();
  if (isLeft) forgetAhead(pages); // else home would ask again
  return isLeft;
}
