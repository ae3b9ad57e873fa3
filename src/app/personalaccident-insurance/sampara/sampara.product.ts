import { SAMPARA_ROOT } from '../shared/plan.model';
import { accidentPlanProduct } from '../shared/plan.product';

export const SAMPARA = accidentPlanProduct({
  name: 'Sampara',
  root: SAMPARA_ROOT,
  priceScreen: 'policy-selection',
  offlinePaymentScreen: 'offlinepayments',
});
