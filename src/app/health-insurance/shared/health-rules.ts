import { Type } from '@angular/core';
import { Product } from '../../common/product/product';
import { ProductRules } from '../../common/saved-quote/sale-rules';
import { derive } from './derive';
import { countPeople } from './first-price';
import { findBirthDateMismatch } from './health-people';
import { HealthBackEnd, HealthSaleSettings } from './health-sale-settings';
import { HealthPolicyRecord } from './health.model';
import { isFinished, missingScreen } from './missing-screen';
import { SavedQuote, takeSavedQuote } from './saved-quote-replies';

/** The bank's staff name a manager beside the price. */
export function lacksManager<R extends HealthPolicyRecord>(
  { isBankUser }: Product<R>,
  record: R,
): boolean {
  return !!isBankUser?.(record) && !record.ruvivoDetails?.ruvivoAccountManagerCode;
}

/** What holds for the sale of a health product. */
export function healthRules<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Type<HealthBackEnd<R>>,
  saleSettings: HealthSaleSettings<R>,
): ProductRules<R, SavedQuote<R>> {
  const [[firstForm]] = Object.values(product.steps);
  const findMissingScreen = (record: R, startScreen: string, isChanged?: boolean) => {
    if (!record.insuredDetailsData.length) return firstForm;
    if (!record.premiumQuoteDetails.length && !findBirthDateMismatch(record))
      return product.priceScreen;
    return (
      missingScreen(record, startScreen, saleSettings.health, isChanged) ||
      (saleSettings.missingScreen?.(record) ?? '')
    );
  };
  return {
    saved: { backEnd, take: saleSettings.takeSavedQuote ?? takeSavedQuote },
    missingScreen: (record, _, isChanged) =>
      findMissingScreen(record, 'insurer-details', isChanged),
    sections: (record) => Promise.resolve(saleSettings.sections(record)),
    isFinished,
    resumesAt: (record, seller) =>
      findMissingScreen(record, saleSettings.startScreen(seller, record)),
    derive: (record, before) => {
      // Somebody else may have brought another one into the family meanwhile.
      if (record.insuredDetailsData.length) countPeople(record);
      derive(record, before);
      saleSettings.deriveFromPeople(record, before);
    },
  };
}
