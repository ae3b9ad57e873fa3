import { InjectionToken } from '@angular/core';
import { ProductService } from '../../common/backend/product.service';
import { AddressForm } from '../../common/people/address.form';
import { Product } from '../../common/product/product';
import { RequiredPaper } from '../../common/proposal/tax-papers.component';
import { SellerService } from '../../common/session/seller.service';
import { DocumentRules } from '../../common/summary/documents.rules';
import {
  createOfficePaymentRules,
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
  sums: readonly number[];
  /** Page model that passes the chosen sum to the first form. */
  pageModelKey: 'getQuoteRequestSPB' | 'getQuoteRequestEMI';
  /** File names by label: "Brochure" → "BrochurePA.pdf" */
  documents: Readonly<Record<string, string>>;
}

export const DEFAULT_SUM = 500000;

/** How products differ on the screens that accident and loan insurance share. */
export interface AccidentSaleSettings<R extends AccidentRecord> {
  product: Product<R>;
  landingSettings: LandingSettings;
  /**
   * Fills in fields that the saved quote omits. `peopleBefore`: the insured people of the same quote as this browser
   * knows them.
   */
  completeSavedQuote(
    record: R,
    sellerService: SellerService,
    peopleBefore: readonly AccidentInsured[],
  ): void;
  /**
   * Returns the first screen that lacks entries, or '' if the proposal is complete. `isChanged`: set after a change
   * in a form. Entries that a saved quote may omit are required then, too.
   */
  firstIncompleteScreen(record: R, sellerService: SellerService, isChanged?: boolean): string;
  addressControls(): AddressForm['controls'];
  requiredPaper: RequiredPaper;
  /** Returns the root address of the record's edition, for example of the individual plan. */
  editionRootOf(record: R): string;
  summarySections(record: R): readonly SummarySection[];
  documents: DocumentRules<R>;
  hold(record: R, onFile: readonly string[]): SaleHold | undefined;
  offlinePaymentRules(record: R, sellerService: SellerService): OfflinePaymentRules | undefined;
  /** Set if the insurer has to approve the proposal before an online payment. */
  needsApproval?: true;
  /** Additional fields of the proposal that the summary submits after an offline payment. */
  offlinePaymentFields?: Partial<AccidentProposal>;
}

// The product's routes provide both of these tokens, see `createAccidentRoutes`.
export const SALE_SETTINGS = new InjectionToken<AccidentSaleSettings<AccidentRecord>>(
  'How it is sold',
);
export const ACCIDENT_BACK_END = new InjectionToken<AccidentBackEnd<AccidentRecord>>(
  'Its back end',
);

export const AGENT_PAYMENT_RULES = createOfficePaymentRules('PA', {
  returnsToSummary: true,
  reportsDeclarations: true,
});
