/*
 * Holds the limits for sums insured, building costs and premiums of this product, and turns a
 * broken limit into a message. An empty list or an empty text means that the value is accepted.
 * Some limits depend on the seller type in usertype, others on which of the two parts, building
 * and contents, the record has.
 */
import { isYes } from '../../common/backend/reply-values';
import { AmountRange, getBuildingErrors } from '../shared/building.rules';
import { ContentsCoverErrors, MAX_PIECE_VALUE } from '../shared/contents.rules';
import { getMinPremiumError } from '../shared/covers';
import { getContentsSumInsured, HomeContent } from '../shared/home.model';
import { HomePolicyDetails } from './hemavara.model';
import { isSoldByRuvivoOrZozeza } from './seller.rules';

/**
 * Returns the lowest and highest cost of a square foot. Only the lower end depends on the seller.
 */
export function getSquareFootCostLimits(record: HomePolicyDetails): AmountRange {
  if (record.usertype === 'ostrelUser') return [0, 7500];
  return [isSoldByRuvivoOrZozeza(record) ? 100 : 2000, 7500];
}

/**
 * Needs a record with contents. Each condition that doesn't hold leaves false in the array, which
 * the filter removes.
 */
export function getContentsErrors(record: HomePolicyDetails): readonly string[] {
  const contents = record.homeProduct.homeContent!;
  return [
    getValuablesSum(contents) > MAX_VALUABLES_SUM &&
      'Jewellery Valuables and Painting Valuables SI should not exceed 500000',
    getContentsSumInsured(contents) > 2500000 &&
      'Total section 2 Sum Insured should not exceed Rs 25 Lakhs',
    isContentsSumTooLow(record) && 'Total contents Si should be minimum 100000',
  ].filter((errorText) => typeof errorText === 'string');
}

const MAX_VALUABLES_SUM = 500000;

/**
 * A missing amount counts as 0.
 */
function getValuablesSum(contents: HomeContent): number {
  return (contents.jewelleryValuablesValue ?? 0) + (contents.paintingValuablesValue ?? 0);
}

export function getValuablesErrors({ homeProduct }: HomePolicyDetails): ContentsCoverErrors {
  const contents = homeProduct.homeContent!;
  const { jewelleryValuablesValue, paintingValuablesValue, perItemLimit } = contents;
  const exceedsMaxValuablesSum = getValuablesSum(contents) > MAX_VALUABLES_SUM;
  // The joint limit comes first and is reported only at a field with an amount: 500001 of
  // paintings without jewellery leaves the jewellery field without a message.
  const getSumError = (sum: number | null | undefined, valuablesText: string) => {
    if (sum && exceedsMaxValuablesSum)
      return 'Jewellery and valuables can be insured for up to ₹5 lakh in total';
    return (sum ?? 0) > MAX_PIECE_VALUE && !isYes(perItemLimit)
      ? `Because of the “No” below, all ${valuablesText} together can be insured for up to ₹1 lakh`
      : '';
  };
  return {
    jewelleryValuables: getSumError(jewelleryValuablesValue, 'jewellery'),
    paintingValuables: getSumError(paintingValuablesValue, 'valuables'),
  };
}

/**
 * Applies only to contents insured without a building: 99999 is too low, 100000 is enough.
 */
export function isContentsSumTooLow({ homeProduct }: HomePolicyDetails): boolean {
  const { homeContent, homeShield } = homeProduct;
  return !!homeContent && !homeShield && getContentsSumInsured(homeContent) < 100000;
}

/** Checks only the building, because the form for the contents has already checked the contents. */
export function getBuildingEntryErrors(record: HomePolicyDetails): readonly string[] {
  return record.homeProduct.homeShield
    ? getBuildingErrors(record, getSquareFootCostLimits(record))
    : [];
}

/**
 * Returns a message if the premium is too low. `isRepriced`: whether the price was requested again after a change.
 * Partner banks have a lower minimum, but only for the first price of a building.
 */
export function getLowPremiumError(record: HomePolicyDetails, isRepriced = false): string {
  return getMinPremiumError(record, getMinPremium(record, isRepriced));
}

/**
 * The order matters: contents alone return 100 before isRepriced is looked at. A building sold by
 * ruvivoUser needs 100 at first and 200 after repricing.
 */
function getMinPremium(record: HomePolicyDetails, isRepriced: boolean): number {
  const { typeOfPolicy } = record.homeProduct;
  if (typeOfPolicy === 'Home Content') return 100;
  if (isRepriced || typeOfPolicy === 'Both' || record.usertype === 'ravododUser') return 200;
  return isSoldByRuvivoOrZozeza(record) ? 100 : 0;
}
