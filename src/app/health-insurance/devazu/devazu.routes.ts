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
      {
        path: '',
        pathMatch: 'full',
        loadComponent: async () => (await import('./devazu.component')).DevazuComponent,
      },
      {
        path: 'devazu-premium-form',
        loadComponent: async () =>
          (await import('./devazu-premium-form/devazu-premium-form.component'))
            .DevazuPremiumFormComponent,
      },
      {
        path: 'devazu-premium',
        loadComponent: async () =>
          (await import('./devazu-premium/devazu-premium.component')).DevazuPremiumComponent,
      },
      {
        path: 'insurer-details',
        loadComponent: async () =>
          (await import('./insurer-details/insurer-details.component')).InsurerDetailsComponent,
      },
      {
        path: 'medical-questions',
        loadComponent: async () =>
          (await import('./medical-questions/medical-questions.component'))
            .MedicalQuestionsComponent,
      },
      {
        path: 'additional-medical',
        loadComponent: async () =>
          (await import('./additional-medical/additional-medical.component'))
            .AdditionalMedicalComponent,
      },
      {
        path: 'proposer-details',
        loadComponent: async () =>
          (await import('./proposer-details/proposer-details.component')).ProposerDetailsComponent,
      },
      {
        path: 'policy-summary',
        loadComponent: async () =>
          (await import('./policy-summary/policy-summary.component')).PolicySummaryComponent,
      },
      {
        path: 'thank-you',
        loadComponent: async () =>
          (await import('./thank-you/thank-you.component')).ThankYouComponent,
      },
      {
        path: 'search-pending-quotes',
        loadComponent: async () =>
          (await import('./search-pending-quotes/search-pending-quotes.component'))
            .SearchPendingQuotesComponent,
      },
      {
        path: 'offlinepayments',
        loadComponent: async () =>
          (await import('./offlinepayments/offlinepayments.component')).OfflinepaymentsComponent,
      },
    ],
  },
] satisfies Routes;
