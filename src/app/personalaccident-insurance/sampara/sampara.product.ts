/*
 * Creates the Sampara product, which names an offline payment screen besides its price screen.
 */
import { SAMPARA_ROOT } from '../shared/plan.model';
import { createAccidentPlanProduct } from '../shared/plan.product';

export const SAMPARA = createAccidentPlanProduct({
  name: 'Sampara',
  root: SAMPARA_ROOT,
  priceScreen: 'policy-selection',
  offlinePaymentScreen: 'offlinepayments',
});
