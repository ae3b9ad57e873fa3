import { zoneOf } from '../places';
import { paise } from './money';

/** Yearly price in rupees by the age of the eldest member, for a sum insured of 5 lakh. */
const RATES: readonly [upTo: number, rate: number][] = [
  [25, 2100],
  [35, 2600],
  [45, 3400],
  [55, 4430],
  [65, 6900],
  [75, 10400],
];
export const OLDEST = RATES.at(-1)![0];
const ZONES = { 'Zone 1': 1, 'Zone 2': 0.94, '': 0.88 };
/** Factor for the yearly price, by the term of the policy in years. */
const LONGER = { 1: 1, 2: 0.96, 3: 0.92 };
/** Factor for the yearly price if it is paid in instalments. */
const INSTALMENTS = 1.03;

export type Term = keyof typeof LONGER;
export const TERMS: readonly Term[] = [1, 2, 3];
export const TOP_UP_SUMS = Array.from({ length: 18 }, (_, step) => 1000000 + step * 500000);

/**
 * Returns the yearly price for a person of this age. People over 75 pay as much as people of 75.
 */
export function rateAt(age: number): number {
  const [, rate] = RATES.find(([upTo]) => age <= upTo) ?? RATES.at(-1)!;
  return rate;
}

export function zoneFactor(state: string): number {
  return ZONES[zoneOf(state)];
}

/**
 * Returns the price of the whole term or, with instalments, the amount of one instalment. Taxes
 * aren't included.
 */
export function netPremium(year: number, years: Term, instalments: number): number {
  const term = instalments > 1 ? (year / instalments) * INSTALMENTS : year * years;
  return paise(term * LONGER[years]);
}

/** Returns the price of VarelTopUp for the whole term, with a deductible of 2 lakh. */
export function topUpPrice(sum: number, age: number, years: Term): number {
  return rateAt(age) * 0.3 * (sum / 1000000) ** 0.5 * years * LONGER[years];
}

/**
 * Whether an optional cover was chosen. The app sends "on" or "Yes", depending on the field. Saved
 * quotes have "Y".
 */
export function isOn(value: string | undefined): boolean {
  return ['on', 'Yes', 'Y'].includes(value ?? '');
}

/**
 * Returns the taxes on an amount. The insurer is based in Maharashtra, so customers in most other
 * states pay the interstate tax, IGST.
 */
export function taxesOn(base: number, state: string) {
  const tax = (percent: number) => paise((base * percent) / 100);
  const none = { CGST: 0, SGST: 0, IGST: 0, UTGST: 0, KERALA_FLOOD_CESS: 0 };
  if (state === 'Maharashtra') return { ...none, CGST: tax(9), SGST: tax(9) };
  if (state === 'Chandigarh') return { ...none, CGST: tax(9), UTGST: tax(9) };
  if (state === 'Kerala') return { ...none, IGST: tax(18), KERALA_FLOOD_CESS: tax(1) };
  return { ...none, IGST: tax(18) };
}

export function withTaxes(base: number, state: string) {
  const taxes = taxesOn(base, state);
  const finalPremium = paise(Object.values(taxes).reduce((sum, tax) => sum + tax, base));
  return { finalPremium, ...taxes };
}
