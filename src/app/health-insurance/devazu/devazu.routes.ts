import { Routes } from '@angular/router';
import { FORMS } from '../../common/fields/form-providers';
import { saleGuard } from '../../common/record/sale.guard';
import { DEVAZU } from './devazu.model';

export default [
  {
    path: '',
    title: 'Devazu',
    providers: FORMS,
    canActivateChild: [saleGuard(DEVAZU)],
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'devazu-premium-form' },
      {
        path: 'devazu-premium-form',
        loadComponent: () => import('./devazu-premium-form/devazu-premium-form.component'),
      },
      {
        path: 'devazu-premium',
        loadComponent: () => import('./devazu-premium/devazu-premium.component'),
      },
      {
        path: 'insurer-details',
        loadComponent: () => import('./insurer-details/insurer-details.component'),
      },
      {
        path: 'medical-questions',
        loadComponent: () => import('./medical-questions/medical-questions.component'),
      },
      {
        path: 'additional-medical',
        loadComponent: () => import('./additional-medical/additional-medical.component'),
      },
      {
        path: 'proposer-details',
        loadComponent: () => import('./proposer-details/proposer-details.component'),
      },
      {
        path: 'policy-summary',
        loadComponent: () => import('./policy-summary/policy-summary.component'),
      },
      { path: 'thank-you', loadComponent: () => import('./thank-you/thank-you.component') },
      {
        path: 'search-pending-quotes',
        loadComponent: () => import('./search-pending-quotes/search-pending-quotes.component'),
      },
      {
        path: 'offlinepayments',
        loadComponent: () => import('./offlinepayments/offlinepayments.component'),
      },
    ],
  },
] satisfies Routes;
