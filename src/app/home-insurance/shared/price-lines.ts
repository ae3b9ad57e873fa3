import { isYes } from '../../common/backend/reply-values';
import { labelInSentence } from '../../common/fields/control-state';
import { toPaise } from '../../common/fields/money';
import { PriceLine } from '../../common/product/product';
import { ContentsCover } from './contents.rules';
import { HomeContent, HomePolicyRecord, HomeShield, pricedPart, totalTaxes } from './home.model';

type Line = readonly [label: string, amount: number | null | undefined];

/**
 * What each cover costs. What a section costs beside its named covers is the price of the section
 * itself, and what the sections don't explain is taxes: so the lines always add up.
 */
export function priceLines(
  record: HomePolicyRecord,
  contentsCovers: readonly ContentsCover[],
): PriceLine[] {
  const { homeContent, homeShield, typeOfPolicy } = record.homeProduct;
  const total = toPaise(pricedPart(record)?.premium ?? 0);
  if (!total) return [];
  const building = typeOfPolicy === 'Home Content' ? null : homeShield;
  const contents = typeOfPolicy === 'Home Building' ? null : homeContent;
  const discount = (building?.longTermDiscount ?? 0) + (contents?.longTermDiscount ?? 0);
  const lines: Line[] = [
    ...(building ? buildingLines(building) : []),
    ...(contents ? contentsLines(contents, contentsCovers) : []),
    ['Long-term discount', -discount],
  ];

  const paise = new Map<string, number>(); // both sections can have a price for the same cover
  for (const [label, amount] of lines) {
    if (amount) paise.set(label, (paise.get(label) ?? 0) + toPaise(amount));
  }
  paise.set('Taxes', total - sum([...paise.values()]));
  return [...paise]
    .filter(([, amount]) => amount)
    .map(([label, amount]) => ({ label, amount: amount / 100 }));
}

function buildingLines(building: HomeShield): Line[] {
  const covers: Line[] = [
    ['Compound wall', building.compoundWallPremium],
    ['Loss of rent', building.lossOfRentPremium],
    ['Rent for another home', building.accomodationPremium],
    ['Terrorism', building.terrorismPremium],
    ['Accident cover', building.paPremium],
  ];
  const name = isYes(building.esclationBenefits) ? 'Building, with escalation benefit' : 'Building';
  return [[name, remainingPremium(building, covers)], ...covers];
}

function contentsLines(contents: HomeContent, all: readonly ContentsCover[]): Line[] {
  const covers: Line[] = [
    ...all.map(({ name, premiumField }): Line => [name, premiumField && contents[premiumField]]),
    ['Terrorism', contents.terrorismPremium],
    ['Accident cover', contents.paCoverPremium],
  ];
  const name = all
    .filter(({ kind, premiumField }) => !premiumField && isYes(contents[kind]))
    .map(({ name }, at) => (at ? labelInSentence(name) : name))
    .join(' and ');
  return [[name || 'Contents', remainingPremium(contents, covers)], ...covers];
}

/** Covers are priced before the discount and the taxes. */
function remainingPremium(section: HomeShield | HomeContent, covers: readonly Line[]): number {
  const { longTermDiscount = 0, premium = 0 } = section;
  return (
    premium - totalTaxes(section) + longTermDiscount - sum(covers.map(([, amount]) => amount ?? 0))
  );
}

function sum(amounts: readonly number[]): number {
  return amounts.reduce((all, amount) => all + amount, 0);
}
