import { Routes } from '@angular/router';
import { FORMS } from '../../common/fields/form-providers';
import { saleGuard } from '../../common/record/sale.guard';
import { VAREL_TOPUP } from './varel-topup.model';

export default [
  {
    path: '',
    title: VAREL_TOPUP.name,
    providers: FORMS,
    canActivateChild: [saleGuard(VAREL_TOPUP)],
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'varel-topup-premium-form' },
      {
        path: 'varel-topup-premium-form',
        loadComponent: () =>
          import('./varel-topup-premium-form/varel-topup-premium-form.component'),
      },
      {
        path: 'varel-topup-premium',
        loadComponent: () => import('./varel-topup-premium/varel-topup-premium.component'),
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
