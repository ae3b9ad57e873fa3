/*
 * Calculates what a Kinfold policy costs. `priceOf` adds up the shares of the family, adjusts the
 * sum for cover, zone and co-payment, adds the fixed extras, and then applies term, instalments
 * and taxes. The record must have passed `checkRecord`, since birth dates are read here without a
 * test.
 */
import type {
  InsuredDetail,
  KinfoldModel,
} from '../../src/app/health-insurance/kinfold/kinfold.model';
import { ageOf, readDate } from '../dates';
import { stateOf, zoneOf } from '../places';
import { isOn, netPremium, rateAt, taxesOn, Term, zoneFactor } from '../quotes/health-rates';
import { paise } from '../quotes/money';
import { isChild } from '../quotes/people';

const CHILD = 0.2;
const OTHER_ADULT = 0.6;
const WELLNESS_EACH = 410;
const HOSPITAL_CASH = 1150;
const CONSUMABLES = 490;

export function hasWellness({ insuredInformation: one }: InsuredDetail): boolean {
  return one.isHealthNWellnessBenefitCoverageSelected === 'Yes';
}

/**
 * Returns the price for a term of this many years. The eldest person is charged the full rate for
 * their age, and all others a part of the rate for theirs.
 */
export function priceOf({ insuredDetails, product }: KinfoldModel, years: Term) {
  const people = insuredDetails.map((one) => one.insuredInformation);
  const ages = people.map((one) => ageOf(readDate(one.dateOfBirth)!));
  const eldest = Math.max(...ages);
  // Every adult is first counted with 0.6 of their rate. The sum below starts with the eldest's
  // other 0.4. With rates of 10000 and 8000 for two adults and 5000 for a child, that is 6000 +
  // 4800 + 1000 + 4000 = 15800.
  const shares = people.map((one, at) => rateAt(ages[at]) * (isChild(one) ? CHILD : OTHER_ADULT));
  const family = shares.reduce((sum, share) => sum + share, rateAt(eldest) * (1 - OTHER_ADULT));
  const state = stateOf(product.city) ?? '';

  // The price grows more slowly than the cover: 500000 gives the factor 1, and 1000000 about 1.32.
  let year = family * (Number(product.sumInsured) / 500000) ** 0.4 * zoneFactor(state);
  if (isOn(product.isVoluntaryCoPaymentSelected)) {
    // The discount has to come before the extras below, which are charged in full.
    year *= 1 - product.voluntaryCoPaymentPercentage / 100;
  }
  if (isOn(product.isHospitalCashOpted)) year += HOSPITAL_CASH;
  if (isOn(product.consumableItemsCoverageOpted)) year += CONSUMABLES;
  year += WELLNESS_EACH * insuredDetails.filter(hasWellness).length;

  const instalments = Number(product.installmentTerm);
  const base = netPremium(year, years, instalments);
  const { CGST, SGST, IGST, UTGST } = taxesOn(base, state);
  return {
    FINALPREMIUM: paise(base + CGST + SGST + IGST + UTGST),
    BASEPREMIUMWITHTPASTAX: base,
    CGST,
    SGST,
    IGST,
    UTGST,
    ZONE: zoneOf(state).replace('Zone ', ''),
  };
}
