/*
 * Builds the routes of a top-up product: four screens of this folder, each loaded when it is first
 * opened, go to the shared route builder with the product, the edition and the service class. The
 * default export does this for the sellers' edition.
 */
import { Routes } from '@angular/router';
import { Product } from '../../common/product/product';
import { createRoutesWithSharedScreens } from '../shared/health.routes';
import { TopUpEdition } from './edition';
import { VarelTopUpPolicyModel } from './varel-topup.model';
import { VAREL_TOPUP } from './varel-topup.product';
import { SELLERS_TOP_UP_EDITION } from './varel-topup.rules';
import { VarelTopupService } from './varel-topup.service';

export function createTopUpRoutes(
  product: Product<VarelTopUpPolicyModel>,
  edition: TopUpEdition,
): Routes {
  // Takes the first screen of the first step, which is `varel-topup-premium-form` for
  // `VAREL_TOPUP`. Putting another step first would give its path to the family form.
  const [[familyScreen]] = Object.values(product.steps);
  return createRoutesWithSharedScreens(product, VarelTopupService, edition, [
    {
      path: familyScreen,
      loadComponent: () => import('./varel-topup-premium-form/varel-topup-premium-form.component'),
    },
    {
      path: product.priceScreen,
      loadComponent: () => import('./varel-topup-premium/varel-topup-premium.component'),
    },
    {
      path: 'proposer-details',
      loadComponent: () => import('./proposer-details/proposer-details.component'),
    },
    {
      path: 'policy-summary',
      loadComponent: () => import('./policy-summary/policy-summary.component'),
    },
  ]);
}

export default createTopUpRoutes(VAREL_TOPUP, SELLERS_TOP_UP_EDITION);
