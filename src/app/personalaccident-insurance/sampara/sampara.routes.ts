import { FAMILY_WITH_PARENTS } from '../shared/family';
import { createPlanRoutes } from '../shared/plan.routes';
import { SAMPARA } from './sampara.product';

export default createPlanRoutes({
  product: SAMPARA,
  family: FAMILY_WITH_PARENTS,
  managerRows: ['RmName', 'RmLocation'],
  campaignProduct: {},
  asksIncomeProof: false,
});
