import { Routes } from '@angular/router';
import { FORMS } from '../../common/fields/form-providers';
import { endedSaleGuard, saleGuard } from '../../common/record/sale.guard';
import { insuredPartGuard } from '../shared/insured-part.guard';
import { HEMAVARA } from './hemavara.model';

export default [
  {
    path: '',
    title: 'Hemavara',
    providers: FORMS,
    canActivateChild: [endedSaleGuard(HEMAVARA), saleGuard(HEMAVARA)],
    children: [
      {
        path: '',
        pathMatch: 'full',
        loadComponent: async () => (await import('./hemavara.component')).HemavaraComponent,
      },
      {
        path: 'buildingGetQuote',
        canActivate: [insuredPartGuard(HEMAVARA, 'homeShield')],
        loadComponent: async () =>
          (await import('./building-get-quote/building-get-quote.component'))
            .BuildingGetQuoteComponent,
      },
      {
        path: 'contentsGetQuote',
        canActivate: [insuredPartGuard(HEMAVARA, 'homeContent')],
        loadComponent: async () =>
          (await import('./contents-get-quote/contents-get-quote.component'))
            .ContentsGetQuoteComponent,
      },
      {
        path: 'selectPlan',
        loadComponent: async () =>
          (await import('./select-plan/select-plan.component')).SelectPlanComponent,
      },
      {
        path: 'buildingDetails',
        loadComponent: async () =>
          (await import('./building-details/building-details.component')).BuildingDetailsComponent,
      },
      {
        path: 'proposerDetails',
        loadComponent: async () =>
          (await import('./proposer-details/proposer-details.component')).ProposerDetailsComponent,
      },
      {
        path: 'quoteSummary',
        loadComponent: async () =>
          (await import('./quote-summary/quote-summary.component')).QuoteSummaryComponent,
      },
      {
        path: 'thank-you',
        loadComponent: async () =>
          (await import('./thank-you/thank-you.component')).ThankYouComponent,
      },
      {
        path: 'retrieveQuote',
        loadComponent: async () =>
          (await import('./retrieve-quote/retrieve-quote.component')).RetrieveQuoteComponent,
      },
      {
        path: 'search-pending-quotes',
        loadComponent: async () =>
          (await import('./search-pending-quotes/search-pending-quotes.component'))
            .SearchPendingQuotesComponent,
      },
      {
        path: 'Offlinepayments',
        loadComponent: async () =>
          (await import('./offlinepayments/offlinepayments.component')).OfflinepaymentsComponent,
      },
    ],
  },
] satisfies Routes;
