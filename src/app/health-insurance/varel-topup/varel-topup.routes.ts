import { healthRoutes } from '../shared/health.routes';
import { VAREL_TOPUP } from './varel-topup.model';
import { TOP_UP_SALE } from './varel-topup.rules';
import { VarelTopupService } from './varel-topup.service';

export default healthRoutes(VAREL_TOPUP, VarelTopupService, TOP_UP_SALE, [
  {
    path: 'varel-topup-premium-form',
    loadComponent: () => import('./varel-topup-premium-form/varel-topup-premium-form.component'),
  },
  {
    path: 'varel-topup-premium',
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
