import { Product } from '../common/record/product';
import { HealthPolicyModel } from '../health/health.model';
import { HEALTH } from '../health/health.product';

/** VarelTopUp for employees of the bank Tamrin, who buy it on two pages. It ends on the screens of `HEALTH`. */
export const TAMRIN_TOPUP: Product<HealthPolicyModel> = {
  ...HEALTH,
  root: '',
  steps: {
    'Your family': ['tamrin-topup/insured-details'],
    Proposer: ['tamrin-topup/proposer-details'],
    'Check and pay': ['health/policy-summary'],
  },
  skips: undefined,
  summaryScreen: 'health/policy-summary',
  offlineScreen: 'health/offlinepayments',
};
