import { Product } from '../common/product/product';
import { HealthPolicyModel } from '../health/health.model';
import { BANKS_TOP_UP } from '../health/health.product';

/**
 * VarelTopUp for employees of the bank Tamrin. Used by the two pages with forms. The summary and the payment page use
 * `EMPLOYEES_TOP_UP` instead.
 */
export const TAMRIN_TOPUP: Product<HealthPolicyModel> = {
  ...BANKS_TOP_UP,
  root: '',
  steps: {
    'Family and health': ['tamrin-topup/insured-details'],
    'Price and proposer': ['tamrin-topup/proposer-details'],
    'Check and pay': ['health/policy-summary'],
  },
  priceScreen: 'tamrin-topup/proposer-details',
  skippedScreens: undefined,
  insuredScreen: 'tamrin-topup/insured-details',
  summaryScreen: 'health/policy-summary',
  offlinePaymentScreen: 'health/offlinepayments',
};
