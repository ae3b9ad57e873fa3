/*
 * Builds the routes of Sampara, which asks for no proof of income and sets no product fields in
 * bank sales.
 */
import { FAMILY_WITH_PARENTS } from '../shared/family';
import { createPlanRoutes } from '../shared/plan.routes';
import { SAMPARA } from './sampara.product';

export default createPlanRoutes({
  product: SAMPARA,
  familyRules: FAMILY_WITH_PARENTS,
  managerDetailNames: ['RmName', 'RmLocation'],
  bankSaleProductFields: {},
  asksIncomeProof: false,
});
