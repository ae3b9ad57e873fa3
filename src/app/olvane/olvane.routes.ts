/*
 * Maps the addresses of the sale's screens to components that load when first visited, and hands
 * them to `createSaleRoutes` with the check for incomplete screens.
 */
import { Routes } from '@angular/router';
import { createSaleRoutes } from '../common/navigation/sale.routes';
import { OLVANE } from './olvane.product';
import { findFirstIncompleteScreen } from './olvane.rules';

/**
 * `medical-questions` has no component of its own: it leads to `premium-details`, where the health
 * answers belong.
 */
const screens: Routes = [
  { path: 'get-quote', loadComponent: () => import('./get-quote/get-quote.component') },
  { path: 'medical-questions', redirectTo: 'premium-details' },
  {
    path: 'premium-details',
    loadComponent: () => import('./premium-details/premium-details.component'),
  },
  {
    path: 'proposer-details',
    loadComponent: () => import('./proposer-details/proposer-details.component'),
  },
  {
    path: 'policy-summary',
    loadComponent: () => import('./policy-summary/policy-summary.component'),
  },
];

export default createSaleRoutes(OLVANE, screens, { findFirstIncompleteScreen });
