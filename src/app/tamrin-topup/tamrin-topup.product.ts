import { Product } from '../common/record/product';
import { HealthPolicyModel } from '../health/health.model';
import { HEALTH } from '../health/health.product';

/**
 * VarelTopUp for employees of the bank Tamrin, who buy it on two pages. It ends on the screens of `HEALTH`,
 * whose summary knows it as `EMPLOYEES_HEALTH`.
 */
export const TAMRIN_TOPUP: Product<HealthPolicyModel> = {
  ...HEALTH,
  root: '',
  steps: {
    'Family and health': ['tamrin-topup/insured-details'],
    'Price and proposer': ['tamrin-topup/proposer-details'],
    'Check and pay': ['health/policy-summary'],
  },
  priceScreen: 'tamrin-topup/proposer-details',
  skips: undefined,
  insuredScreen: 'tamrin-topup/insured-details',
  summaryScreen: 'health/policy-summary',
  offlineScreen: 'health/offlinepayments',
};
