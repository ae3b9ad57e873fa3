import { InjectionToken } from '@angular/core';
import { ProductService } from '../../common/backend/product.service';
import { AddressForm } from '../../common/people/address.form';
import { Product } from '../../common/product/product';
import { RequiredPaper } from '../../common/proposal/tax-papers.component';
import { SellerService } from '../../common/session/seller.service';
import { DocumentPolicy } from '../../common/summary/documents.rules';
import {
  officePaymentRules,
  OfflinePaymentRules,
} from '../../common/summary/offline-payment-rules';
import { Hold, SummarySection } from '../../common/summary/summary-settings';
import { AccidentProposal, AccidentUpdate, SavedAccident } from './accident-replies';
import { AccidentInsured, AccidentRecord } from './accident.model';

export type AccidentBackEnd<R extends AccidentRecord> = ProductService<
  R,
  AccidentUpdate,
  AccidentUpdate,
  SavedAccident<R>
>;

/** What a product's first page tells and asks. */
export interface LandingSettings {
  about: string;
  sums: readonly number[];
  /** Page model in which the chosen sum waits for the first form. */
  key: 'getQuoteRequestSPB' | 'getQuoteRequestEMI';
  /** By what they are called: "Brochure" → "BrochurePA.pdf" */
  documents: Readonly<Record<string, string>>;
}

export const DEFAULT_SUM = 500000;

/** What the screens that these products have alike want to know of theirs. */
export interface AccidentSaleSettings<R extends AccidentRecord> {
  product: Product<R>;
  landing: LandingSettings;
  /** Fills in what a saved quote doesn't tell. `peopleBefore`: its people, as far as they are known here. */
  fillSavedGaps(record: R, seller: SellerService, peopleBefore: readonly AccidentInsured[]): void;
  /** The screen at which a proposal goes on; '' when it is complete. `isChanged`: see `SaleRules`. */
  missingScreen(record: R, seller: SellerService, isChanged?: boolean): string;
  /** How the proposer's address is asked, and the tax paper that nobody can do without. */
  address(): AddressForm['controls'];
  requiredPaper: RequiredPaper;
  /** Where the screens of the edition are that has made this record. */
  rootOf(record: R): string;
  sections(record: R): readonly SummarySection[];
  documents: DocumentPolicy<R>;
  hold(record: R, onFile: readonly string[]): Hold | undefined;
  offlinePaymentRules(record: R, seller: SellerService): OfflinePaymentRules | undefined;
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
