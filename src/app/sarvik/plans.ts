import { YesNo } from '../common/common.model';
import { changesitoindainrupee, formatRupeesShort } from '../common/fields/money';

/** The sum insured of the optional accident cover in each plan, in rupees. */
export const ACCIDENT_SUMS = { Silver: 1000000, Gold: 1500000, Platinum: 2500000 } as const;
export type Plan = keyof typeof ACCIDENT_SUMS;
export const PLANS = Object.keys(ACCIDENT_SUMS) as Plan[];

export interface PersonPlan {
  planType: Plan;
  /** Rupees for each day in hospital. Undefined if a saved quote omits it. */
  dailyBenefit?: number;
  /** Whether the accident cover is chosen. Undefined if a saved quote omits this. */
  isPersonalAccidentOptd?: YesNo;
}

/** Returns for example "Gold, ₹500 a day in hospital, accident cover ₹15 lakh". */
export function describePlan(personPlan: PersonPlan): string {
  const { dailyBenefit, isPersonalAccidentOptd, planType } = personPlan;
  const accidentText = `accident cover ${formatRupeesShort(ACCIDENT_SUMS[planType])}`;
  return [
    planType,
    ...(dailyBenefit ? [`${formatRupeesShort(dailyBenefit)} a day in hospital`] : []),
    ...(isPersonalAccidentOptd === 'Yes' ? [accidentText] : []),
  ].join(', ');
}

/**
 * Returns the request's fields for the accident cover, or none if a saved quote omits the plan or the answer. The saved
 * fields are then sent unchanged.
 */
export function createAccidentCoverFields({ isPersonalAccidentOptd, planType }: PersonPlan) {
  const accidentSum: number | undefined = ACCIDENT_SUMS[planType];
  if (!accidentSum || !isPersonalAccidentOptd) return {};
  const isPersonalAccident = isPersonalAccidentOptd === 'Yes';
  return {
    isPersonalAccidentOptd,
    isPersonalAccident,
    paSumInsured: changesitoindainrupee(accidentSum),
    personalAccidentSumInsured: isPersonalAccident ? accidentSum : 0,
  };
}
