/*
 * Splits the premium of a policy into labelled lines. Each insured section supplies its cover
 * prices and a base price, which is what remains of its premium once taxes, discount and covers
 * are taken out. `createHomePriceLines` then merges lines with the same label and books whatever
 * is left of the total as taxes. Sections calculate in rupees, the merging is done in paise, and
 * the result is in rupees again.
 */
import { isYes } from '../../common/backend/reply-values';
import { formatLabelForSentence } from '../../common/fields/control-state';
import { toPaise } from '../../common/fields/money';
import { PriceLine } from '../../common/product/product';
import { ContentsCover } from './contents.rules';
import { getPolicyPrice, HomeContent, HomePolicyRecord, HomeShield, sumTaxes } from './home.model';

type AmountLine = readonly [label: string, amount: number | null | undefined];

/**
 * Returns the price of each cover, and of each section without its covers. The rest of the total is shown as taxes, so
 * that the lines always add up.
 */
export function createHomePriceLines(
  record: HomePolicyRecord,
  contentsCovers: readonly ContentsCover[],
): PriceLine[] {
  const { homeContent, homeShield, typeOfPolicy } = record.homeProduct;
  const totalInPaise = toPaise(getPolicyPrice(record)?.premium ?? 0);
  if (!totalInPaise) return [];
  const building = typeOfPolicy === 'Home Content' ? null : homeShield;
  const contents = typeOfPolicy === 'Home Building' ? null : homeContent;
  // The base prices are those before discount, so the discounts of both sections are taken off in
  // one negative line.
  const discount = (building?.longTermDiscount ?? 0) + (contents?.longTermDiscount ?? 0);
  const amountLines: AmountLine[] = [
    ...(building ? createBuildingPremiumLines(building) : []),
    ...(contents ? createContentsPremiumLines(contents, contentsCovers) : []),
    ['Long-term discount', -discount],
  ];

  const paiseByLabel = new Map<string, number>(); // both sections can have the same cover
  for (const [label, amount] of amountLines) {
    // Terrorism cover for 100 in the building and 50 in the contents becomes one line of 150.
    // Missing and zero amounts get no line.
    if (amount) paiseByLabel.set(label, (paiseByLabel.get(label) ?? 0) + toPaise(amount));
  }
  // Has to come after all other lines are in the map. With a total of 118000 paise and other lines
  // of 100000, taxes are 18000, including any rounding differences.
  paiseByLabel.set('Taxes', totalInPaise - addAmounts([...paiseByLabel.values()]));
  return [...paiseByLabel]
    .filter(([, amount]) => amount)
    .map(([label, amount]) => ({ label, amount: amount / 100 }));
}

function createBuildingPremiumLines(building: HomeShield): AmountLine[] {
  const coverLines: AmountLine[] = [
    ['Compound wall', building.compoundWallPremium],
    ['Loss of rent', building.lossOfRentPremium],
    ['Rent for another home', building.accomodationPremium],
    ['Terrorism', building.terrorismPremium],
    ['Accident cover', building.paPremium],
  ];
  // The escalation benefit has no line of its own, so its price stays in the base price and the
  // label says so.
  const buildingLabel = isYes(building.esclationBenefits)
    ? 'Building, with escalation benefit'
    : 'Building';
  return [[buildingLabel, getBasePremium(building, coverLines)], ...coverLines];
}

function createContentsPremiumLines(
  contents: HomeContent,
  contentsCovers: readonly ContentsCover[],
): AmountLine[] {
  const coverLines: AmountLine[] = [
    ...contentsCovers.map(({ name, premiumField }): AmountLine => [
      name,
      premiumField && contents[premiumField],
    ]),
    ['Terrorism', contents.terrorismPremium],
    ['Accident cover', contents.paCoverPremium],
  ];
  // Chosen covers without a `premiumField` are priced only within the base price, so their names
  // become its label. If there are none, the label is "Contents".
  const name = contentsCovers
    .filter(({ kind, premiumField }) => !premiumField && isYes(contents[kind]))
    .map(({ name }, index) => (index ? formatLabelForSentence(name) : name))
    .join(' and ');
  return [[name || 'Contents', getBasePremium(contents, coverLines)], ...coverLines];
}

/** Returns the price of the section without its covers, before discount and taxes. */
function getBasePremium(
  section: HomeShield | HomeContent,
  coverLines: readonly AmountLine[],
): number {
  const { longTermDiscount = 0, premium = 0 } = section;
  // The premium includes taxes and is already reduced by the discount. With a premium of 1180,
  // taxes of 180, a discount of 100 and covers of 300, the base price is 1180 - 180 + 100 - 300 =
  // 800.
  return (
    premium -
    sumTaxes(section) +
    longTermDiscount -
    addAmounts(coverLines.map(([, amount]) => amount ?? 0))
  );
}

function addAmounts(amounts: readonly number[]): number {
  return amounts.reduce((total, amount) => total + amount, 0);
}
