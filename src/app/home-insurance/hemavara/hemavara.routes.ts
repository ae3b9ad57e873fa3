/*
 * Lists this product's screens and passes them to the shared route builder with the rules for
 * saved quotes, incomplete screens and dependent fields. Screens are loaded when their route is
 * opened. The two price screens also have a guard tied to the section of the record that they
 * edit.
 */
import { Routes } from '@angular/router';
import { createSaleRoutes } from '../../common/navigation/sale.routes';
import { createInsuredSectionGuard } from '../shared/insured-part.guard';
import { syncProposerAddressWithHome } from '../shared/proposer.rules';
import { HomePolicyDetails } from './hemavara.model';
import { HEMAVARA } from './hemavara.product';
import { applySavedQuote, findFirstIncompleteScreen } from './hemavara.rules';
import { HemavaraService } from './hemavara.service';

/**
 * The search for an incomplete screen returns some of these paths as plain strings, such as
 * "contentsGetQuote" or "proposerDetails". A path renamed here must be renamed there too, with the
 * same capitals, because the router's matching is case-sensitive.
 */
const screenRoutes: Routes = [
  { path: '', pathMatch: 'full', loadComponent: () => import('./hemavara.component') },
  {
    path: 'buildingGetQuote',
    canActivate: [createInsuredSectionGuard(HEMAVARA, 'homeShield')],
    // No step is needed to pick the class from the module, because the router accepts a default
    // export. The screen component must therefore remain the default export of its file.
    loadComponent: () => import('./building-get-quote/building-get-quote.component'),
  },
  {
    path: 'contentsGetQuote',
    canActivate: [createInsuredSectionGuard(HEMAVARA, 'homeContent')],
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
 * The service is passed as a class, because no injector is at hand while this module is evaluated.
 */
export default createSaleRoutes(HEMAVARA, screenRoutes, {
  savedQuotes: { backEnd: HemavaraService, applySavedQuote },
  findFirstIncompleteScreen,
  updateDependentFields: syncProposerAddressWithHome,
  // The import runs when the sections are requested, which keeps the summary code out of the
  // initial load of these routes.
  summarySections: (record: HomePolicyDetails) =>
    import('./quote-summary/sections').then(({ createSummarySections }) =>
      createSummarySections(record),
    ),
});
