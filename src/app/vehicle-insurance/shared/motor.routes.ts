/*
 * Builds the lazily loaded routes of one motor product by handing screens, callbacks and providers
 * to createSaleRoutes. The callbacks tie the sale flow to the motor rules: restoring a saved
 * quote, finding the screen to continue on, updating dependent fields and building the summary.
 * The edition is also provided under MOTOR_EDITION, so that injected code can read it.
 */
import { Routes } from '@angular/router';
import { createSaleRoutes } from '../../common/navigation/sale.routes';
import { STATE_LOOKUP_PRODUCT } from '../../common/people/city.form';
import { MotorEdition } from './motor-edition';
import { MotorLookUps } from './motor-look-ups';
import { findFirstIncompleteScreen, needsNewStartDate } from './motor.rules';
import { MOTOR_EDITION, MotorService } from './motor.service';
import { applySavedQuote } from './saved-quote';
import { valuationGuard } from './valuation.guard';
import { updatePermanentAddressIfSame } from './vehicle.rules';

/**
 * Returns the routes for two-wheelers or cars. `productScreens`: additional screens, or replacements for shared ones.
 */
export function createMotorRoutes(edition: MotorEdition, productScreens: Routes): Routes {
  // Angular takes the first route that matches, so the product's screens must precede the shared
  // ones to replace those with the same path.
  return createSaleRoutes(
    edition.product,
    [...productScreens, ...SHARED_SCREENS],
    {
      savedQuotes: { backEnd: MotorService, applySavedQuote },
      findFirstIncompleteScreen: (record, _, isChanged) => {
        const screen = findFirstIncompleteScreen(record, isChanged);
        // An incomplete, unpaid quote whose start date has passed leads to 'get-quote', whichever
        // screen lacks entries. For a complete proposal, `screen` is '' and stays so, even if the
        // date has passed.
        return screen && needsNewStartDate(record, new Date()) ? 'get-quote' : screen;
      },
      updateDependentFields: updatePermanentAddressIfSame,
      summarySections: (record) =>
        import('./summary-sections').then(({ createMotorSummarySections }) =>
          createMotorSummarySections(record, edition),
        ),
    },
    { provide: MOTOR_EDITION, useValue: edition },
    { provide: STATE_LOOKUP_PRODUCT, useValue: 'PrivateCar' },
    MotorService,
    MotorLookUps,
  );
}

const SHARED_SCREENS: Routes = [
  { path: 'get-quote', loadComponent: () => import('./screens/get-quote.component') },
  {
    path: 'premium-and-plans',
    canActivate: [valuationGuard],
    loadComponent: () => import('./screens/premium-and-plans.component'),
  },
  { path: 'vehicle-details', loadComponent: () => import('./screens/vehicle-details.component') },
  { path: 'proposer-details', loadComponent: () => import('./screens/proposer-details.component') },
  { path: 'quote-summary', loadComponent: () => import('./screens/quote-summary.component') },
  { path: 'thank-you', loadComponent: () => import('./screens/thank-you.component') },
  {
    path: 'search-pending-quotes',
    loadComponent: () => import('./screens/search-pending-quotes.component'),
  },
];
