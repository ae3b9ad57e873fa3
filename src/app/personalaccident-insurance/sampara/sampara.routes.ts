import { WITH_PARENTS } from '../shared/family';
import { planRoutes } from '../shared/plan.routes';
import { SAMPARA } from './sampara.product';

export default planRoutes({
  product: SAMPARA,
  family: WITH_PARENTS,
  managerRows: ['RmName', 'RmLocation'],
  inCampaign: {},
  asksIncomeProof: false,
});
