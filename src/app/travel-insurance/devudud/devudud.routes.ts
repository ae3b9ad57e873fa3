/*
 * Binds the product description, the back end service and the rules into the routes of the sale,
 * which Angular loads through the default export. Each screen is imported only when its path is
 * opened, and the paths repeat the names used in the steps of `DEVUDUD`, so a renamed path has to
 * change in both places.
 */
import { Routes } from '@angular/router';
import { createSaleRoutes } from '../../common/navigation/sale.routes';
import { DEVUDUD } from './devudud.product';
import {
  applySavedQuote,
  findFirstIncompleteScreen,
  isUnpaidTripTooLate,
  syncPeopleAndTravellerCount,
} from './devudud.rules';
import { DevududService } from './devudud.service';

const screens: Routes = [
  {
    path: 'wf-travel-premium-form',
    loadComponent: () => import('./wf-travel-premium-form/wf-travel-premium-form.component'),
  },
  {
    path: 'wf-travel-premium',
    loadComponent: () => import('./wf-travel-premium/wf-travel-premium.component'),
  },
  {
    path: 'wf-insured-details',
    loadComponent: () => import('./wf-insured-details/wf-insured-details.component'),
  },
  {
    path: 'wf-student-details',
    loadComponent: () => import('./wf-student-details/wf-student-details.component'),
  },
  {
    path: 'wf-proposer-details',
    loadComponent: () => import('./wf-proposer-details/wf-proposer-details.component'),
  },
  {
    path: 'wf-quote-summary',
    loadComponent: () => import('./wf-quote-summary/wf-quote-summary.component'),
  },
  { path: 'thank-you', loadComponent: () => import('./thank-you/thank-you.component') },
  {
    path: 'wf-search-pending-quotes',
    loadComponent: () => import('./wf-search-pending-quotes/wf-search-pending-quotes.component'),
  },
];

/**
 * An empty string from `findFirstIncompleteScreen` means that no screen lacks details, which is
 * also the answer for a trip that is too late.
 */
export default createSaleRoutes(DEVUDUD, screens, {
  savedQuotes: { backEnd: DevududService, applySavedQuote },
  // If it is too late to insure the trip, its missing details aren't asked for.
  findFirstIncompleteScreen: (record, _, isChanged) =>
    isUnpaidTripTooLate(record) ? '' : findFirstIncompleteScreen(record, isChanged),
  updateDependentFields: syncPeopleAndTravellerCount,
  // Imported on demand, so the summary's code isn't loaded together with the routes.
  summarySections: (record) =>
    import('./wf-quote-summary/sections').then(({ createSummarySections }) =>
      createSummarySections(record, {}),
    ),
});
