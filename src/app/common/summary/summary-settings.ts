import { Observable } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { ProductService } from '../backend/product.service';
import { AuthenticationData, GProposal } from '../common.model';
import { Fact } from '../look/facts.component';
import { Step } from '../record/step';
import { AskedQuestion } from './asked-questions';
import { DocumentRules } from './documents.rules';
import { OfflinePaymentRules } from './offline-payment-rules';

export interface ChangeLink {
  label: string;
  screen: string;
}

/** A link to a section of the summary itself, by the id of the section's element. */
export interface SectionLink {
  label: string;
  part: string;
}

export const ADD_DOCUMENTS_LINK: SectionLink = { label: 'Add the documents', part: 'documents' };
/** A link that refreshes the summary. Use it if the sale is on hold until the insurer's reply arrives. */
export const TRY_AGAIN_LINK: SectionLink = { label: 'Try again', part: '' };

export interface SummarySection {
  heading: string;
  facts: Fact[];
  /** Questions with the answers that the customer has to check, for example about health. */
  answers?: readonly AskedQuestion[];
  /** The screen where the section can be changed; '' if it can't be changed. */
  screen: string;
  /** Links to screens that change parts of this section, for example "Add or remove". */
  extraLinks?: readonly ChangeLink[];
}

/** Why a proposal can't be agreed to, submitted or paid yet. */
export interface SaleHold {
  reason: string;
  /** A shorter text for the bar with the price, for example "With the insurer". */
  shortReason: string;
  /**
   * A link to the screen or section that has to be changed before the sale can continue. The main button opens this
   * link, if the user can open that screen.
   */
  changeLink?: ChangeLink | SectionLink;
  /** Set if a seller can still enter a cheque or receipt that the customer gave before the sale was put on hold. */
  allowsChequeGivenBeforeHold?: true;
}

/** The operations that send the proposal. Each adds its own fields to the request. */
export type ProposalCall = 'submitSummaryDetails' | 'sendProposalForm' | 'sendLink' | 'getconsent';

export interface SummarySettings<R> {
  backEnd: Pick<
    ProductService<R, unknown, unknown, unknown>,
    | 'consentState'
    | 'saveGProposerDetails'
    | 'uploadDocument'
    | 'getDocumentDetails'
    | 'getDocumentById'
  >;
  /**
   * Saves the record after a change on a screen that the user has opened from the summary. Also sends the requests of
   * the later screens, which the user has skipped, for example for the new price.
   */
  saveChangedRecord(record: R): Observable<Outcome<R>>;
  /**
   * Loads the saved quote, if the summary needs more data than the usual request returns, such as the state of the
   * insurer's review.
   */
  retrieveQuote?(
    quoteId: string,
    documentTypesOnFile: readonly string[],
  ): Observable<Outcome<unknown>>;
  /** Returns the agent who made the quote. Needed if records also have another agent, who continues the sale. */
  getQuoteAgent?(record: R): AuthenticationData | undefined;
  /** Returns the facts and answers that the customer should check. Facts without a text aren't shown. */
  summarySections(record: R): readonly SummarySection[];
  /** Returns why the sale can't continue yet, for example because a document isn't on file; undefined if it can. */
  findSaleHold?(record: R, documentTypesOnFile: readonly string[]): SaleHold | undefined;
  /** Set if documents and declarations can be uploaded to the back end. */
  documentRules?: DocumentRules<R>;
  /** Returns why the customer has to pay today, for example because the policy starts today; '' if they needn't. */
  getPayTodayReason?(record: R): string;
  /** Whether an underwriter may have to review the proposal, according to the saved quote. */
  isReferredToUnderwriter?(record: R): boolean;
  /** Set if the request that reports a signed form doesn't submit the proposal, so that a second request is needed. */
  submitsSignedProposalSeparately?: true;
  /** Returns declarations that this product needs in addition to the two usual ones. */
  getExtraDeclarations?(record: R): readonly string[];
  /** Statuses of saved quotes for which the customer needn't accept the declarations, such as "B" for a paid quote. */
  statusesWithoutDeclarations: readonly string[];
  /** Returns fields to add to the request with the proposal, or to replace in it. */
  getProposalFields(record: R, call: ProposalCall): Partial<GProposal>;
  /** Returns the request that sends the customer the proposal form, if that needs a separate request. */
  createProposalFormRequest?(record: R): GProposal;
  /**
   * Asks the back end to send the customer a payment link. By default, the summary sends the proposal with a field that
   * asks for the link.
   */
  sendLink?(record: R): Observable<Outcome<string>>;
  /**
   * Set if nobody can pay online before the insurer has approved the proposal. By default, customers can also pay if
   * the insurer repeatedly doesn't reply.
   */
  needsInsurerApproval?: true;
  /** The key of the setting with the payment page's URL, if this product doesn't use the usual payment page. */
  gatewayPathKey?: 'DUZ_DV_PG_PATH';
  /**
   * Whether to ignore a consent that the back end reports. Some back ends report one for a paid quote that still lacks
   * the declarations.
   */
  shouldIgnoreReportedConsent?(record: R): boolean;
  /** Set if the reply about the consent also has the insurer's approval. The sale can't continue without that reply. */
  getsApprovalWithConsentReply?: true;
  /** Returns a request to send before the customer agrees, because sending it later might cancel the consent. */
  getRequestBeforeConsent?(record: R): Step<R, unknown> | undefined;
  /** Whether the proposal is submitted automatically once the customer has agreed, with a one-time code or on paper. */
  submitsAfterConsent(record: R): boolean;

  /** Returns the rules for offline payments. Undefined if the seller can't take any. */
  offlinePaymentRules?(record: R): OfflinePaymentRules | undefined;
  /** Whether a link can ask the customer to agree to an offline payment. */
  canAskConsentByLink(record: R): boolean;
}
