import { Type } from '@angular/core';
import { Routes } from '@angular/router';
import { FORMS } from '../../common/fields/form-providers';
import { Product } from '../../common/record/product';
import { saleGuard } from '../../common/record/sale.guard';
import { DEVAZU, DevazuPolicyModel } from './devazu.model';
import { DevazuService } from './devazu.service';
import { BACK_END, DevazuBackEnd, Edition, EDITION, PRODUCT } from './edition';
import { SELLERS_EDITION } from './sellers-edition';

/** The route table of an edition of Devazu: all have the same screens. */
export function devazuRoutes(
  product: Product<DevazuPolicyModel>,
  backEnd: Type<DevazuBackEnd>,
  edition: Edition,
): Routes {
  return [
    {
      path: '',
      title: product.name,
      providers: [
        FORMS,
        { provide: PRODUCT, useValue: product },
        { provide: BACK_END, useClass: backEnd },
        { provide: EDITION, useValue: edition },
      ],
      canActivateChild: [saleGuard(product)],
      children: [
        { path: '', pathMatch: 'full', redirectTo: 'devazu-premium-form' },
        {
          path: 'devazu-premium-form',
          loadComponent: () => import('./devazu-premium-form/devazu-premium-form.component'),
        },
        {
          path: 'devazu-premium',
          loadComponent: () => import('./devazu-premium/devazu-premium.component'),
        },
        {
          path: 'insurer-details',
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
      ],
    },
  ];
}

export default devazuRoutes(DEVAZU, DevazuService, SELLERS_EDITION);
