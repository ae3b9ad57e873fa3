/*
 * Describes the top-up policy and decides who can buy it: both the eldest member's age and the
 * insured people's relationships with the proposer have to fit.
 */
import { getAgeInYears } from '../../common/fields/dates';
import { listAmountsBetween } from '../../common/fields/money';
import { CLOSEST_FAMILY } from './family';
import { HealthPolicyRecord } from './health.model';

/** The top-up policy, which customers can also buy together with another health policy. */
export const TOP_UP = {
  name: 'VarelTopUp',
  note: 'A second policy on top of this one, with its own sum insured',
  sums: listAmountsBetween(1000000, 9500000, 500000),
} as const;

const MAX_TOP_UP_AGE = 65;

export function canBuyTopUp(
  record: Pick<HealthPolicyRecord, 'calculatePremiumData' | 'insuredDetailsData'>,
  today: Date,
): boolean {
  // An age of exactly 65 still passes. An empty list of people passes the relationship test,
  // because `every` is true for it.
  return (
    getAgeInYears(record.calculatePremiumData.elderMemberDob, today) <= MAX_TOP_UP_AGE &&
    record.insuredDetailsData.every((person) =>
      CLOSEST_FAMILY.includes(person.relationshipWithProposer),
    )
  );
}
