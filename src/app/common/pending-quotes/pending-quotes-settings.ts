import { Observable } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { ProductService } from '../backend/product.service';
import { GProposal, QuoteFlags } from '../common.model';
import { Option } from '../fields/select.component';
import { Product } from '../product/product';
import { QuoteAction } from './pending-quotes.rules';

export interface PendingQuotesSettings<R extends QuoteFlags> {
  product: Product<R>;
  /** Finds only the quotes of this campaign. */
  campaignCode?: string;
  /** Finds the quotes of all sellers. */
  findsAllSellers?: true;
  /** What the list can do, if not all. Without "policy", nothing is found by a policy's number. */
  allowedActions?: readonly QuoteAction[];
  /** The states of its quotes, if not the usual ones. */
  statuses?: readonly Option[];
  backEnd: Pick<
    ProductService<R, unknown, unknown, unknown>,
    | 'searchPendingQuotes'
    | 'getexpireyDate'
    | 'consentState'
    | 'saveGProposerDetails'
    | 'getProposaldata'
  >;
  /** Has the customer's link sent, where that is answered otherwise than a proposal. */
  sendLink?(request: GProposal): Observable<Outcome<string>>;
  /** Enters how the customer is reached, where saved quotes don't tell it: the list does. */
  applyContact?(record: R, mobile: string, email: string): void;
  /** What only the seller can tell, and has to before the customer gets a link; '' when nothing is missing. */
  missingForLinkText?(record: R): string;
  /** Writes into a new record which quote was sent, and to whom. */
  applySentQuote(record: R, sentQuote: { quoteId: string; name: string; email: string }): void;
}
