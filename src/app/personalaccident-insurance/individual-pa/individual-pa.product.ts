import { INDIVIDUAL_NAME, INDIVIDUAL_ROOT } from '../shared/plan.model';
import { accidentPlan } from '../shared/plan.product';

/** Consent, KYC check and payment page know it as Sampara. */
export const INDIVIDUAL_PA = accidentPlan({
  name: INDIVIDUAL_NAME,
  root: INDIVIDUAL_ROOT,
  priceScreen: 'policy-selction',
});
