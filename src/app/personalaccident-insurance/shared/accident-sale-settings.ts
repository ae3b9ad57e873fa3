import { InjectionToken } from '@angular/core';
import { ProductService } from '../../common/backend/product.service';
import { AddressForm } from '../../common/people/address.form';
import { Product } from '../../common/product/product';
import { RequiredTaxDocument } from '../../common/proposal/tax-papers.component';
import { SellerService } from '../../common/session/seller.service';
import { DocumentRules } from '../../common/summary/documents.rules';
import {
  createReceiptAndChequeRules,
  OfflinePaymentRules,
} from '../../common/summary/offline-payment-rules';
import { SaleHold, SummarySection } from '../../common/summary/summary-settings';
import { AccidentProposal, AccidentUpdate, SavedAccidentQuote } from './accident-replies';
import { AccidentInsured, AccidentRecord } from './accident.model';

export type AccidentBackEnd<R extends AccidentRecord> = ProductService<
  R,
  AccidentUpdate,
  AccidentUpdate,
  SavedAccidentQuote<R>
>;

export interface LandingSettings {
  introText: string;
  sumInsuredOptions: readonly number[];
  /** Session storage key for the sum insured that the user has chosen on the landing page. */
  pageModelKey: 'getQuoteRequestSPB' | 'getQuoteRequestEMI';
  /** File names of the documents on the landing page, by label, for example `{ Brochure: 'BrochurePA.pdf' }`. */
  documentFileNames: Readonly<Record<string, string>>;
}

export const DEFAULT_SUM_INSURED = 500000;

/** Settings of a product for the screens that accident and loan insurance share. */
export interface AccidentSaleSettings<R extends AccidentRecord> {
  product: Product<R>;
  landingSettings: LandingSettings;
  /**
   * Fills in fields that the saved quote omits. `peopleBefore`: the insured people in the record before the saved quote
   * was loaded. Empty if the record had another quote.
   */
  addOmittedQuoteFields(
    record: R,
    sellerService: SellerService,
    peopleBefore: readonly AccidentInsured[],
  ): void;
  /**
   * Returns the first screen with missing entries, or '' if the proposal is complete. `isQuoteChanged`: whether the user has
   * changed a form. Until then, entries that saved quotes can omit aren't required.
   */
  findFirstIncompleteScreen(
    record: R,
    sellerService: SellerService,
    isQuoteChanged?: boolean,
  ): string;
  createAddressControls(): AddressForm['controls'];
  requiredPaper: RequiredTaxDocument;
  /** Returns the root path of the record's plan. A link may have opened the quote under another plan's root. */
  getPlanRoot(record: R): string;
  summarySections(record: R): readonly SummarySection[];
  documentRules: DocumentRules<R>;
  findSaleHold(record: R, documentTypesOnFile: readonly string[]): SaleHold | undefined;
  getOfflinePaymentRules(record: R, sellerService: SellerService): OfflinePaymentRules | undefined;
  /** Set if the insurer has to approve the proposal before an online payment. */
  needsInsurerApproval?: true;
  /** Fields to add to a proposal that is submitted after an offline payment. */
  offlinePaymentFields?: Partial<AccidentProposal>;
}

// `createAccidentRoutes` provides `SALE_SETTINGS` and `ACCIDENT_BACK_END` for each product.
export const SALE_SETTINGS = new InjectionToken<AccidentSaleSettings<AccidentRecord>>(
  'How it is sold',
);
export const ACCIDENT_BACK_END = new InjectionToken<AccidentBackEnd<AccidentRecord>>(
  'Its back end',
);

export const AGENT_PAYMENT_RULES = createReceiptAndChequeRules('PA', {
  returnsToSummary: true,
  sendsDeclarationsAtOnce: true,
});
