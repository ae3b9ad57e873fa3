import { saleRoutes } from '../../common/record/sale.routes';
import { travoraSale } from './travora-sale';
import { TRAVORA } from './travora.product';

export default saleRoutes(TRAVORA, travoraSale, [
  {
    path: 'travel-premium-form',
    loadComponent: () => import('./travel-premium-form/travel-premium-form.component'),
  },
  {
    path: 'travel-premium',
    loadComponent: () => import('./travel-premium/travel-premium.component'),
  },
  {
    path: 'insured-details',
    loadComponent: () => import('./insured-details/insured-details.component'),
  },
  {
    path: 'proposer-details',
    loadComponent: () => import('./proposer-details/proposer-details.component'),
  },
  {
    path: 'quote-summary',
    loadComponent: () => import('./quote-summary/quote-summary.component'),
  },
  {
    path: 'offlinepayments',
    loadComponent: () => import('./offlinepayments/offlinepayments.component'),
  },
  { path: 'thank-you', loadComponent: () => import('./thank-you/thank-you.component') },
  {
    path: 'search-pending-quotes',
    loadComponent: () => import('./search-pending-quotes/search-pending-quotes.component'),
  },
]);
