/*
 * Maps the paths of the product's own screens to components that load on demand, and passes them
 * to the shared function together with the product, its service and its sale settings. The screens
 * for family, price, people, extra covers and proposer share a parent, so `readingsGuard` runs
 * before they open. The landing page, the health questions and the summary stay outside that
 * parent.
 */
import { createRoutesWithSharedScreens } from '../shared/health.routes';
import { readingsGuard } from './readings.guard';
import { THP } from './thp.product';
import { TESSEL_SALE_SETTINGS } from './thp.rules';
import { ThpserviceService } from './thp.service';

/**
 * Both entries with an empty path add nothing to the address: the first matches just the bare
 * product address, the second groups its children.
 */
export default createRoutesWithSharedScreens(THP, ThpserviceService, TESSEL_SALE_SETTINGS, [
  { path: '', pathMatch: 'full', loadComponent: () => import('./landing/landing.component') },
  {
    path: '',
    canActivateChild: [readingsGuard],
    children: [
      {
        path: 'thp-premium-form',
        loadComponent: () => import('./thp-premium-form/thp-premium-form.component'),
      },
      { path: 'thp-premium', loadComponent: () => import('./thp-premium/thp-premium.component') },
      {
        path: 'insurer-details',
        loadComponent: () => import('../shared/screens/insurer-details.component'),
      },
      {
        path: 'additional-covers',
        loadComponent: () => import('./additional-covers/additional-covers.component'),
      },
      {
        path: 'proposer-details',
        loadComponent: () => import('./proposer-details/proposer-details.component'),
      },
    ],
  },
  {
    path: 'medical-questions',
    loadComponent: () => import('./medical-questions/medical-questions.component'),
  },
  { path: 'subquestions', loadComponent: () => import('./subquestions/subquestions.component') },
  {
    path: 'policy-summary',
    loadComponent: () => import('./policy-summary/policy-summary.component'),
  },
]);
