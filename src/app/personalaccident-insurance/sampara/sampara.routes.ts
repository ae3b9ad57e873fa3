import { CLOSEST_FAMILY } from '../shared/plan.model';
import { planRoutes } from '../shared/plan.routes';
import { SAMPARA } from './sampara.product';

export default planRoutes({
  product: SAMPARA,
  relations: CLOSEST_FAMILY.slice(1),
  managerRows: ['RmName', 'RmLocation'],
  inCampaign: {},
  asksIncomeProof: false,
});
