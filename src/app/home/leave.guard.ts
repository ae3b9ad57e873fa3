import { inject, Injector } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { ModelDataService } from '../common/session/model-data.service';

/** Home forgets the sale that is open. What was typed in it is not dropped unasked. */
export const leaveGuard: CanActivateFn = async () => {
  const injector = inject(Injector);
  if (!inject(Router).navigated || !isTyping()) return true;
  const { isConfirmed } = await import('../common/look/confirm');
  return isConfirmed(injector, {
    title: 'Leave this sale?',
    text: 'What you have typed here and not yet sent is lost.',
    yes: 'Leave',
  });
};

/** A form keeps its draft until it is accepted. */
function isTyping(pages = inject(ModelDataService)): boolean {
  const notes = Object.values(pages.getPageModel('notes') ?? {});
  return (
    !pages.getPageModel('thankyouModel') &&
    notes.some((known) => Object.keys(known?.drafts ?? {}).length > 0)
  );
}
