import { inject } from '@angular/core';
import { CanActivateFn, CanMatchFn, Router } from '@angular/router';
import { Globals } from './globals';
import { PartnerSession } from './seller.model';
import { SellerService } from './seller.service';

/**
 * Redirects users who aren't allowed to open a screen, for example to the sign-in page. As a `canMatch` guard, it runs
 * before any code for the screen loads.
 */
export const authGuard: CanMatchFn = (route, segments) => {
  const sellerService = inject(SellerService);
  const address = `/${segments.join('/')}`;
  return (
    sellerService.canOpenAddress(address) ||
    inject(Router).parseUrl(sellerService.getRedirectAddress(address))
  );
};

/** Redirects users without an account of their own, such as those in a partner's session, to the home screen. */
export const accountGuard: CanMatchFn = () =>
  !!inject(Globals).VMUSERDTO || inject(Router).parseUrl('/');

/**
 * Returns a guard that signs the user in with the agent code that a partner's users share. Use this for the partner's
 * start page.
 */
export function createPartnerSessionStarter(session: PartnerSession): CanActivateFn {
  return () => {
    inject(SellerService).startPartnerSession(session);
    return true;
  };
}
