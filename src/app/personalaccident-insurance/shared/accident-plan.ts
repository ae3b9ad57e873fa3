import { InjectionToken } from '@angular/core';
import { Product } from '../../common/product/product';
import { AccidentProduct } from './accident.model';
import { FAMILY } from './family';
import { CalculatePremiumRequest } from './plan.model';

/** How the personal accident plans differ. */
export interface AccidentPlan {
  product: Product<CalculatePremiumRequest>;
  family: typeof FAMILY;
  /** Names of the `bankinfo` rows with the relationship manager's name and location. */
  managerRows: readonly [name: string, place: string];
  /** Fields of the record's product that are set if a partner bank sells the plan. */
  campaignProduct: Partial<AccidentProduct>;
  /** Whether people with a high death cover have to prove their income. */
  asksIncomeProof: boolean;
}

/** Provided by the routes of each plan. */
export const ACCIDENT_PLAN = new InjectionToken<AccidentPlan>('Accident plan');
