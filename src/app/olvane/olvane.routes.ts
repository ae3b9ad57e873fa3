import { Routes } from '@angular/router';
import { FORMS } from '../common/fields/form-providers';
import { saleGuard } from '../common/record/sale.guard';
import { OLVANE } from './olvane.model';

export default [
  {
    path: '',
    title: OLVANE.name,
    providers: FORMS,
    canActivateChild: [saleGuard(OLVANE)],
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'get-quote' },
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
    ],
  },
] satisfies Routes;
