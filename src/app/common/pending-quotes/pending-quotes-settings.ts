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
  /** Set if sellers can also find the quotes of other sellers. */
  showsOtherSellersQuotes?: true;
  /**
   * What users can do with the quotes in the list. By default, all actions are allowed. Without "policy", the search
   * form has no field for a policy number.
   */
  allowedActions?: readonly QuoteAction[];
  /** Replaces the usual statuses in the search form. */
  quoteStatuses?: readonly Option[];
  backEnd: Pick<
    ProductService<R, unknown, unknown, unknown>,
    | 'searchPendingQuotes'
    | 'getexpireyDate'
    | 'consentState'
    | 'saveGProposerDetails'
    | 'getProposaldata'
  >;
  /** Sends the customer a link to the quote. By default, `backEnd.saveGProposerDetails` does so. */
  sendLink?(request: GProposal): Observable<Outcome<string>>;
  /**
   * Writes the customer's mobile number and e-mail address from the list into the record. Set this if saved quotes lack
   * these contacts.
   */
  applyContact?(record: R, mobile: string, email: string): void;
  /**
   * Returns a message about what the seller has to enter before the customer can get a link, or '' if nothing is
   * missing.
   */
  getMissingAnswersMessage?(record: R): string;
  /**
   * After a link was sent, writes the quote's number and the customer's details into a new record for the thank-you
   * page.
   */
  applySentQuote(record: R, sentQuote: { quoteId: string; name: string; email: string }): void;
}
