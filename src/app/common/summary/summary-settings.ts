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

/** Leads to a part of the summary itself, by the id of its element. */
export interface PartLink {
  label: string;
  part: string;
}

export const ADD_DOCUMENTS_LINK: PartLink = { label: 'Add the documents', part: 'documents' };
/** Refreshes the summary. For a hold that the user can't change, but that may have ended meanwhile. */
export const TRY_AGAIN_LINK: PartLink = { label: 'Try again', part: '' };

export interface SummarySection {
  heading: string;
  facts: Fact[];
  /** Questions that the customer is responsible for, such as those about health. */
  answers?: readonly AskedQuestion[];
  /** The screen where the section can be changed; '' if it can't be changed. */
  screen: string;
  /** Links to other screens where the section can be changed: "Add or remove" */
  extraLinks?: readonly ChangeLink[];
}

/** Why a proposal can't be agreed to, submitted or paid yet. */
export interface SaleHold {
  reason: string;
  /** Shown beside the price: "With the insurer" */
  shortReason: string;
  /** Leads to what has to be changed before the sale can continue. The main button opens it if the user can. */
  changeLink?: ChangeLink | PartLink;
  /** Set if the seller can still enter a cheque or receipt from before the hold, once the customer has agreed. */
  allowsEarlierCheque?: true;
}

/** The purposes for which a proposal is sent to the back end. */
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
   * Saves a change that was made from the summary. Also sends the requests of the screens that were skipped. The
   * outcome has the saved record.
   */
  saveChangedRecord(record: R): Observable<Outcome<R>>;
  /**
   * Replaces the usual request for the saved quote, if the summary needs more data. `typesOnFile`: the types of the
   * documents that are known to be on file.
   */
  retrieveQuote?(quoteId: string, typesOnFile: readonly string[]): Observable<Outcome<unknown>>;
  /**
   * Returns the agent who made the quote, if the record has that agent in addition to the one who continues the sale.
   */
  agent?(record: R): AuthenticationData | undefined;
  /** What the customer should check. Facts without a text are left out. */
  summarySections(record: R): readonly SummarySection[];
  /** Returns why the sale can't continue yet. `typesOnFile`: the types of the documents that the back end has. */
  findHold?(record: R, typesOnFile: readonly string[]): SaleHold | undefined;
  /** Set if the back end takes documents and the declarations. */
  documentRules?: DocumentRules<R>;
  /** Why a customer who gets a link has to pay today, because it won't work tomorrow; '' if there is more time. */
  payTodayReason?(record: R): string;
  /** Whether an underwriter may have to review the proposal, according to the saved quote. */
  isReferredToUnderwriter?(record: R): boolean;
  /**
   * Set if the back end only stores the signed form. The proposal then follows in another request, because an
   * underwriter may have to review it.
   */
  sendsFormFirst?: true;
  /** Declarations of this product, in addition to the usual ones. */
  extraDeclarations?(record: R): readonly string[];
  /** Statuses of saved quotes for which no declarations are needed, such as "B" for a paid one. */
  declaredStatuses: readonly string[];
  /** Fields that this product adds to a proposal or changes in it. */
  proposalFields(record: R, call: ProposalCall): Partial<GProposal>;
  /** Returns the request that sends the customer the proposal form, if that needs a separate request. */
  proposalFormRequest?(record: R): GProposal;
  /** Requests the payment link. By default, the link is requested together with sending the proposal. */
  sendLink?(record: R): Observable<Outcome<string>>;
  /** Set if nobody can pay online before the insurer has approved the proposal. A missing reply is no approval. */
  needsInsurerApproval?: true;
  /** Set if the payment page has another address than usual. */
  gatewayPathKey?: 'DUZ_DV_PG_PATH';
  /** Whether to ignore a reported consent, for example for a paid quote that still needs its declarations. */
  ignoresConsent?(record: R): boolean;
  /** Set if the reply about the consent also has the insurer's approval. The sale can't continue without that reply. */
  getsApprovalWithConsent?: true;
  /** Returns a request that must be sent before the customer agrees, because it might cancel an earlier consent. */
  stepBeforeConsent?(record: R): Step<R, unknown> | undefined;
  /** Whether the proposal is submitted automatically once the customer has agreed, by code or on paper. */
  submitsAfterConsent(record: R): boolean;

  /** How the seller can take premiums offline. By default, or if undefined, the seller can't. */
  offlinePaymentRules?(record: R): OfflinePaymentRules | undefined;
  /** Whether a link can ask the customer to agree to an offline payment, even if another seller takes that payment. */
  canAskConsentByLink(record: R): boolean;
}
