import { FAMILY } from '../shared/family';
import { INDIVIDUAL_PRODUCT_NAME, INDIVIDUAL_YEARS } from '../shared/plan.model';
import { createPlanRoutes } from '../shared/plan.routes';
import { INDIVIDUAL_PA } from './individual-pa.product';

export default createPlanRoutes({
  product: INDIVIDUAL_PA,
  family: FAMILY,
  managerRows: ['RM Name', 'RM Location'],
  campaignProduct: { productName: INDIVIDUAL_PRODUCT_NAME, periodOfInsurance: INDIVIDUAL_YEARS },
  asksIncomeProof: true,
});
