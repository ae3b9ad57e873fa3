import { inject } from '@angular/core';
import { CanActivateFn, CanMatchFn, Router } from '@angular/router';
import { Globals } from './globals';
import { PartnerSession } from './seller.model';
import { SellerService } from './seller.service';

/**
 * Lets sellers open everything, and others only the screens meant for them. It runs before the shell loads, so that a
 * first visit loads only the sign-in.
 */
export const authGuard: CanMatchFn = (route, segments) => {
  const sellerService = inject(SellerService);
  const address = `/${segments.join('/')}`;
  return (
    sellerService.canOpen(address) ||
    inject(Router).parseUrl(sellerService.redirectAddressFor(address))
  );
};

/**
 * Lets users open the pages about their own account. In a partner's session, there is no account, so this leads home.
 */
export const accountGuard: CanMatchFn = () =>
  !!inject(Globals).VMUSERDTO || inject(Router).parseUrl('/');

/** Starts the partner's session when a user opens the partner's entry. */
export function partnerSessionGuard(session: PartnerSession): CanActivateFn {
  return () => {
    inject(SellerService).startPartnerSession(session);
    return true;
  };
}
