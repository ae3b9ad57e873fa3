import { inject, Injector } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { ModelDataService } from '../common/session/model-data.service';

/** Home and the logout forget the sale that is open. What was typed in it is not dropped unasked. */
export const leaveGuard: CanActivateFn = async () => {
  const injector = inject(Injector);
  if (!inject(Router).navigated || !isUnsent()) return true;
  const { isConfirmed } = await import('../common/look/confirm');
  return isConfirmed(injector, {
    title: 'Leave this sale?',
    text: 'What you have typed in it and not yet sent is lost.',
    yes: 'Leave',
  });
};

/** A form keeps its draft until it is accepted, and a part of the record may still have to be sent. */
function isUnsent(pages = inject(ModelDataService)): boolean {
  const notes = Object.values(pages.getPageModel('notes') ?? {});
  return (
    !pages.getPageModel('thankyouModel') &&
    notes.some((known) => known?.isAhead || Object.keys(known?.drafts ?? {}).length > 0)
  );
}
