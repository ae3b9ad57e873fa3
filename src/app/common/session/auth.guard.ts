import { inject } from '@angular/core';
import { CanActivateFn, CanMatchFn, Router } from '@angular/router';
import { Globals } from './globals';
import { PartnerSession, SellerService } from './seller.service';

/**
 * Lets sellers in, and customers with a link to the screens meant for them. It stands before the
 * shell is loaded, so that a first visit fetches the sign-in alone.
 */
export const authGuard: CanMatchFn = (route, segments) =>
  inject(SellerService).mayOpen(segments.join('/')) || inject(Router).parseUrl('/login');

/** For screens about the user's own account, which partners' sessions don't have. */
export const accountGuard: CanMatchFn = () =>
  !!inject(Globals).VMUSERDTO || inject(Router).parseUrl('/');

/** For the address at which a partner's people come in: their session starts there. */
export function partnerSession(session: PartnerSession): CanActivateFn {
  return () => {
    inject(SellerService).startPartnerSession(session);
    return true;
  };
}
