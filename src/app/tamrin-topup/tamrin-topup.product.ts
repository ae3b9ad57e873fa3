import { Product } from '../common/record/product';
import { HealthPolicyModel } from '../health/health.model';
import { HEALTH } from '../health/health.product';

const FIRST_PAGE = ['tamrin-topup/insured-details'];

/** VarelTopUp for employees of the bank Tamrin, who buy it on two pages. It ends on the screens of `HEALTH`. */
export const TAMRIN_TOPUP: Product<HealthPolicyModel> = {
  ...HEALTH,
  root: '',
  // The first page takes four of the steps that their summary counts.
  steps: {
    Family: FIRST_PAGE,
    'Cover and price': FIRST_PAGE,
    People: FIRST_PAGE,
    'Health questions': FIRST_PAGE,
    Proposer: ['tamrin-topup/proposer-details'],
    'Check and pay': ['health/policy-summary'],
  },
  skips: undefined,
  summaryScreen: 'health/policy-summary',
  offlineScreen: 'health/offlinepayments',
};
