import { INDIVIDUAL_NAME, INDIVIDUAL_ROOT } from '../shared/plan.model';
import { accidentPlanProduct } from '../shared/plan.product';

/** The consent, KYC and payment pages treat this plan as Sampara, see `accidentPlanProduct`. */
export const INDIVIDUAL_PA = accidentPlanProduct({
  name: INDIVIDUAL_NAME,
  root: INDIVIDUAL_ROOT,
  priceScreen: 'policy-selction',
});
