import { isYes } from '../../common/backend/reply-values';
import { buildingProblems, Costs } from '../shared/building.rules';
import { FieldProblems, MOST_FOR_A_PIECE } from '../shared/contents.rules';
import { priceProblem } from '../shared/covers';
import { HomeContent, sumInsuredOfContents } from '../shared/home.model';
import { HomePolicyDetails } from './hemavara.model';
import { sellsForLender } from './seller.rules';

export function costsOf(record: HomePolicyDetails): Costs {
  if (record.usertype === 'ostrelUser') return [0, 7500];
  return [sellsForLender(record) ? 100 : 2000, 7500];
}

/** What contents Hemavara doesn't insure. */
export function contentsProblems(record: HomePolicyDetails): readonly string[] {
  const section = record.homeProduct.homeContent!;
  return [
    worthOfValuables(section) > MOST_FOR_VALUABLES &&
      'Jewellery Valuables and Painting Valuables SI should not exceed 500000',
    sumInsuredOfContents(section) > 2500000 &&
      'Total section 2 Sum Insured should not exceed Rs 25 Lakhs',
    hasTooLittle(record) && 'Total contents Si should be minimum 100000',
  ].filter((problem) => typeof problem === 'string');
}

const MOST_FOR_VALUABLES = 500000;

function worthOfValuables(section: HomeContent): number {
  return (section.jewelleryValuablesValue ?? 0) + (section.paintingValuablesValue ?? 0);
}

/** The same of jewellery and valuables, in words for the field of each. */
export function valuablesProblems({ homeProduct }: HomePolicyDetails): FieldProblems {
  const section = homeProduct.homeContent!;
  const { jewelleryValuablesValue, paintingValuablesValue, perItemLimit } = section;
  const isTooMuch = worthOfValuables(section) > MOST_FOR_VALUABLES;
  const problemOf = (sum: number | null | undefined, what: string) => {
    if (sum && isTooMuch)
      return 'Jewellery and valuables can be insured for up to ₹5 lakh in total';
    return (sum ?? 0) > MOST_FOR_A_PIECE && !isYes(perItemLimit)
      ? `Because of the “No” below, all ${what} together can be insured for up to ₹1 lakh`
      : '';
  };
  return {
    jewelleryValuables: problemOf(jewelleryValuablesValue, 'jewellery'),
    paintingValuables: problemOf(paintingValuablesValue, 'valuables'),
  };
}

/** Contents that would do with the building may be too little alone. */
export function hasTooLittle({ homeProduct }: HomePolicyDetails): boolean {
  const { homeContent, homeShield } = homeProduct;
  return !!homeContent && !homeShield && sumInsuredOfContents(homeContent) < 100000;
}

/** For a price of what is in the record. The contents were checked where they were entered. */
export function priceProblems(record: HomePolicyDetails): readonly string[] {
  return record.homeProduct.homeShield ? buildingProblems(record, costsOf(record)) : [];
}

/** `isNew`: the price was asked for again after a change. The first price of a building may be less for banks. */
export function premiumProblem(record: HomePolicyDetails, isNew = false): string {
  return priceProblem(record, leastPremium(record, isNew));
}

function leastPremium(record: HomePolicyDetails, isNew: boolean): number {
  const { typeOfPolicy } = record.homeProduct;
  if (typeOfPolicy === 'Home Content') return 100;
  if (isNew || typeOfPolicy === 'Both' || record.usertype === 'ravododUser') return 200;
  return sellsForLender(record) ? 100 : 0;
}
