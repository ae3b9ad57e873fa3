/*
 * Checks which sums insured, incomes and occupations the rules accept for each kind of agent. The
 * kind follows from the agent ID alone. An accepted value yields an empty string and a refused one
 * yields an error text, so the tests try values on both sides of a limit, such as 249,999 and
 * 250,000.
 */
import {
  formatOccupation,
  getIncomeError,
  getMaxSumWithoutTaxReturn,
  getOccupationsForAgent,
  getSumInsuredError,
  RISKIEST_OCCUPATION,
} from './sums';

const AGENT = 'VM318204';
const AT_POINT_OF_SALE = 'PO318822';
const FINANCE = 'qg318530';

// A sum must lie in a range and be a multiple of its step: 275,000 leaves a remainder of 25,000
// with a step of 50,000, so only agents with a step of 1 can sell it.
it.each([
  [AGENT, [], [250000, 300000, 10000000, 15000000], [249999, 275000, 12000000, 55000000]],
  [AT_POINT_OF_SALE, [], [275000, 5000000, 15000000], [249999, 5050000, 6000000]],
  ['po318822', [], [300000, 6000000], [275000]], // no agent at a point of sale: the mark must be in capitals
  [FINANCE, [], [250000, 275000, 7777777], [0, 12000000]],
  [FINANCE, ['Teacher', RISKIEST_OCCUPATION], [250000, 500000], [550000, 15000000]],
  [AGENT, [RISKIEST_OCCUPATION], [550000], []],
])(
  'lets agent %s sell to %j the sums %j, but not %j',
  (agent, occupations, allowedSums, refusedSums) => {
    expect(allowedSums.map((sum) => getSumInsuredError(sum, agent, occupations))).toEqual(
      allowedSums.map(() => ''),
    );
    for (const sum of refusedSums)
      expect(getSumInsuredError(sum, agent, occupations)).toMatch(/^Enter an amount of ₹2.5 lakh/);
  },
);

it('lists the allowed sums in the error', () => {
  expect(getSumInsuredError(1, AGENT)).toBe(
    'Enter an amount of ₹2.5 lakh to ₹1 crore in steps of ₹50,000, or ₹1.5 crore to ₹5 crore in steps of ₹50 lakh',
  );
});

it.each([
  [5000000, 1000000, 999999],
  [10000000, 1250000, 1249999],
  [20000000, 2000000, 1999999],
])('for a sum of %i, requires an income of %i', (sum, minIncome, tooLow) => {
  // The negation turns an error text into false: 5 times 999,999 is 4,999,995, which is less than
  // the sum.
  expect([getIncomeError(sum, minIncome), !getIncomeError(sum, tooLow)]).toEqual(['', false]);
});

it('adapts occupations and the limit for income proofs to the kind of agent', () => {
  const groups = ['I', 'II', 'III', 'IV'].map((group) => `OTHERS- RISK GROUP ${group}`);
  const names = ['Teacher', ...groups, 'OTHERS'];
  // The filter looks for "OTHERS- RISK GROUP II" anywhere in a name, which drops group III as well
  // but keeps IV.
  expect(getOccupationsForAgent(names, FINANCE)).toEqual([
    'OTHERS',
    groups[0],
    groups[3],
    'Teacher',
  ]);
  expect(getOccupationsForAgent(names, AGENT)).toEqual([...groups, 'Teacher']);
  expect([getMaxSumWithoutTaxReturn(AGENT), getMaxSumWithoutTaxReturn(FINANCE)]).toEqual([
    2500000, 4000000,
  ]);
});

it.each([
  ['OTHERS- RISK GROUP II', 'Other occupation, risk group II'],
  ['OTHERS', 'Other occupation'],
  ['Police officer', 'Police officer'],
])('shows "%s" as "%s"', (occupation, expectedText) => {
  expect(formatOccupation(occupation)).toBe(expectedText);
});
