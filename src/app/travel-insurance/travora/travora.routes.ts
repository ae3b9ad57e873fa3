/*
 * Defines the lazily loaded screens of the Travora sale and hands them to createSaleRoutes,
 * together with the product and the rules for its record. The rules run on the record that the
 * shared code passes in, so nothing here keeps state.
 */
import { Routes } from '@angular/router';
import { createSaleRoutes } from '../../common/navigation/sale.routes';
import { TRAVORA } from './travora.product';
import {
  applySavedQuote,
  findFirstIncompleteScreen,
  isUnpaidTripTooLate,
  syncTravellersAndProposer,
} from './travora.rules';
import { TravoraService } from './travora.service';

/**
 * The paths must match the screen names in TRAVORA, such as those in `steps` and `priceScreen`.
 */
const screens: Routes = [
  {
    path: 'travel-premium-form',
    // Angular takes the default export of the imported file, so every screen component here must
    // be one.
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
];

export default createSaleRoutes(TRAVORA, screens, {
  savedQuotes: { backEnd: TravoraService, applySavedQuote },
  // If it is too late to insure the trip, its missing details aren't asked for.
  findFirstIncompleteScreen: (record, _, isChanged) =>
    isUnpaidTripTooLate(record) ? '' : findFirstIncompleteScreen(record, isChanged),
  updateDependentFields: syncTravellersAndProposer,
  // Imported on demand, so the sections aren't loaded with the routes. The caller gets a promise.
  summarySections: (record) =>
    import('./quote-summary/sections').then(({ createSummarySections }) =>
      createSummarySections(record),
    ),
});
