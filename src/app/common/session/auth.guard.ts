import { inject } from '@angular/core';
import { CanActivateFn, CanMatchFn, Router } from '@angular/router';
import { Globals } from './globals';
import { PartnerSession } from './seller.model';
import { SellerService } from './seller.service';

/**
 * Lets sellers in, others only to what is meant for them. It stands before the shell is loaded, so that
 * a first visit fetches the sign-in alone.
 */
export const authGuard: CanMatchFn = (route, segments) => {
  const sellerService = inject(SellerService);
  const address = `/${segments.join('/')}`;
  return (
    sellerService.canOpen(address) ||
    inject(Router).parseUrl(sellerService.redirectAddressFor(address))
  );
};

/** For screens about the user's own account, which partners' sessions don't have. */
export const accountGuard: CanMatchFn = () =>
  !!inject(Globals).VMUSERDTO || inject(Router).parseUrl('/');

/** For the address at which a partner's people come in: their session starts there. */
export function partnerSessionGuard(session: PartnerSession): CanActivateFn {
  return () => {
    inject(SellerService).startPartnerSession(session);
    return true;
  };
}
