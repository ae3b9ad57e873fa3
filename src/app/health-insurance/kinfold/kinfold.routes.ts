import { inject } from '@angular/core';
import { CanActivateFn, Router, Routes } from '@angular/router';
import { ASKS_STATE_AS } from '../../common/people/city.form';
import { saleRoutes } from '../../common/record/sale.routes';
import { takeSaved } from '../../common/record/saved-quote';
import { ModelDataService } from '../../common/session/model-data.service';
import { KinfoldModel } from './kinfold.model';
import { KINFOLD } from './kinfold.product';
import { derive, hasContact, missingScreen } from './kinfold.rules';
import { KinfoldService } from './kinfold.service';

/** Whoever goes back from the people of a saved quote: the price screen asks for prices at once. */
const contactFirst: CanActivateFn = () => {
  const record = inject(ModelDataService).getPageModel<KinfoldModel>(KINFOLD.recordKey);
  const isKnown = !record || hasContact(record);
  return isKnown || inject(Router).parseUrl(`${KINFOLD.root}/kinfold-premium-form`);
};

const screens: Routes = [
  {
    path: 'kinfold-premium-form',
    loadComponent: () => import('./kinfold-premium-form/kinfold-premium-form.component'),
  },
  {
    path: 'kinfold-premium',
    canActivate: [contactFirst],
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

export default saleRoutes(
  KINFOLD,
  screens,
  {
    saved: { backEnd: KinfoldService, take: (...saved) => takeSaved(KINFOLD, ...saved) },
    missingScreen,
    derive,
  },
  { provide: ASKS_STATE_AS, useValue: KINFOLD.name },
);
