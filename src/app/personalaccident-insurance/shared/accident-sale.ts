import { InjectionToken } from '@angular/core';
import { ProductService } from '../../common/backend/product.service';
import { AddressForm } from '../../common/people/address.form';
import { NeededPaper } from '../../common/proposal/tax-papers.component';
import { Product } from '../../common/record/product';
import { SellerService } from '../../common/session/seller.service';
import { DocumentPolicy } from '../../common/summary/documents.rules';
import { atOffice, OfflineWays } from '../../common/summary/offline-ways';
import { Hold, SummarySection } from '../../common/summary/summary-settings';
import { AccidentProposal, AccidentQuote, SavedAccident } from './accident-replies';
import { AccidentInsured, AccidentRecord } from './accident.model';

export type AccidentBackEnd<R extends AccidentRecord> = ProductService<
  R,
  AccidentQuote,
  AccidentQuote,
  SavedAccident<R>
>;

/** What a product's first page tells and asks. */
export interface Landing {
  about: string;
  sums: readonly number[];
  /** Page model in which the chosen sum waits for the first form. */
  key: 'getQuoteRequestSPB' | 'getQuoteRequestEMI';
  /** By what they are called: "Brochure" → "BrochurePA.pdf" */
  documents: Readonly<Record<string, string>>;
}

export const USUAL_SUM = 500000;

/** What the screens that these products have alike want to know of theirs. */
export interface AccidentSale<R extends AccidentRecord> {
  product: Product<R>;
  landing: Landing;
  /** Fills in what a saved quote doesn't tell. `before`: its people, as far as they are known here. */
  settle(record: R, seller: SellerService, before: readonly AccidentInsured[]): void;
  /** The screen at which a proposal goes on; '' when it is complete. `isChanged`: see `SaleRules`. */
  missingScreen(record: R, seller: SellerService, isChanged?: boolean): string;
  /** How the proposer's address is asked, and the tax paper that nobody can do without. */
  address(): AddressForm['controls'];
  neededPaper: NeededPaper;
  /** Where the screens of the edition are that has made this record. */
  rootOf(record: R): string;
  sections(record: R): readonly SummarySection[];
  documents: DocumentPolicy<R>;
  hold(record: R, onFile: readonly string[]): Hold | undefined;
  offlineWays(record: R, seller: SellerService): OfflineWays | undefined;
  /** Nobody can pay online before the insurer has approved the proposal. */
  needsApproval?: true;
  /** What the summary's proposal says besides once it is paid offline. */
  paidOffline?: Partial<AccidentProposal>;
}

// The route of a product provides them.
export const SALE = new InjectionToken<AccidentSale<AccidentRecord>>('How it is sold');
export const BACK_END = new InjectionToken<AccidentBackEnd<AccidentRecord>>('Its back end');

export const AGENTS_WAYS = atOffice('PA', { goesOn: true, reportsDeclarations: true });
