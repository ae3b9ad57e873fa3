import { INDIVIDUAL_NAME, INDIVIDUAL_ROOT } from '../shared/plan.model';
import { createAccidentPlanProduct } from '../shared/plan.product';

/** The consent, KYC and payment pages treat this plan as Sampara, see `createAccidentPlanProduct`. */
export const INDIVIDUAL_PA = createAccidentPlanProduct({
  name: INDIVIDUAL_NAME,
  root: INDIVIDUAL_ROOT,
  priceScreen: 'policy-selction',
});
