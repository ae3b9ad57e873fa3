/*
 * Holds the sums insured that a customer can choose and the limits that tie the accident cover to
 * the yearly income. Screens take headings, hints and amounts from one table, and the summary
 * facts are built from the same table. The income checks share one lookup, so they agree on which
 * sums are limited.
 */
import { SUMS as WORDS } from '../../../environments/insurer/travel';
import { formatRupeesShort, listAmountsBetween } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';

export type SumField = 'personalAccidentSI' | 'hospitalCashSI' | 'repatriationMortalSI';

interface SumInsured {
  heading: string;
  hint: string;
  amounts: readonly number[];
}

export const SUMS_INSURED: Readonly<Record<SumField, SumInsured>> = {
  personalAccidentSI: {
    heading: 'Accident cover',
    hint: WORDS.personalAccidentSI,
    amounts: [
      ...listAmountsBetween(100000, 2000000, 100000),
      ...listAmountsBetween(2500000, 10000000, 500000),
    ],
  },
  hospitalCashSI: {
    heading: 'Hospital cash',
    hint: WORDS.hospitalCashSI,
    amounts: [
      ...listAmountsBetween(100000, 500000, 50000),
      ...listAmountsBetween(600000, 1000000, 100000),
    ],
  },
  repatriationMortalSI: {
    heading: 'Return home after a death',
    hint: WORDS.repatriationMortalSI,
    amounts: [20000, 30000, 40000, 50000, 75000, 100000],
  },
};

/**
 * The order of the keys in `SUMS_INSURED` is the order in which the sums are shown.
 */
export const SUM_FIELDS = Object.keys(SUMS_INSURED) as SumField[];

/**
 * A sum that is missing or 0 gives an empty text.
 */
export function createSumInsuredFacts(product: Partial<Record<SumField, number>>): Fact[] {
  return SUM_FIELDS.map((field) => [
    SUMS_INSURED[field].heading,
    product[field] ? formatRupeesShort(product[field]) : '',
  ]);
}

/**
 * Limits for the accident cover. A sum insured between `from` and `to` can be at most `maxIncomeMultiple` times the
 * yearly income.
 */
const INCOME_BANDS = [
  {
    from: 600000,
    to: 5000000,
    maxIncomeMultiple: 5,
    problem:
      'PA cover SI (Rs 6 lakhs to Rs 50 lakhs) cannot be greater than 5 times the Annual income.',
  },
  {
    from: 5500000,
    to: 10000000,
    maxIncomeMultiple: 8,
    problem:
      'PA cover SI (Rs 55 lakhs to Rs 1 crore) cannot be greater than 8 times the Annual income.',
  },
];

/**
 * Both ends of a band are included. A sum below 600000, or between the two bands, has no band and
 * so no income limit.
 */
const findIncomeBand = (sum: number) =>
  INCOME_BANDS.find(({ from, to }) => sum >= from && sum <= to);

export function doesAccidentSumDependOnIncome(sum = 0): boolean {
  return !!findIncomeBand(sum);
}

/**
 * Returns an empty text if the sum is allowed or the income is missing or 0. With an income of
 * 500000, a sum of 3000000 is above 5 × 500000 = 2500000 and gives the problem text, but exactly
 * 2500000 is accepted.
 */
export function getAccidentSumErrorText(sum = 0, income = 0): string {
  const band = findIncomeBand(sum);
  return income && band && sum > band.maxIncomeMultiple * income ? band.problem : '';
}
