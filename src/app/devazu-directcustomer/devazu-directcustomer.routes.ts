/*
 * Leads customers to `/devazu`, whose routes are loaded on demand. Deeper addresses keep their
 * remaining path and query: `/devazu-directcustomer/devazu/x?a=1` becomes `/devazu/x?a=1`.
 */
import { inject } from '@angular/core';
import { RedirectFunction, Router, Routes } from '@angular/router';
import { environment } from '../../environments/environment';
import { createPartnerSessionStarter } from '../common/session/auth.guard';

/** Redirects `/devazu-directcustomer/devazu/…` to `/devazu/…`, where the whole sale takes place. */
const redirectToDevazu: RedirectFunction = ({ url, queryParams }) =>
  inject(Router).createUrlTree(['/devazu', ...url.map(({ path }) => path)], { queryParams });

/**
 * Angular ranks guards by their order, so the redirect to `/devazu` takes effect only if the
 * session starter lets the visit through. The empty `children` satisfies Angular, which rejects a
 * route without any target.
 */
export default [
  {
    path: 'devazu-directcustomer',
    pathMatch: 'full',
    canActivate: [
      createPartnerSessionStarter({
        entry: '/devazu-directcustomer',
        agentId: environment.OWN_AGENT_CODE,
        flags: { enabledevazuD2C: true },
        opens: ['/devazu-directcustomer'],
        isCustomer: true,
      }),
      () => inject(Router).parseUrl('/devazu'),
    ],
    children: [],
  },
  {
    path: 'devazu-directcustomer/devazu',
    children: [{ path: '**', redirectTo: redirectToDevazu }],
  },
  { path: 'devazu', loadChildren: () => import('./devazu.routes') },
] satisfies Routes;
