import { Routes } from '@angular/router';
import { ASKS_STATE_AS } from '../../common/people/city.form';
import { saleRoutes } from '../../common/record/sale.routes';
import { MotorEdition } from './motor-edition';
import { MotorLookUps } from './motor-look-ups';
import { hasStarted, missingScreen } from './motor.rules';
import { MOTOR, MotorService } from './motor.service';
import { takeSavedQuote } from './saved-quote';
import { termsGuard } from './terms.guard';
import { moveHome } from './vehicle.rules';

/** The route table of a motor product. `own`: what it has besides, or in place of a screen below. */
export function motorRoutes(edition: MotorEdition, own: Routes): Routes {
  return saleRoutes(
    edition.product,
    [...own, ...ALIKE],
    {
      saved: { backEnd: MotorService, take: takeSavedQuote },
      missingScreen: (record, _, isChanged) => {
        const screen = missingScreen(record, isChanged);
        // A start that has passed is asked for anew.
        return screen && hasStarted(record, new Date()) ? 'get-quote' : screen;
      },
      derive: moveHome,
      sections: (record) =>
        import('./sections').then(({ motorSections }) => motorSections(record, edition)),
    },
    { provide: MOTOR, useValue: edition },
    { provide: ASKS_STATE_AS, useValue: 'PrivateCar' },
    MotorService,
    MotorLookUps,
  );
}

const ALIKE: Routes = [
  { path: 'get-quote', loadComponent: () => import('./screens/get-quote.component') },
  {
    path: 'premium-and-plans',
    canActivate: [termsGuard],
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
