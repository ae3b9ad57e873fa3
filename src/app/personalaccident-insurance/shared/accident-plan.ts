import { InjectionToken } from '@angular/core';
import { Product } from '../../common/product/product';
import { AccidentProduct } from './accident.model';
import { FAMILY_RULES } from './family';
import { CalculatePremiumRequest } from './plan.model';

/** Settings that differ between the personal accident plans. */
export interface AccidentPlan {
  product: Product<CalculatePremiumRequest>;
  familyRules: typeof FAMILY_RULES;
  /** The names under which `bankinfo` stores the name and the location of the bank's relationship manager. */
  managerDetailNames: readonly [name: string, place: string];
  /** Values for the record's `product` if a partner bank sells the plan. */
  bankSaleProductFields: Partial<AccidentProduct>;
  /** Whether people with a high death cover have to prove their income. */
  asksIncomeProof: boolean;
}

/** The plan that is being sold, provided by the plan's routes. */
export const ACCIDENT_PLAN = new InjectionToken<AccidentPlan>('Accident plan');
