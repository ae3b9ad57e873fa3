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

/** For a part of the summary itself, by its id. */
export interface PartLink {
  label: string;
  part: string;
}

export const ADD_DOCUMENTS_LINK: PartLink = { label: 'Add the documents', part: 'documents' };
/** Nobody has to change anything: another look at the saved quote may do. */
export const TRY_AGAIN_LINK: PartLink = { label: 'Try again', part: '' };

export interface SummarySection {
  heading: string;
  facts: Fact[];
  /** Answers for which the customer is responsible. */
  answers?: readonly AskedQuestion[];
  /** The screen on which it can be changed; '' where there is nothing to choose. */
  screen: string;
  /** What can be changed elsewhere: "Add or remove" */
  extraLinks?: readonly ChangeLink[];
}

/** Why nobody can agree to a proposal yet, submit it or pay. */
export interface SaleHold {
  reason: string;
  /** The same beside the price: "With the insurer" */
  shortReason: string;
  /** Where that can be changed: the next step then, for whoever may go there. */
  changeLink?: ChangeLink | PartLink;
  /** A cheque or receipt from before it can still be entered, if the customer had agreed. */
  allowsEarlierCheque?: true;
}

/** What the back end is asked to do with a proposal. */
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
   * Sends a changed record, as the screens between the change and the summary would have done. The
   * value is what it has become.
   */
  saveChangedRecord(record: R): Observable<Outcome<R>>;
  /** For a summary that has to know more of the saved quote than the forms. `typesOnFile`: the documents known here, by type. */
  retrieveQuote?(quoteId: string, typesOnFile: readonly string[]): Observable<Outcome<unknown>>;
  /** Who made the quote, where the record tells that apart from in whose name it goes on. */
  agent?(record: R): AuthenticationData | undefined;
  /** What the customer should check. A fact without a text is left out. */
  summarySections(record: R): readonly SummarySection[];
  /** `typesOnFile`: the types of the documents that are there. */
  findHold?(record: R, typesOnFile: readonly string[]): SaleHold | undefined;
  /** Without it, the back end takes no documents, nor the declarations. */
  documentRules?: DocumentRules<R>;
  /** Why the customer has to pay today, where a link that goes out now would be dead tomorrow; '' elsewhere. */
  payTodayReason?(record: R): string;
  /** An underwriter may have to look at the proposal, as far as the saved quote tells. */
  isReferredToUnderwriter?(record: R): boolean;
  /** The back end only notes a signed form. The proposal follows it: an underwriter may have to see that. */
  sendsFormFirst?: true;
  /** What customers declare besides the usual. */
  extraDeclarations?(record: R): readonly string[];
  /** Statuses of saved quotes whose declarations are not asked for: "B" is paid. */
  declaredStatuses: readonly string[];
  /** What a proposal says beside the usual, by what the back end is asked to do with it. */
  proposalFields(record: R, call: ProposalCall): Partial<GProposal>;
  /** Where the back end sends the customer the proposal form only when asked: the request for that. */
  proposalFormRequest?(record: R): GProposal;
  /** Has the payment link sent, where that isn't asked for with the proposal. */
  sendLink?(record: R): Observable<Outcome<string>>;
  /** Nobody can pay online before the insurer has approved the proposal, not even when no clear answer comes. */
  needsInsurerApproval?: true;
  /** The address of the payment page, if not the usual one. */
  gatewayPathKey?: 'DUZ_DV_PG_PATH';
  /** A consent that the back end reports changes nothing then, as with `awaitsDeclarations`. */
  ignoresConsent?(record: R): boolean;
  /** The state of the consent comes with the insurer's approval, without which nobody can go on. */
  getsApprovalWithConsent?: true;
  /**
   * What has to go out before the customer is asked to agree: a back end may take a consent back with whatever
   * is saved after it.
   */
  stepBeforeConsent?(record: R): Step<R, unknown> | undefined;
  /** Whether the proposal goes out by itself as soon as the customer has agreed, by code or on paper. */
  submitsAfterConsent(record: R): boolean;

  /** How the seller takes premiums offline. Without it, or without an answer, not at all. */
  offlinePaymentRules?(record: R): OfflinePaymentRules | undefined;
  /**
   * Whether the customer can be asked by link to agree to an offline payment; also where somebody else
   * than this seller takes it.
   */
  canAskConsentByLink(record: R): boolean;
}
