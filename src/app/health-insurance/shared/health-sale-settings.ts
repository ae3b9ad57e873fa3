import { InjectionToken } from '@angular/core';
import { ProductService } from '../../common/backend/product.service';
import { HealthPart } from '../../common/medical/medical.rules';
import { Product } from '../../common/product/product';
import { InsuredFormSettings } from '../../common/proposal/insured-form.component';
import { CurrentSale } from '../../common/record/current-sale';
import { SellerService } from '../../common/session/seller.service';
import { DocumentRules } from '../../common/summary/documents.rules';
import { OfflinePaymentRules, PaymentType } from '../../common/summary/offline-payment-rules';
import { SummarySection } from '../../common/summary/summary-settings';
import { ConsentSettings } from '../../common/thank-you/thank-you-settings';
import { HealthPremium, SavedHealthProposal } from './health-replies';
import { HealthPolicyRecord } from './health.model';
import { SavedQuote } from './saved-quote-replies';

export type HealthBackEnd<R extends HealthPolicyRecord> = ProductService<
  R,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<R>
>;

/** A health product's settings for the screens that health products share. */
export interface HealthSaleSettings<R extends HealthPolicyRecord> {
  healthQuestions: HealthPart<R>;
  /** Set if the form for insured people differs from that of most health products. */
  insuredSettings?: Partial<Pick<InsuredFormSettings<R, unknown>, 'getAgeLimits' | 'askedFields'>>;
  /** Updates fields that depend on the insured people, such as covers that only some of them have. */
  updateFieldsFromPeople(record: R, recordBefore: R): void;
  applyPrice(record: R, premium: HealthPremium): void;
  /** Set if the product doesn't use the `applySavedQuote` that health products share. */
  applySavedQuote?(record: R, savedQuote: SavedQuote<R>, sellerService: SellerService): void;
  summarySections(record: R): readonly SummarySection[];
  documentRules: DocumentRules<R>;
  /** Set if searches should find only the quotes of one campaign. Called in an injection context. */
  getCampaignCode?(): string;
  /** Returns the screen that opens for a saved quote if its insured people have no names yet. */
  getStartScreen(sellerService: SellerService, record: R): string;
  /** Returns the screen that asks for missing details that only this product needs, or '' if none are missing. */
  findIncompleteProductScreen?(record: R): string;
  offlinePaymentRules(record: R, sellerService: SellerService): OfflinePaymentRules;
  isPaidAtBank(record: R, sellerService: SellerService): boolean;
  /** Payment types whose date is sent without leading zeros, such as "1/3/2026". */
  paymentTypesWithUnpaddedDates?: readonly PaymentType[];
  /** Set if the requests after a consent differ from those of most health products. */
  consentSettings?: Partial<ConsentSettings<R>>;
  showsBenefitsAfterSale?: true;
}

/**
 * Returns the campaign code that a search for this quote needs. For a quote from session storage, this is the quote's
 * own code, because customers with a link haven't chosen a campaign. Call this in a field initializer.
 */
export function getQuoteCampaignCode<R extends HealthPolicyRecord>(
  saleSettings: HealthSaleSettings<R>,
  { value, wasRestoredFromStorage }: CurrentSale<R>,
): string | undefined {
  const campaignCode = saleSettings.getCampaignCode?.();
  return campaignCode && wasRestoredFromStorage
    ? value().campaignCode?.toUpperCase()
    : campaignCode;
}

// The routes of each product provide the values for these tokens.
export const PRODUCT = new InjectionToken<Product<HealthPolicyRecord>>('Health product');
export const BACK_END = new InjectionToken<HealthBackEnd<HealthPolicyRecord>>('Its back end');
export const SALE_SETTINGS = new InjectionToken<HealthSaleSettings<HealthPolicyRecord>>(
  'How it is sold',
);
