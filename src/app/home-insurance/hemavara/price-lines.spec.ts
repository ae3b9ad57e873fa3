/*
 * Checks that the price lines of a home quote carry the right labels and amounts and add up to the
 * premium. Each case fills a new record from the two sample sections, with a few changes of its
 * own.
 */
import { HomeContent, HomeShield, TypeOfPolicy } from '../shared/home.model';
import { createHomePriceLines } from '../shared/price-lines';
import { CONTENTS_COVERS } from './covers';
import { newHemavaraRecord } from './hemavara.model';

/** ₹1,000 for the building, ₹200 for its covers, ₹120 discount, and taxes. */
const BUILDING: Partial<HomeShield> = {
  buildingPremium: 1000,
  compoundWallPremium: 50,
  lossOfRentPremium: 100.1,
  terrorismPremium: 49.9,
  longTermDiscount: 120,
  cgst: 97.2,
  sgst: 97.2,
  premium: 1274.4,
};
/** ₹500 for household goods and baggage, ₹300 for the rest, and taxes. */
const CONTENTS: Partial<HomeContent> = {
  contents: 'yes',
  baggage: 'yes',
  contentsPremium: 500,
  jewelleryValuablePremium: 200,
  terrorismPremium: 25,
  paCoverPremium: 75,
  igst: 144,
  premium: 944,
};

// In the last case the sections come to 1274.40 + 944 = 2218.40, but the total is 2218. The taxes
// take up the difference: 194.40 + 144 = 338.40 becomes 338. The ₹50 for the compound wall has no
// amount of its own there, so it shows up in the building's 1050.
it.each<[TypeOfPolicy, Partial<HomeShield>, number, Record<string, number>]>([
  [
    'Home Building',
    { esclationBenefits: 'Yes' },
    1274.4,
    {
      'Building, with escalation benefit': 1000,
      'Compound wall': 50,
      'Loss of rent': 100.1,
      Terrorism: 49.9,
      'Long-term discount': -120,
      Taxes: 194.4,
    },
  ],
  [
    'Home Content',
    {},
    944,
    {
      'Household goods and baggage': 500,
      Jewellery: 200,
      Terrorism: 25,
      'Accident cover': 75,
      Taxes: 144,
    },
  ],
  [
    'Both', // the back end rounds this total
    { compoundWallPremium: undefined },
    2218,
    {
      Building: 1050,
      'Loss of rent': 100.1,
      Terrorism: 74.9,
      'Household goods and baggage': 500,
      Jewellery: 200,
      'Accident cover': 75,
      'Long-term discount': -120,
      Taxes: 338,
    },
  ],
])(
  'lists price lines for "%s" that add up to the total',
  (typeOfPolicy, building, premium, expected) => {
    const record = newHemavaraRecord();
    Object.assign(record.homeProduct, { typeOfPolicy, premium });
    // The case's own values come last and win, even an undefined one, which removes the sample's
    // 50.
    Object.assign(record.homeProduct.homeShield!, BUILDING, building);
    Object.assign(record.homeProduct.homeContent!, CONTENTS);
    const lines = createHomePriceLines(record, CONTENTS_COVERS);
    expect(Object.fromEntries(lines.map(({ label, amount }) => [label, amount]))).toEqual(expected);
    // Adds whole paise, because sums of fractions such as 100.1 aren't exact. It also counts lines
    // with equal labels, which the object above would merge.
    const paise = lines.reduce((all, { amount }) => all + Math.round(amount * 100), 0);
    expect(paise).toBe(Math.round(premium * 100));
  },
);
