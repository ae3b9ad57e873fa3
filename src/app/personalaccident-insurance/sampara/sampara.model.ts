/*
 * Describes the plan Sampara, including its screen for offline payments.
 */
import { accidentPlan, SAMPARA_ROOT } from '../shared/plan.model';

export const SAMPARA = accidentPlan({
  name: 'Sampara',
  root: SAMPARA_ROOT,
  coverScreen: 'policy-selection',
  offlineScreen: 'offlinepayments',
});
