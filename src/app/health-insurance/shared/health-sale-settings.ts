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

/** What the screens that health products have alike want to know of theirs. */
export interface HealthSaleSettings<R extends HealthPolicyRecord> {
  healthQuestions: HealthPart<R>;
  /** What is otherwise about the people than most health products have it. */
  insuredSettings?: Partial<Pick<InsuredFormSettings<R, unknown>, 'ageLimits' | 'askedFields'>>;
  /** What follows from the people, such as covers that only some of them have. */
  updateFieldsFromPeople(record: R, before: R): void;
  applyPrice(record: R, premium: HealthPremium): void;
  /** Where it takes more than `applySavedQuote` of all health products. */
  applySavedQuote?(record: R, quote: SavedQuote<R>, sellerService: SellerService): void;
  /** What the customer agrees to. */
  summarySections(record: R): readonly SummarySection[];
  documents: DocumentRules<R>;
  /** Finds only the quotes of this campaign. Asked where `inject` works. */
  getCampaignCode?(): string;
  /** Where a quote goes on whose people are not named yet. */
  startScreen(sellerService: SellerService, record: R): string;
  /** The screen that asks what only this product needs, while that is missing; else ''. */
  incompleteProductScreen?(record: R): string;
  offlinePaymentRules(record: R, sellerService: SellerService): OfflinePaymentRules;
  /** The seller's bank takes the premium. */
  isPaidAtBank(record: R, sellerService: SellerService): boolean;
  /** Payments that a bank wants dated without leading zeros. */
  typesWithShortDates?: readonly PaymentType[];
  /** What is uploaded after a consent or a payment, where that is not the usual. */
  consentSettings?: Partial<ConsentSettings<R>>;
  /** Its thank-you page says what is covered, too. */
  showsBenefitsAtEnd?: true;
}

/**
 * The campaign in which a search finds this quote again. A customer with a link has chosen none, but the
 * quote tells its own. For a field of a component.
 */
export function campaignCodeOf<R extends HealthPolicyRecord>(
  saleSettings: HealthSaleSettings<R>,
  { value, wasStored }: OpenRecord<R>,
): string | undefined {
  const campaignCode = saleSettings.getCampaignCode?.();
  return campaignCode && wasStored ? value().campaignCode?.toUpperCase() : campaignCode;
}

// The route of a product provides them.
export const PRODUCT = new InjectionToken<Product<HealthPolicyRecord>>('Health product');
export const BACK_END = new InjectionToken<HealthBackEnd<HealthPolicyRecord>>('Its back end');
export const SALE_SETTINGS = new InjectionToken<HealthSaleSettings<HealthPolicyRecord>>(
  'How it is sold',
);
