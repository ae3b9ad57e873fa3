import { environment } from '../../../environments/environment';
import { formatRupees, formatRupeesShort, listAmountsBetween } from '../../common/fields/money';
import { isAgentIdOfPartner } from '../../common/session/partners';

const LAKH = 100000;
const CRORE = 100 * LAKH;
const MIN_SUM = 2.5 * LAKH;

/** The sums insured on the slider. Users can type higher sums into the field below it. */
export const SUMS_INSURED = listAmountsBetween(MIN_SUM, 10 * LAKH, 50000);

/**
 * The occupation with the highest risk. Agents of the group's finance company can sell only low sums to people with
 * this occupation.
 */
export const RISKIEST_OCCUPATION = 'OTHERS- RISK GROUP IV';

/** Returns the occupation for the screen, for example "Other occupation, risk group II" for "OTHERS- RISK GROUP II". */
export function formatOccupation(occupation: string): string {
  const [, group] = /^OTHERS- RISK GROUP (\w+)$/.exec(occupation) ?? [];
  if (group) return `Other occupation, risk group ${group}`;
  return occupation === 'OTHERS' ? 'Other occupation' : occupation;
}

type SumRange = readonly [from: number, to: number, step: number];
const LARGE_SUMS: SumRange = [1.5 * CRORE, 5 * CRORE, 50 * LAKH];

/**
 * Returns the ranges of sums insured that the agent can sell. The ID of a point-of-sale agent contains
 * `agentMarks.pointOfSale`, in exactly this spelling.
 */
function getAllowedSumRanges(agentId: string, occupations: readonly string[]): readonly SumRange[] {
  if (isAgentIdOfPartner('groupCompany', agentId)) {
    return occupations.includes(RISKIEST_OCCUPATION)
      ? [[MIN_SUM, 5 * LAKH, 1]]
      : [[MIN_SUM, CRORE, 1], LARGE_SUMS];
  }
  return agentId.includes(environment.agentMarks.pointOfSale)
    ? [[MIN_SUM, 50 * LAKH, 1], LARGE_SUMS]
    : [[MIN_SUM, CRORE, 50000], LARGE_SUMS];
}

export function getSumInsuredError(
  sumInsured: number,
  agentId = '',
  occupations: readonly string[] = [],
): string {
  const allowedRanges = getAllowedSumRanges(agentId, occupations);
  if (
    allowedRanges.some(
      ([from, to, step]) => sumInsured >= from && sumInsured <= to && sumInsured % step === 0,
    )
  )
    return '';
  const ranges = allowedRanges.map(([from, to, step]) => {
    const steps = step > 1 ? ` in steps of ${formatRupeesShort(step)}` : '';
    return `${formatRupeesShort(from)} to ${formatRupeesShort(to)}${steps}`;
  });
  return `Enter an amount of ${ranges.join(', or ')}`;
}

export function getIncomeError(sumInsured: number, yearlyIncome: number): string {
  const maxIncomeMultiple = sumInsured <= 50 * LAKH ? 5 : sumInsured <= CRORE ? 8 : 10;
  return yearlyIncome * maxIncomeMultiple >= sumInsured
    ? ''
    : `Given Sum Insured / Annual Income not allowed. For this sum insured, the income must be at least ${formatRupees(Math.ceil(sumInsured / maxIncomeMultiple))} a year`;
}

/** Returns the highest sum insured that requires no income tax return. */
export function getMaxSumWithoutTaxReturn(agentId = ''): number {
  return (isAgentIdOfPartner('groupCompany', agentId) ? 40 : 25) * LAKH;
}

export function getOccupationsForAgent(
  allOccupations: readonly string[],
  agentId = '',
): readonly string[] {
  return allOccupations
    .filter((name) =>
      isAgentIdOfPartner('groupCompany', agentId)
        ? !name.includes('OTHERS- RISK GROUP II')
        : name !== 'OTHERS',
    )
    .sort();
}
