/*
 * Builds the routes of a Devazu sale from a product and an edition, adding Devazu's own four
 * screens to those that health products share.
 */
import { Routes } from '@angular/router';
import { Product } from '../../common/product/product';
import { createRoutesWithSharedScreens } from '../shared/health.routes';
import { DevazuPolicyModel } from './devazu.model';
import { DEVAZU } from './devazu.product';
import { DevazuService } from './devazu.service';
import { Edition } from './edition';
import { SELLERS_EDITION } from './sellers-edition';

/**
 * The product and the edition are parameters, so the same screens can serve another way of
 * selling.
 */
export function createDevazuRoutes(product: Product<DevazuPolicyModel>, edition: Edition): Routes {
  return createRoutesWithSharedScreens(product, DevazuService, edition, [
    {
      path: 'devazu-premium-form',
      // The dynamic import loads a screen's code only when its route is opened.
      loadComponent: () => import('./devazu-premium-form/devazu-premium-form.component'),
    },
    {
      path: 'devazu-premium',
      loadComponent: () => import('./devazu-premium/devazu-premium.component'),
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

/**
 * The default export lets a lazy route load this list directly.
 */
export default createDevazuRoutes(DEVAZU, SELLERS_EDITION);
