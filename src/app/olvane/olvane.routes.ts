import { Routes } from '@angular/router';
import { saleRoutes } from '../common/navigation/sale.routes';
import { OLVANE } from './olvane.product';
import { firstIncompleteScreen } from './olvane.rules';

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

export default saleRoutes(OLVANE, screens, { firstIncompleteScreen });
