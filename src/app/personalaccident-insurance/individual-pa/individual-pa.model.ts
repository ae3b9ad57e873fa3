import { accidentPlan, INDIVIDUAL_ROOT } from '../shared/plan.model';

/** Consent, KYC check and payment page know it as Sampara. */
export const INDIVIDUAL_PA = accidentPlan({
  name: 'Personal accident',
  root: INDIVIDUAL_ROOT,
  coverScreen: 'policy-selction',
});
