import type { HomeContent, HomeShield } from '../../src/app/home-insurance/shared/home.model';
import { paise } from '../quotes/money';

/** Yearly price in rupees for each 1000 rupees insured. */
const RATES = {
  building: 0.45,
  terrorism: 0.05,
  contents: 1.5,
  appliances: 4,
  externalEquipment: 4,
  mobileEquipment: 6,
  jewellery: 9,
  paintings: 5,
  baggage: 5,
};
const RENT_A_MONTH = 40;
const ACCIDENT_A_PERSON = 150;
const ESCALATION = 1.05;
/** Discount for each year of the term after the first, up to a total of `MOST_OFF`. */
const LONG_TERM = 0.03;
const MOST_OFF = 0.3;

type Amount = number | string | null | undefined;

export function priceOfBuilding(shield: HomeShield) {
  const outside = Number(shield.compoundwallSI) + Number(shield.landscapeSI ?? 0);
  const years = Number(shield.periodOfInsurance);
  const { buildingSI, noOfMonths, acNoOfMonths } = shield;
  const escalation = isYes(shield.esclationBenefits) ? ESCALATION : 1;
  const terrorism = isYes(shield.coverTerrorismRisk) ? RATES.terrorism : 0;
  return total(years, {
    buildingPremium: insured(buildingSI, RATES.building * escalation * years),
    compoundWallPremium: insured(outside, RATES.building * escalation * years),
    terrorismPremium: insured(buildingSI, terrorism * years),
    lossOfRentPremium: isYes(shield.lossOfRent) ? Number(noOfMonths) * RENT_A_MONTH : 0,
    accomodationPremium: isYes(shield.alternateAccommodation)
      ? Number(acNoOfMonths) * RENT_A_MONTH
      : 0,
    paPremium: accident(shield.listPAInsuredDetails, years),
  });
}

/**
 * Returns the prices for the contents of a home. `others` is the price of covers that have no price
 * field in the reply. It is added to `contentsPremium`.
 */
export function priceOfContents(content: HomeContent, others = 0) {
  const years = Number(content.periodOfInsurance);
  const price = (value: Amount, rate: number) => insured(value, rate * years);
  const baggage = price(content.baggageValue, RATES.baggage);
  const prices = total(years, {
    contentsPremium: price(content.contentsValue, RATES.contents) + baggage + others,
    appliancesPremium: price(content.appliancesValue, RATES.appliances),
    externalEquipmentPremium: price(content.externalEquipmentsValue, RATES.externalEquipment),
    mobileEquipmentPremium: price(content.mobileEquipmentsValue, RATES.mobileEquipment),
    jewelleryValuablePremium: price(content.jewelleryValuablesValue, RATES.jewellery),
    paintingValuablePremium: price(content.paintingValuablesValue, RATES.paintings),
    terrorismPremium: 0,
    paCoverPremium: accident(content.listPACoverEmployees, years),
  });
  const { jewelleryValuablePremium, paintingValuablePremium } = prices;
  return { ...prices, valuebleContents: jewelleryValuablePremium + paintingValuablePremium };
}

/**
 * Adds the discount, the taxes and the totals to the prices of the covers. The customer pays
 * `premium`.
 */
function total<C extends Record<string, number>>(years: number, covers: C) {
  const sum = Object.values(covers).reduce((all, cover) => all + cover, 0);
  const longTermDiscount = paise(sum * Math.min(LONG_TERM * (years - 1), MOST_OFF));
  const grossPremium = paise(sum - longTermDiscount);
  const half = paise(grossPremium * 0.09);
  const serviceTax = paise(2 * half);
  return {
    ...covers,
    longTermDiscount,
    grossPremium,
    serviceTax,
    cgst: half,
    sgst: half,
    igst: 0,
    utgst: 0,
    kcess: 0,
    premium: paise(grossPremium + serviceTax),
  };
}

function isYes(flag: string | null | undefined): boolean {
  return ['yes', 'y'].includes(flag?.toLowerCase() ?? '');
}

function insured(value: Amount, rate: number): number {
  return paise((Number(value ?? 0) * rate) / 1000);
}

function accident(people: object[] | undefined, years: number): number {
  return (people?.length ?? 0) * ACCIDENT_A_PERSON * years;
}
