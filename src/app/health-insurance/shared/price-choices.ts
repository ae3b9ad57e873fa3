import { YesNo } from '../../common/common.model';
import { formatRupees } from '../../common/fields/money';
import { Cover, PricedChoice, Term } from '../../common/quote/priced-choice';
import { listChosenCoverTexts, setSwitch } from './covers';
import { applyChosenTermDates } from './health-price';
import { CalculatePremiumData, HealthPolicyRecord } from './health.model';

export function createChoiceForField<Field extends string, O>(
  field: Field,
  options: readonly O[],
): PricedChoice<{ calculatePremiumData: Partial<Record<Field, string>> }, O> {
  return {
    options: () => options,
    selection: ({ calculatePremiumData }) => calculatePremiumData[field] ?? '',
    choose: ({ calculatePremiumData }, option) => {
      calculatePremiumData[field] = option;
    },
  };
}

export const PLANS = ['Classic', 'Supreme', 'Elite'];
export const SUMS_INSURED = [3, 4, 5, 7.5, 10, 15, 20, 25, 30, 50, 75, 100].map(
  (lakh) => lakh * 100000,
);

interface RecordWithPlan {
  calculatePremiumData: CalculatePremiumData &
    Record<
      'hospitalCashbenefitOpted' | 'supremePlusCoverSelected' | 'elitePlusCoverSelected',
      string
    >;
}

export function changePlanAndDependentFields(
  { calculatePremiumData: premiumData }: RecordWithPlan,
  plan: string,
): void {
  premiumData.planType = plan;
  premiumData.sumInsured = '';
  if (plan !== 'Supreme') setSwitch(premiumData, 'supremePlusCoverSelected', false);
  if (plan !== 'Elite') setSwitch(premiumData, 'elitePlusCoverSelected', false);
}

/** Returns the choice of a plan. A new plan switches off hospital cash, which the user can then switch on again. */
export function createPlanChoice<R extends RecordWithPlan>(
  covers: readonly Cover<R>[],
): PricedChoice<R> {
  return {
    ...createChoiceForField('planType', PLANS),
    choose: (record, plan) => {
      const coversBefore = listChosenCoverTexts(covers, record);
      changePlanAndDependentFields(record, plan);
      setSwitch(record.calculatePremiumData, 'hospitalCashbenefitOpted', false);
      const keptCovers = listChosenCoverTexts(covers, record);
      const droppedCovers = coversBefore.filter((cover) => !keptCovers.includes(cover));
      return droppedCovers.length
        ? [`Switched off because of the new plan: ${droppedCovers.join(', ')}`]
        : [];
    },
  };
}

type RecordWithPayments = Pick<HealthPolicyRecord, 'calculatePremiumData' | 'isdirectCustomer'>;
type PricedRecord = RecordWithPayments &
  Pick<HealthPolicyRecord, 'premiumQuoteDetails'> & { isVTUOpted?: YesNo };

export function paysInInstalments({ calculatePremiumData }: RecordWithPayments): boolean {
  return calculatePremiumData.installmentTerm !== '1';
}

/**
 * Whether the customer can only buy a term of one year. This applies to direct customers who pay in instalments, but
 * not to a partner bank's customers.
 */
export function isTermLimitedToOneYear(record: RecordWithPayments): boolean {
  return paysInInstalments(record) && record.isdirectCustomer === 'Yes';
}

export const TERM_CHOICE: PricedChoice<PricedRecord, Term> = {
  ...createChoiceForField('periodOfInsurance', []),
  options: listTermOptions,
};

/**
 * Returns the terms that the user can choose from. A saved quote has the price of only one term, so no prices are
 * shown. A record without any price means that the chosen term isn't available. The app then requests a price when the
 * user chooses another term.
 */
function listTermOptions(record: PricedRecord): readonly Term[] {
  const priceDetails = record.premiumQuoteDetails;
  const prices =
    priceDetails.length > 1 ? priceDetails.map(({ finalPremium }) => finalPremium) : [];
  const terms = createTermOptions(prices, paysInInstalments(record), getPremiumPerDay(record));
  return terms.map((term, index) => {
    if (index && isTermLimitedToOneYear(record))
      return { years: term.years, note: 'one payment only' };
    const isOtherTerm = term.years !== record.calculatePremiumData.periodOfInsurance;
    return priceDetails.length || !isOtherTerm ? term : { ...term, isPricedOnRequest: true };
  });
}

export const TERM_CHOICE_WITH_DATES: PricedChoice<PricedRecord, Term> = {
  ...TERM_CHOICE,
  choose: (record, years) => {
    TERM_CHOICE.choose(record, years);
    applyChosenTermDates(record);
  },
};

/**
 * `prices`: the price of each term, or [] if a price is unknown. `dailyPremium`: the price per day for one year, before
 * taxes.
 */
export function createTermOptions(
  prices: readonly number[],
  isPaidInInstalments: boolean,
  dailyPremium: number,
): Term[] {
  return ['1', '2', '3'].map((years, index) => ({
    years,
    price: prices[index],
    note: prices.length ? getTermPriceNote(prices, index, isPaidInInstalments, dailyPremium) : '',
  }));
}

/** Returns the note for a term's price, such as "₹3 a day + tax" for one year or "Save ₹10" for a longer term. */
function getTermPriceNote(
  prices: readonly number[],
  index: number,
  isPaidInInstalments: boolean,
  dailyPremium: number,
): string {
  if (isPaidInInstalments) return 'each payment';
  if (index === 0) return dailyPremium ? `${formatRupees(dailyPremium)} a day + tax` : '';
  const savings = Math.round(prices[0] * (index + 1) - prices[index]);
  return savings > 0 ? `Save ${formatRupees(savings)}` : '';
}

/**
 * Returns the price per day for one year, before taxes. Returns 0 if there is a top-up, because the base premium
 * doesn't include it.
 */
function getPremiumPerDay({
  isVTUOpted,
  premiumQuoteDetails: [oneYearPrice],
}: PricedRecord): number {
  if (isVTUOpted === 'Yes') return 0;
  return Math.round((oneYearPrice?.basePremiumwithHospitalCashCover ?? 0) / 365);
}

/**
 * Returns the choice of the number of payments a year. Instalments can limit the term to one year. When the user goes
 * back to a single payment, the longer term is restored.
 */
export function createPaymentsPerYearChoice(): PricedChoice<RecordWithPayments> {
  const installmentChoice = createChoiceForField('installmentTerm', ['1', '2', '4', '12']);
  let termBeforeInstalments = '';
  return {
    ...installmentChoice,
    choose: (record, paymentsPerYear) => {
      const { calculatePremiumData: premiumData } = record;
      if (!paysInInstalments(record)) termBeforeInstalments = premiumData.periodOfInsurance ?? '';
      else if (paymentsPerYear === '1' && termBeforeInstalments && isTermLimitedToOneYear(record))
        premiumData.periodOfInsurance = termBeforeInstalments;
      installmentChoice.choose(record, paymentsPerYear);
    },
  };
}
