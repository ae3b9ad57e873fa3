/*
 * Connects the screens of this sale to the shared sale routes. The screens are loaded on demand,
 * and `createSaleRoutes` combines them with the product and with the functions that restore a
 * saved quote, find the screen to continue at and keep copied details in step. The price screen
 * has a guard that is given `hasContactDetails` as its condition.
 */
import { Routes } from '@angular/router';
import { createSaleRoutes } from '../../common/navigation/sale.routes';
import { STATE_LOOKUP_PRODUCT } from '../../common/people/city.form';
import { createPriceScreenGuard } from '../shared/price-screen.guard';
import { KINFOLD } from './kinfold.product';
import {
  applySavedQuote,
  findFirstIncompleteScreen,
  hasContactDetails,
  hasProposerAddress,
  syncSelfAndProposer,
} from './kinfold.rules';
import { KinfoldService } from './kinfold.service';

/**
 * Angular takes the default export of each imported module, so every screen component has to be a
 * default export.
 */
const screens: Routes = [
  {
    path: 'kinfold-premium-form',
    loadComponent: () => import('./kinfold-premium-form/kinfold-premium-form.component'),
  },
  {
    path: 'kinfold-premium',
    canActivate: [createPriceScreenGuard(KINFOLD, hasContactDetails)],
    loadComponent: () => import('./kinfold-premium/kinfold-premium.component'),
  },
  {
    path: 'insured-details',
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
];

export default createSaleRoutes(
  KINFOLD,
  screens,
  {
    savedQuotes: { backEnd: KinfoldService, applySavedQuote },
    // The second argument is dropped on purpose. Passing the rule directly would put that argument
    // in the place of `isQuoteChanged`.
    findFirstIncompleteScreen: (record, _, isChanged) =>
      findFirstIncompleteScreen(record, isChanged),
    isLastFormFilled: hasProposerAddress,
    updateDependentFields: syncSelfAndProposer,
    // The sections are imported only when this function is called, so it returns a promise.
    summarySections: (record) =>
      import('./policy-summary/sections').then(({ createSummarySections }) =>
        createSummarySections(record),
      ),
  },
  { provide: STATE_LOOKUP_PRODUCT, useValue: KINFOLD.name },
);
