import type { DevazuPolicyModel } from '../../src/app/health-insurance/devazu/devazu.model';
import { ageOf, readDate } from '../dates';
import { stateOf, zoneOf } from '../places';
import { paise } from '../quotes/money';

/** Yearly price in rupees of the eldest member for a sum insured of 5 lakh, by age. */
const RATES: readonly [upTo: number, rate: number][] = [
  [25, 2100],
  [35, 2600],
  [45, 3400],
  [55, 4430],
  [65, 6900],
  [75, 10400],
];
export const OLDEST = RATES.at(-1)![0];
const PLANS: Record<string, number> = { Classic: 1, Supreme: 1.2, Elite: 1.5 };
const ZONES = { 'Zone 1': 1, 'Zone 2': 0.94, '': 0.88 };
const TERMS = { 1: 1, 2: 0.96, 3: 0.92 };
const SMOKER = 1.07;
const INSTALMENTS = 1.03;

/** What each cover adds in a year. */
const COVERS = {
  hospitalCashbenefitOpted: 1150,
  consumableItemsCoverageOpted: 490,
  internationalTreatmentOpted: 2240,
  opttopupOpted: 980,
  supremePlusCoverSelected: 1680,
  elitePlusCoverSelected: 2350,
};
const WELLNESS_EACH = 410;

export const TOP_UP_SUMS = Array.from({ length: 18 }, (_, step) => 1000000 + step * 500000);

export type Term = keyof typeof TERMS;
export type TermPrice = ReturnType<typeof priceOf>;

/** The price of one policy period, as the service tells it. */
export function priceOf(record: DevazuPolicyModel, years: Term) {
  const data = record.calculatePremiumData;
  const members = record.insuredDetailsData;
  const age = ageOf(readDate(data.elderMemberDob)!);
  const state = homeState(record);

  const children = members.filter(isChild).length;
  const family = 1 + 0.6 * (members.length - children - 1) + 0.2 * children;
  const size = (Number(data.sumInsured) / 500000) ** 0.4;
  let year = rateAt(age) * family * size * PLANS[data.planType] * ZONES[zoneOf(state)];
  if (members.some(({ lifestyleDetails }) => lifestyleDetails?.smoking === 'Yes')) year *= SMOKER;
  if (isOn(data.isVoluntaryCoPaymentSelected)) year *= 1 - data.voluntaryCoPaymentPercentage / 100;
  for (const [cover, price] of Object.entries(COVERS)) {
    if (isOn(data[cover as keyof typeof COVERS])) year += price;
  }
  const wellness = members.filter((one) => isOn(one.isHealthNWellnessBenefitCoverageSelected));
  year += WELLNESS_EACH * wellness.length;

  const instalments = Number(data.installmentTerm);
  const term = instalments > 1 ? (year / instalments) * INSTALMENTS : year * years;
  const base = paise(term * TERMS[years]);
  const taxes = taxesOn(base, state);
  return {
    finalPremium: paise(Object.values(taxes).reduce((sum, tax) => sum + tax, base)),
    basePremiumwithHospitalCashCover: base,
    ...taxes,
    installmentTerm: instalments,
    ...(record.isVTUOpted === 'Yes' && {
      vtuSumInsuredPremiums: topUpPrices(Number(data.vtuSumInsured), age, years),
    }),
  };
}

/** The top-up is priced apart: `finalPremium` leaves it out. */
export function withTopUp({ finalPremium, vtuSumInsuredPremiums = {} }: TermPrice): number {
  return paise(finalPremium + Math.max(0, ...Object.values(vtuSumInsuredPremiums)));
}

/** The proposer's state, or that of the city chosen for the price. */
export function homeState({ proposerDetailsData, calculatePremiumData }: DevazuPolicyModel) {
  return proposerDetailsData.state || stateOf(calculatePremiumData.city ?? '') || '';
}

export function isChild({ relationshipWithProposer }: { relationshipWithProposer: string }) {
  return ['Son', 'Daughter'].includes(relationshipWithProposer);
}

/** Cover switches are "on" before the first price and "Yes" after it; saved quotes say "Y". */
export function isOn(value: string | undefined): boolean {
  return ['on', 'Yes', 'Y'].includes(value ?? '');
}

/** Of the eldest member, for a year and a sum insured of 5 lakh. */
export function rateAt(age: number): number {
  return RATES.find(([upTo]) => age <= upTo)![1];
}

/** VarelTopUp for one family, above a deductible of 2 lakh. */
export function topUpPrice(sum: number, age: number, years: Term): number {
  return rateAt(age) * 0.3 * (sum / 1000000) ** 0.5 * years * TERMS[years];
}

/** Only the chosen sum has a price. */
function topUpPrices(chosen: number, age: number, years: Term): Record<string, number> {
  const price = paise(topUpPrice(chosen, age, years));
  return Object.fromEntries(TOP_UP_SUMS.map((sum) => [sum, sum === chosen ? price : 0]));
}

/** The insurer sits in Maharashtra: elsewhere the tax is an interstate one. */
export function taxesOn(base: number, state: string) {
  const tax = (percent: number) => paise((base * percent) / 100);
  const none = { CGST: 0, SGST: 0, IGST: 0, UTGST: 0, KERALA_FLOOD_CESS: 0 };
  if (state === 'Maharashtra') return { ...none, CGST: tax(9), SGST: tax(9) };
  if (state === 'Chandigarh') return { ...none, CGST: tax(9), UTGST: tax(9) };
  if (state === 'Kerala') return { ...none, IGST: tax(18), KERALA_FLOOD_CESS: tax(1) };
  return { ...none, IGST: tax(18) };
}
