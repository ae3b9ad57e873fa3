/*
 * Builds the routes that sell the individual accident plan, with the shared family rules.
 */
import { FAMILY_RULES } from '../shared/family';
import { INDIVIDUAL_PRODUCT_NAME, INDIVIDUAL_TERM_IN_YEARS } from '../shared/plan.model';
import { createPlanRoutes } from '../shared/plan.routes';
import { INDIVIDUAL_PA } from './individual-pa.product';

/**
 * In a sale by a partner bank, the record's `product` also gets this name and term.
 */
export default createPlanRoutes({
  product: INDIVIDUAL_PA,
  familyRules: FAMILY_RULES,
  managerDetailNames: ['RM Name', 'RM Location'],
  bankSaleProductFields: {
    productName: INDIVIDUAL_PRODUCT_NAME,
    periodOfInsurance: INDIVIDUAL_TERM_IN_YEARS,
  },
  asksIncomeProof: true,
});
