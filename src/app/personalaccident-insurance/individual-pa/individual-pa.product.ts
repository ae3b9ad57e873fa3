import { INDIVIDUAL_NAME, INDIVIDUAL_ROOT } from '../shared/plan.model';
import { accidentPlanProduct } from '../shared/plan.product';

/** Consent, KYC check and payment page know it as Sampara. */
export const INDIVIDUAL_PA = accidentPlanProduct({
  name: INDIVIDUAL_NAME,
  root: INDIVIDUAL_ROOT,
  priceScreen: 'policy-selction',
});
