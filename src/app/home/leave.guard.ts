import { inject, Injector } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';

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
function isTyping(): boolean {
  return (
    !sessionStorage.getItem('thankyouModel') &&
    Object.entries(sessionStorage).some(
      ([key, draft]) => key.startsWith('draft ') && draft !== '{}',
    )
  );
}
