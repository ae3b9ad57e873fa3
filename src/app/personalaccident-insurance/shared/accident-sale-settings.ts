import { InjectionToken } from '@angular/core';
import { ProductService } from '../../common/backend/product.service';
import { AddressForm } from '../../common/people/address.form';
import { Product } from '../../common/product/product';
import { RequiredPaper } from '../../common/proposal/tax-papers.component';
import { SellerService } from '../../common/session/seller.service';
import { DocumentRules } from '../../common/summary/documents.rules';
import {
  officePaymentRules,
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

/** What a product's first page tells and asks. */
export interface LandingSettings {
  introText: string;
  sums: readonly number[];
  /** Page model in which the chosen sum waits for the first form. */
  pageModelKey: 'getQuoteRequestSPB' | 'getQuoteRequestEMI';
  /** By what they are called: "Brochure" → "BrochurePA.pdf" */
  documents: Readonly<Record<string, string>>;
}

export const DEFAULT_SUM = 500000;

/** What the screens that these products have alike want to know of theirs. */
export interface AccidentSaleSettings<R extends AccidentRecord> {
  product: Product<R>;
  landingSettings: LandingSettings;
  /** Fills in what a saved quote doesn't tell. `peopleBefore`: its people, as far as they are known here. */
  completeSavedQuote(
    record: R,
    sellerService: SellerService,
    peopleBefore: readonly AccidentInsured[],
  ): void;
  /** The screen at which a proposal goes on; '' when it is complete. `isChanged`: see `SaleRules`. */
  firstIncompleteScreen(record: R, sellerService: SellerService, isChanged?: boolean): string;
  /** How the proposer's address is asked, and the tax paper that nobody can do without. */
  addressControls(): AddressForm['controls'];
  requiredPaper: RequiredPaper;
  /** Where the screens of the edition are that has made this record. */
  editionRootOf(record: R): string;
  summarySections(record: R): readonly SummarySection[];
  documents: DocumentRules<R>;
  hold(record: R, onFile: readonly string[]): SaleHold | undefined;
  offlinePaymentRules(record: R, sellerService: SellerService): OfflinePaymentRules | undefined;
  /** Nobody can pay online before the insurer has approved the proposal. */
  needsApproval?: true;
  /** What the summary's proposal says besides once it is paid offline. */
  offlinePaymentFields?: Partial<AccidentProposal>;
}

// The route of a product provides them.
export const SALE_SETTINGS = new InjectionToken<AccidentSaleSettings<AccidentRecord>>(
  'How it is sold',
);
export const ACCIDENT_BACK_END = new InjectionToken<AccidentBackEnd<AccidentRecord>>(
  'Its back end',
);

export const AGENT_PAYMENT_RULES = officePaymentRules('PA', {
  returnsToSummary: true,
  reportsDeclarations: true,
});
