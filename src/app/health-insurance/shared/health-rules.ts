/*
 * Builds the rules by which the sale of a health product finds incomplete screens, applies saved
 * quotes and updates dependent fields. Both screen searches share one check, which goes from
 * people to price to the remaining details and stops at the first gap. What differs between
 * products comes from `saleSettings`.
 */
import { Type } from '@angular/core';
import { Product } from '../../common/product/product';
import { ProductRules } from '../../common/saved-quote/sale-rules';
import { syncProposerWithSelf } from './derive';
import { updateInsuredPeopleCounts } from './first-price';
import { findMemberContradictingEldestDate } from './health-people';
import { HealthBackEnd, HealthSaleSettings } from './health-sale-settings';
import { HealthPolicyRecord } from './health.model';
import { findFirstIncompleteScreen, hasProposerAddress } from './missing-screen';
import { applySavedQuote, SavedQuote } from './saved-quote-replies';

export function lacksRequiredManagerCode<R extends HealthPolicyRecord>(
  { isBankUser }: Product<R>,
  record: R,
): boolean {
  // Products without `isBankUser` never need the code. An empty code counts as missing, just like
  // absent `ruvivoDetails`.
  return !!isBankUser?.(record) && !record.ruvivoDetails?.ruvivoAccountManagerCode;
}

export function createHealthProductRules<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Type<HealthBackEnd<R>>,
  saleSettings: HealthSaleSettings<R>,
): ProductRules<R, SavedQuote<R>> {
  const [[firstScreen]] = Object.values(product.steps);
  const findIncompleteScreen = (record: R, startScreen: string, isQuoteChanged?: boolean) => {
    if (!record.insuredDetailsData.length) return firstScreen;
    // If a member contradicts the eldest person's date, the search goes on to the people's details
    // instead of stopping at the price.
    if (!record.premiumQuoteDetails.length && !findMemberContradictingEldestDate(record))
      return product.priceScreen;
    // An empty string means complete, so the product's own check runs only once the shared screens
    // have no gaps.
    return (
      findFirstIncompleteScreen(
        record,
        startScreen,
        saleSettings.healthQuestions,
        isQuoteChanged,
      ) ||
      (saleSettings.findIncompleteProductScreen?.(record) ?? '')
    );
  };
  return {
    savedQuotes: { backEnd, applySavedQuote: saleSettings.applySavedQuote ?? applySavedQuote },
    findFirstIncompleteScreen: (record, _, isQuoteChanged) =>
      findIncompleteScreen(record, 'insurer-details', isQuoteChanged),
    summarySections: (record) => Promise.resolve(saleSettings.summarySections(record)),
    isLastFormFilled: hasProposerAddress,
    // Without `isQuoteChanged`, a proposal with an address may lack entries that saved quotes can
    // omit.
    findResumeScreen: (record, seller) =>
      findIncompleteScreen(record, saleSettings.getStartScreen(seller, record)),
    updateDependentFields: (record, before) => {
      // The number of people can be outdated, because another user may have changed the family in the meantime.
      if (record.insuredDetailsData.length) updateInsuredPeopleCounts(record);
      syncProposerWithSelf(record, before);
      // Runs last, so the product's update can rely on the two steps above.
      saleSettings.updateFieldsFromPeople(record, before);
    },
  };
}
