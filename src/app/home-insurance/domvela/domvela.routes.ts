/*
 * Maps the product's paths to lazily loaded screens and hands them to the shared sale routes,
 * along with the rules for saved quotes, incomplete screens and dependent fields. The two quote
 * screens also have a guard tied to the section of the record that they edit.
 */
import { Routes } from '@angular/router';
import { createSaleRoutes } from '../../common/navigation/sale.routes';
import { createInsuredSectionGuard } from '../shared/insured-part.guard';
import { DOMVELA } from './domvela.product';
import {
  applySavedQuote,
  findFirstIncompleteScreen,
  updateAddressAndPanCheck,
} from './domvela.rules';
import { DomvelaService } from './domvela.service';

/**
 * The paths are also used as values elsewhere: findFirstIncompleteScreen returns names such as
 * "selectPlan" and "proposerDetails", so a renamed path must change there too. Imports without a
 * then() rely on the default export of the component's file.
 */
const screenRoutes: Routes = [
  { path: '', pathMatch: 'full', loadComponent: () => import('./domvela.component') },
  {
    path: 'buildingGetQuote',
    canActivate: [createInsuredSectionGuard(DOMVELA, 'homeShield')],
    loadComponent: () => import('./building-get-quote/building-get-quote.component'),
  },
  {
    path: 'contentsGetQuote',
    canActivate: [createInsuredSectionGuard(DOMVELA, 'homeContent')],
    loadComponent: () => import('./contents-get-quote/contents-get-quote.component'),
  },
  { path: 'selectPlan', loadComponent: () => import('./select-plan/select-plan.component') },
  {
    path: 'buildingDetails',
    loadComponent: () => import('./building-details/building-details.component'),
  },
  {
    path: 'proposerDetails',
    loadComponent: () => import('./proposer-details/proposer-details.component'),
  },
  {
    path: 'quoteSummary',
    loadComponent: () => import('./quote-summary/quote-summary.component'),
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
  {
    path: 'Offlinepayments',
    loadComponent: () => import('./offlinepayments/offlinepayments.component'),
  },
];

/**
 * The default export lets a parent route load these routes lazily without naming them.
 */
export default createSaleRoutes(DOMVELA, screenRoutes, {
  savedQuotes: { backEnd: DomvelaService, applySavedQuote },
  findFirstIncompleteScreen,
  updateDependentFields: updateAddressAndPanCheck,
  // Loads the code for the summary's sections on the first call, so the result is a promise.
  summarySections: (record) =>
    import('./quote-summary/sections').then(({ createSummarySections }) =>
      createSummarySections(record),
    ),
});
