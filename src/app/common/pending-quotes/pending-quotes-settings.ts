import { Observable } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { ProductService } from '../backend/product.service';
import { GProposal, QuoteFlags } from '../common.model';
import { Option } from '../fields/select.component';
import { Product } from '../product/product';
import { QuoteAction } from './pending-quotes.rules';

export interface PendingQuotesSettings<R extends QuoteFlags> {
  product: Product<R>;
  /** Limits the search to the quotes of this campaign. */
  campaignCode?: string;
  /** Set if sellers also find the quotes of other sellers. */
  findsAllSellers?: true;
  /** By default, the list offers all actions. Without "policy", the search has no field for a policy number. */
  allowedActions?: readonly QuoteAction[];
  /** Replaces the usual statuses in the search form. */
  statuses?: readonly Option[];
  backEnd: Pick<
    ProductService<R, unknown, unknown, unknown>,
    | 'searchPendingQuotes'
    | 'getexpireyDate'
    | 'consentState'
    | 'saveGProposerDetails'
    | 'getProposaldata'
  >;
  /** Requests the customer's link, if the back end's reply to that request has another format than usual. */
  sendLink?(request: GProposal): Observable<Outcome<string>>;
  /** Copies the customer's mobile number and e-mail address from the list, if saved quotes lack them. */
  applyContact?(record: R, mobile: string, email: string): void;
  /** Names what the seller has to enter before the customer can get a link; '' if nothing is missing. */
  missingForLinkText?(record: R): string;
  /** Writes into a new record which quote was sent by link, and to whom. */
  applySentQuote(record: R, sentQuote: { quoteId: string; name: string; email: string }): void;
}
