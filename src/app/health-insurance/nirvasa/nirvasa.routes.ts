/*
 * Maps the paths of the Nirvasa sale to its screens and passes them to createSaleRoutes, together
 * with the rules that the shared code needs to restore a saved quote, find the screen to continue
 * at and keep copied details equal. Each screen loads when its route is first opened. The paths
 * are also the screen names in NIRVASA and in the results of findFirstIncompleteScreen, so a
 * renamed path must change there too.
 */
import { Routes } from '@angular/router';
import { createSaleRoutes } from '../../common/navigation/sale.routes';
import { NIRVASA } from './nirvasa.product';
import { applySavedQuote, syncSelfAndProposer } from './nirvasa.rules';
import { NirvasaService } from './nirvasa.service';
import { findFirstIncompleteScreen, hasProposerAddress } from './questions';

/**
 * The imports name no class, because the router takes the default export of each module. A screen
 * component must therefore be its file's default export.
 */
const screens: Routes = [
  // The path is absolute, because a relative redirect would lose its query parameters.
  { path: '', pathMatch: 'full', redirectTo: `${NIRVASA.root}/getquote?status=new` },
  { path: 'getquote', loadComponent: () => import('./getquote/getquote.component') },
  {
    path: 'premium-details',
    loadComponent: () => import('./premium-details/premium-details.component'),
  },
  {
    path: 'insured-details',
    loadComponent: () => import('./insured-details/insured-details.component'),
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
    path: 'health-summary',
    loadComponent: () => import('./health-summary/health-summary.component'),
  },
  {
    path: 'offlinepayments',
    loadComponent: () => import('./offlinepayments/offlinepayments.component'),
  },
  { path: 'thank-you', loadComponent: () => import('./thank-you/thank-you.component') },
  {
    path: 'retrieveQuote',
    loadComponent: () => import('./retrieve-quote/retrieve-quote.component'),
  },
  {
    path: 'search-pending-quotes',
    loadComponent: () => import('./search-pending-quotes/search-pending-quotes.component'),
  },
];

export default createSaleRoutes(NIRVASA, screens, {
  savedQuotes: { backEnd: NirvasaService, applySavedQuote },
  // The second argument is true for everybody except the customer.
  findFirstIncompleteScreen: (record, seller, isChanged) =>
    findFirstIncompleteScreen(record, !seller.isCustomer(), isChanged),
  isLastFormFilled: hasProposerAddress,
  updateDependentFields: syncSelfAndProposer,
  // Imports the sections only when they are asked for, so the result is a promise.
  summarySections: (record) =>
    import('./health-summary/sections').then(({ createSummarySections }) =>
      createSummarySections(record),
    ),
});
