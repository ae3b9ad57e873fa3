import { SAMPARA_ROOT } from '../shared/plan.model';
import { accidentPlan } from '../shared/plan.product';

export const SAMPARA = accidentPlan({
  name: 'Sampara',
  root: SAMPARA_ROOT,
  priceScreen: 'policy-selection',
  offlineScreen: 'offlinepayments',
});
