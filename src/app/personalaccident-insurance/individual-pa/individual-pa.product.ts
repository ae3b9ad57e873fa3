import { INDIVIDUAL_PLAN_NAME, INDIVIDUAL_PLAN_ROOT } from '../shared/plan.model';
import { createAccidentPlanProduct } from '../shared/plan.product';

/** The individual accident plan. It shares the consent, KYC and payment settings of the plan Sampara. */
export const INDIVIDUAL_PA = createAccidentPlanProduct({
  name: INDIVIDUAL_PLAN_NAME,
  root: INDIVIDUAL_PLAN_ROOT,
  priceScreen: 'policy-selction',
});
