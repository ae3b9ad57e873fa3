import { Routes } from '@angular/router';
import { FORMS } from '../../common/fields/form-providers';
import { ASKS_STATE_AS } from '../../common/people/city.component';
import { endedSaleGuard, saleGuard } from '../../common/record/sale.guard';
import { MotorEdition } from './motor-edition';
import { MotorLookUps } from './motor-look-ups';
import { MOTOR, MotorService } from './motor.service';

/** The route table of a motor product. `own`: what it has besides, or in place of a screen below. */
export function motorRoutes(edition: MotorEdition, own: Routes): Routes {
  const { product } = edition;
  return [
    {
      path: '',
      title: product.name,
      providers: [
        FORMS,
        { provide: MOTOR, useValue: edition },
        { provide: ASKS_STATE_AS, useValue: 'PrivateCar' },
        MotorService,
        MotorLookUps,
      ],
      canActivateChild: [endedSaleGuard(product), saleGuard(product)],
      children: [...own, ...ALIKE],
    },
  ];
}

const ALIKE: Routes = [
  { path: 'get-quote', loadComponent: () => import('./screens/get-quote.component') },
  {
    path: 'premium-and-plans',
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
