import { INDIVIDUAL_NAME, INDIVIDUAL_ROOT } from '../shared/plan.model';
import { createAccidentPlanProduct } from '../shared/plan.product';

/** The individual accident plan. It shares the consent, KYC and payment settings of the plan Sampara. */
export const INDIVIDUAL_PA = createAccidentPlanProduct({
  name: INDIVIDUAL_NAME,
  root: INDIVIDUAL_ROOT,
  priceScreen: 'policy-selction',
});
