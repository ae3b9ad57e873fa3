import { InjectionToken } from '@angular/core';
import { ProductService } from '../../common/backend/product.service';
import { HealthPart } from '../../common/medical/medical.rules';
import { Product } from '../../common/product/product';
import { InsuredFormSettings } from '../../common/proposal/insured-form.component';
import { OpenRecord } from '../../common/record/open-record';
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

/** What the shared screens need to know about a health product. */
export interface HealthSaleSettings<R extends HealthPolicyRecord> {
  healthQuestions: HealthPart<R>;
  /** Set if the form for insured people differs from that of most health products. */
  insuredSettings?: Partial<Pick<InsuredFormSettings<R, unknown>, 'ageLimits' | 'askedFields'>>;
  /** Updates fields that depend on the people, such as covers that only some of them have. */
  updateFieldsFromPeople(record: R, before: R): void;
  applyPrice(record: R, premium: HealthPremium): void;
  /** By default, the `applySavedQuote` that health products share. */
  applySavedQuote?(record: R, quote: SavedQuote<R>, sellerService: SellerService): void;
  /** The sections of the summary, to which the customer agrees. */
  summarySections(record: R): readonly SummarySection[];
  documents: DocumentRules<R>;
  /** Set if a search should find only the quotes of one campaign. Called in an injection context. */
  getCampaignCode?(): string;
  /** The screen where a quote continues if its people have no names yet. */
  startScreen(sellerService: SellerService, record: R): string;
  /** Returns the screen that asks for details that only this product needs, or '' if none are missing. */
  incompleteProductScreen?(record: R): string;
  offlinePaymentRules(record: R, sellerService: SellerService): OfflinePaymentRules;
  isPaidAtBank(record: R, sellerService: SellerService): boolean;
  /** Payment types whose dates the bank expects without leading zeros. */
  typesWithShortDates?: readonly PaymentType[];
  /** Set if the uploads after a consent or a payment differ from the default. */
  consentSettings?: Partial<ConsentSettings<R>>;
  showsBenefitsAtEnd?: true;
}

/**
 * Returns the campaign code with which a search finds this quote. A stored quote has its own, which a customer with
 * a link needs. Call this in a field initializer.
 */
export function campaignCodeOf<R extends HealthPolicyRecord>(
  saleSettings: HealthSaleSettings<R>,
  { value, wasStored }: OpenRecord<R>,
): string | undefined {
  const campaignCode = saleSettings.getCampaignCode?.();
  return campaignCode && wasStored ? value().campaignCode?.toUpperCase() : campaignCode;
}

// The routes of each product provide these.
export const PRODUCT = new InjectionToken<Product<HealthPolicyRecord>>('Health product');
export const BACK_END = new InjectionToken<HealthBackEnd<HealthPolicyRecord>>('Its back end');
export const SALE_SETTINGS = new InjectionToken<HealthSaleSettings<HealthPolicyRecord>>(
  'How it is sold',
);
