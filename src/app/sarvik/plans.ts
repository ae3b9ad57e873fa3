import { YesNo } from '../common/common.model';
import { changesitoindainrupee, formatRupeesShort } from '../common/fields/money';

/** What each plan pays after an accident, to those who take that cover. */
export const ACCIDENT_SUMS = { Silver: 1000000, Gold: 1500000, Platinum: 2500000 } as const;
export type Plan = keyof typeof ACCIDENT_SUMS;
export const PLANS = Object.keys(ACCIDENT_SUMS) as Plan[];

/** What somebody has chosen. */
export interface PersonPlan {
  planType: Plan;
  /** In rupees, for each day in hospital. Missing where a saved quote keeps it to itself, as the next one. */
  dailyBenefit?: number;
  /** The accident cover is taken. */
  isPersonalAccidentOptd?: YesNo;
}

/** "Gold, ₹500 a day in hospital, accident cover ₹15 lakh" */
export function planText(personPlan: PersonPlan): string {
  const { dailyBenefit, isPersonalAccidentOptd, planType } = personPlan;
  const accidentText = `accident cover ${formatRupeesShort(ACCIDENT_SUMS[planType])}`;
  return [
    planType,
    ...(dailyBenefit ? [`${formatRupeesShort(dailyBenefit)} a day in hospital`] : []),
    ...(isPersonalAccidentOptd === 'Yes' ? [accidentText] : []),
  ].join(', ');
}

/** The back end is told of the accident cover in four fields. Unless the plan and the choice are known, they go back as they came. */
export function accidentFields({ isPersonalAccidentOptd, planType }: PersonPlan) {
  const sum: number | undefined = ACCIDENT_SUMS[planType];
  if (!sum || !isPersonalAccidentOptd) return {};
  const isPersonalAccident = isPersonalAccidentOptd === 'Yes';
  return {
    isPersonalAccidentOptd,
    isPersonalAccident,
    paSumInsured: changesitoindainrupee(sum),
    personalAccidentSumInsured: isPersonalAccident ? sum : 0,
  };
}
