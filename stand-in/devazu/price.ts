/*
 * Prices a family's health policy for one term, and the optional top-up beside it. `priceOf`
 * builds a yearly amount from age, family, sum insured, plan and zone, then turns it into the
 * premium for the term and adds taxes. The top-up stays in a table of its own,
 * `vtuSumInsuredPremiums`, until `withTopUp` adds it to `finalPremium`. Nothing is stored between
 * calls.
 */
import type { DevazuPolicyModel } from '../../src/app/health-insurance/devazu/devazu.model';
import type { PremiumQuoteDetails } from '../../src/app/health-insurance/shared/health.model';
import { ageOf, readDate } from '../dates';
import { homeState } from '../quotes/health-quotes';
import {
  isOn,
  netPremium,
  rateAt,
  Term,
  TOP_UP_SUMS,
  topUpPrice,
  withTaxes,
  zoneFactor,
} from '../quotes/health-rates';
import { paise } from '../quotes/money';
import { isChild } from '../quotes/people';

/**
 * Factors on the yearly price. A plan type needs an entry here, because a missing factor would
 * turn the price into NaN.
 */
const PLANS: Record<string, number> = { Classic: 1, Supreme: 1.2, Elite: 1.5 };
const SMOKER = 1.07;

/** The price of each cover in rupees a year. */
const COVERS = {
  hospitalCashbenefitOpted: 1150,
  consumableItemsCoverageOpted: 490,
  internationalTreatmentOpted: 2240,
  opttopupOpted: 980,
  supremePlusCoverSelected: 1680,
  elitePlusCoverSelected: 2350,
};
const WELLNESS_EACH = 410;
const TOP_UP_FOR_STAFF = 0.9;
const TOP_UP_WITH_DISEASES = 1.35;

/** Returns the price for a term of this many years, in the format of the replies. */
export function priceOf(record: DevazuPolicyModel, years: Term) {
  const data = record.calculatePremiumData;
  const members = record.insuredDetailsData;
  const age = ageOf(readDate(data.elderMemberDob)!);
  const state = homeState(record);

  const children = members.filter(isChild).length;
  // The first adult counts 1, each further adult 0.6 and each child 0.2. Two adults with two
  // children give 1 + 0.6 + 0.4 = 2.
  const family = 1 + 0.6 * (members.length - children - 1) + 0.2 * children;
  // The price grows more slowly than the sum: 500000 gives 1, and twice as much gives only about
  // 1.32.
  const size = (Number(data.sumInsured) / 500000) ** 0.4;
  let year = rateAt(age) * family * size * PLANS[data.planType] * zoneFactor(state);
  // Charged once, however many members smoke.
  if (members.some(({ lifestyleDetails }) => lifestyleDetails?.smoking === 'Yes')) year *= SMOKER;
  if (isOn(data.isVoluntaryCoPaymentSelected)) year *= 1 - data.voluntaryCoPaymentPercentage / 100;
  // Covers are flat amounts for the whole policy. They are added after the factors, so neither age
  // nor co-payment changes them.
  for (const [cover, price] of Object.entries(COVERS)) {
    if (isOn(data[cover as keyof typeof COVERS])) year += price;
  }
  // Unlike the covers above, this one is paid for each member who chose it.
  const wellness = members.filter((one) => isOn(one.isHealthNWellnessBenefitCoverageSelected));
  year += WELLNESS_EACH * wellness.length;

  const instalments = Number(data.installmentTerm);
  const base = netPremium(year, years, instalments);
  return {
    ...withTaxes(base, state),
    basePremiumwithHospitalCashCover: base,
    installmentTerm: instalments,
    ...(record.isVTUOpted === 'Yes' && {
      vtuSumInsuredPremiums: topUpPrices(data, age, years),
    }),
  };
}

type Priced = Pick<PremiumQuoteDetails, 'finalPremium' | 'vtuSumInsuredPremiums'>;

/** Returns the price with the top-up. `finalPremium` is the price without the top-up. */
export function withTopUp(price: Priced): number {
  const { finalPremium, vtuSumInsuredPremiums = {} } = price;
  // At most one entry of the table is above 0, so the maximum is the chosen top-up. Without a
  // table the maximum is 0 and the price stays as it is.
  return paise(finalPremium + Math.max(0, ...Object.values(vtuSumInsuredPremiums)));
}

/** Returns the top-up's price for each sum insured. It is 0 for all sums except the chosen one. */
function topUpPrices(
  data: DevazuPolicyModel['calculatePremiumData'],
  age: number,
  years: Term,
): Record<string, number> {
  const chosen = Number(data.vtuSumInsured);
  const staff = isOn(data.vtuIsKVEmployee) ? TOP_UP_FOR_STAFF : 1;
  const diseases = isOn(data.vtuOptionalCoveragePEDOpted) ? TOP_UP_WITH_DISEASES : 1;
  // Both factors can apply together: 0.9 * 1.35 = 1.215 times the normal price.
  const price = paise(topUpPrice(chosen, age, years) * staff * diseases);
  return Object.fromEntries(TOP_UP_SUMS.map((sum) => [sum, sum === chosen ? price : 0]));
}
