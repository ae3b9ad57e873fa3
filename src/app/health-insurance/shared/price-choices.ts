import { YesNo } from '../../common/common.model';
import { rupees } from '../../common/fields/money';
import { Cover, PricedChoice, Term } from '../../common/quote/priced-choice';
import { coversIn, turn } from './covers';
import { takeDates } from './health-price';
import { CalculatePremiumData, HealthPolicyRecord } from './health.model';

/** A choice that is one field of what is priced. */
export function choiceOf<Field extends string, O>(
  field: Field,
  options: readonly O[],
): PricedChoice<{ calculatePremiumData: Partial<Record<Field, string>> }, O> {
  return {
    options: () => options,
    of: ({ calculatePremiumData }) => calculatePremiumData[field] ?? '',
    choose: ({ calculatePremiumData }, option) => {
      calculatePremiumData[field] = option;
    },
  };
}

export const PLANS = ['Classic', 'Supreme', 'Elite'];
export const SUMS_INSURED = [3, 4, 5, 7.5, 10, 15, 20, 25, 30, 50, 75, 100].map(
  (lakh) => lakh * 100000,
);

interface Planned {
  calculatePremiumData: CalculatePremiumData &
    Record<
      'hospitalCashbenefitOpted' | 'supremePlusCoverSelected' | 'elitePlusCoverSelected',
      string
    >;
}

/** Each plan has covers of its own, and its sum insured is chosen anew. */
export function choosePlan({ calculatePremiumData: data }: Planned, plan: string): void {
  data.planType = plan;
  data.sumInsured = '';
  if (plan !== 'Supreme') turn(data, 'supremePlusCoverSelected', false);
  if (plan !== 'Elite') turn(data, 'elitePlusCoverSelected', false);
}

/**
 * The plan, of a product with these covers. It also switches hospital cash off, which can be switched on again beside it: the
 * first form doesn't ask for that.
 */
export function planChoice<R extends Planned>(covers: readonly Cover<R>[]): PricedChoice<R> {
  return {
    ...choiceOf('planType', PLANS),
    choose: (record, plan) => {
      const before = coversIn(covers, record);
      choosePlan(record, plan);
      turn(record.calculatePremiumData, 'hospitalCashbenefitOpted', false);
      const kept = coversIn(covers, record);
      const dropped = before.filter((cover) => !kept.includes(cover));
      return dropped.length ? [`Switched off because of the new plan: ${dropped.join(', ')}`] : [];
    },
  };
}

type Sold = Pick<HealthPolicyRecord, 'calculatePremiumData' | 'isdirectCustomer'>;
type Quoted = Sold & Pick<HealthPolicyRecord, 'premiumQuoteDetails'> & { isVTUOpted?: YesNo };

export function paysInParts({ calculatePremiumData }: Sold): boolean {
  return calculatePremiumData.installmentTerm !== '1';
}

/** Customers who pay in parts buy one year. A partner bank's customers may buy more. */
export function buysOneYear(record: Sold): boolean {
  return paysInParts(record) && record.isdirectCustomer === 'Yes';
}

export const TERM: PricedChoice<Quoted, Term> = {
  ...choiceOf('periodOfInsurance', []),
  options: termsOf,
};

/**
 * The prices of one, two and three years come at once; a saved quote has only one of them. Without any, the chosen term has
 * none.
 */
function termsOf(record: Quoted): readonly Term[] {
  const quotes = record.premiumQuoteDetails;
  const prices = quotes.length > 1 ? quotes.map(({ finalPremium }) => finalPremium) : [];
  const terms = termsAt(prices, paysInParts(record), perDay(record));
  return terms.map((term, at) => {
    if (at && buysOneYear(record)) return { years: term.years, note: 'one payment only' };
    const isOther = term.years !== record.calculatePremiumData.periodOfInsurance;
    return quotes.length || !isOther ? term : { ...term, onRequest: true };
  });
}

/** The policy runs as long as the chosen term. */
export const TERM_WITH_DATES: PricedChoice<Quoted, Term> = {
  ...TERM,
  choose: (record, years) => {
    TERM.choose(record, years);
    takeDates(record);
  },
};

/** The terms that health products have. Either all have prices, or none. `daily`: of one year, before taxes. */
export function termsAt(prices: readonly number[], inParts: boolean, daily: number): Term[] {
  return ['1', '2', '3'].map((years, at) => ({
    years,
    price: prices[at],
    note: prices.length ? noteOn(prices, at, inParts, daily) : '',
  }));
}

/** What one year costs a day, and what is saved by buying more years at once. */
function noteOn(prices: readonly number[], at: number, inParts: boolean, daily: number): string {
  if (inParts) return 'each payment';
  if (at === 0) return daily ? `${rupees(daily)} a day + tax` : '';
  const saved = Math.round(prices[0] * (at + 1) - prices[at]);
  return saved > 0 ? `Save ${rupees(saved)}` : '';
}

/** One year's premium a day, before taxes. It says nothing about a price that holds a top-up: then 0. */
function perDay({ isVTUOpted, premiumQuoteDetails: [oneYear] }: Quoted): number {
  if (isVTUOpted === 'Yes') return 0;
  return Math.round((oneYear?.basePremiumwithHospitalCashCover ?? 0) / 365);
}

/**
 * How many payments a year. Paying in parts can rule out the longer term: back at one payment, it is as
 * it was.
 */
export function paymentsChoice(): PricedChoice<Sold> {
  const payments = choiceOf('installmentTerm', ['1', '2', '4', '12']);
  let years = '';
  return {
    ...payments,
    choose: (record, option) => {
      const { calculatePremiumData: data } = record;
      if (!paysInParts(record)) years = data.periodOfInsurance ?? '';
      else if (option === '1' && years && buysOneYear(record)) data.periodOfInsurance = years;
      payments.choose(record, option);
    },
  };
}
