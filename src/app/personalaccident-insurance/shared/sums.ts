import { environment } from '../../../environments/environment';
import { rupees, rupeesInWords, sumsBetween } from '../../common/fields/money';
import { isAgentOf } from '../../common/session/partners';

const LAKH = 100000;
const CRORE = 100 * LAKH;
const LEAST = 2.5 * LAKH;

/** What the slider offers; more is typed. */
export const SUMS = sumsBetween(LEAST, 10 * LAKH, 50000);

/** Some risky jobs are called so, and insured for less by the group's finance company. */
export const RISKIEST = 'OTHERS- RISK GROUP IV';

/** "OTHERS- RISK GROUP II" as people read it; all other occupations as they are. */
export function occupationInWords(occupation: string): string {
  const [, group] = /^OTHERS- RISK GROUP (\w+)$/.exec(occupation) ?? [];
  if (group) return `Other occupation, risk group ${group}`;
  return occupation === 'OTHERS' ? 'Other occupation' : occupation;
}

type Band = readonly [from: number, to: number, step: number];
const LARGE: Band = [1.5 * CRORE, 5 * CRORE, 50 * LAKH];

/** An agent at a point of sale has capitals in their mark, others may have these letters by chance. */
function bandsFor(agentId: string, occupations: readonly string[]): readonly Band[] {
  if (isAgentOf('groupCompany', agentId)) {
    return occupations.includes(RISKIEST) ? [[LEAST, 5 * LAKH, 1]] : [[LEAST, CRORE, 1], LARGE];
  }
  return agentId.includes(environment.agentMarks.pointOfSale)
    ? [[LEAST, 50 * LAKH, 1], LARGE]
    : [[LEAST, CRORE, 50000], LARGE];
}

/** Which sums this agent may sell to people with these occupations; '' for one of them. */
export function sumProblem(sum: number, agentId = '', occupations: readonly string[] = []): string {
  const bands = bandsFor(agentId, occupations);
  if (bands.some(([from, to, step]) => sum >= from && sum <= to && sum % step === 0)) return '';
  const told = bands.map(([from, to, step]) => {
    const steps = step > 1 ? ` in steps of ${rupeesInWords(step)}` : '';
    return `${rupeesInWords(from)} to ${rupeesInWords(to)}${steps}`;
  });
  return `Enter an amount of ${told.join(', or ')}`;
}

/** The sum insured is at most so many times the yearly income. */
export function incomeProblem(sum: number, income: number): string {
  const times = sum <= 50 * LAKH ? 5 : sum <= CRORE ? 8 : 10;
  return income * times >= sum
    ? ''
    : `Given Sum Insured / Annual Income not allowed. For this sum insured, the income must be at least ${rupees(Math.ceil(sum / times))} a year`;
}

/** Above it, the income has to be proven. */
export function provenFrom(agentId = ''): number {
  return (isAgentOf('groupCompany', agentId) ? 40 : 25) * LAKH;
}

/** The occupations that an agent may choose from. */
export function occupationsFor(names: readonly string[], agentId = ''): readonly string[] {
  return names
    .filter((name) =>
      isAgentOf('groupCompany', agentId)
        ? !name.includes('OTHERS- RISK GROUP II')
        : name !== 'OTHERS',
    )
    .sort();
}
