import { FAMILY_WITH_PARENTS } from '../shared/family';
import { planRoutes } from '../shared/plan.routes';
import { SAMPARA } from './sampara.product';

export default planRoutes({
  product: SAMPARA,
  family: FAMILY_WITH_PARENTS,
  managerRows: ['RmName', 'RmLocation'],
  campaignProduct: {},
  asksIncomeProof: false,
});
