import { InjectionToken } from '@angular/core';
import { Product } from '../../common/product/product';
import { AccidentProduct } from './accident.model';
import { FAMILY } from './family';
import { CalculatePremiumRequest } from './plan.model';

/** In what the personal accident plans differ. */
export interface AccidentPlan {
  product: Product<CalculatePremiumRequest>;
  family: typeof FAMILY;
  /** How the bank's back end calls the manager's name and place. */
  managerRows: readonly [name: string, place: string];
  /** What its record says when a partner bank sells it. */
  campaignProduct: Partial<AccidentProduct>;
  /** People with a high death cover have to prove their income. */
  asksIncomeProof: boolean;
}

/** The route of a plan provides it. */
export const ACCIDENT_PLAN = new InjectionToken<AccidentPlan>('Accident plan');
