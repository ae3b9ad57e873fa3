import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationStart, Router } from '@angular/router';
import {
  combineLatest,
  EMPTY,
  filter,
  mergeMap,
  Observable,
  of,
  shareReplay,
  Subscription,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { assignKnownFields } from '../assign-to';
import { LookupClient } from '../backend/lookup-client';
import { acceptedOutcome, isUnclearOutcome, Outcome } from '../backend/outcome';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { Consent } from '../backend/product-replies';
import { emitNoReplyAfterTimeout, emitNoReplyThenLateReply } from '../backend/short-timeout';
import { AuthenticationData, StoredDocument } from '../common.model';
import { HOW_TO_VERIFY_IDENTITY_TEXT, NOT_FINISHED_TEXT } from '../kyc/kyc-client';
import { KycService } from '../kyc/kyc.service';
import { isPaid } from '../product/paid';
import { getRecordAgent } from '../product/product';
import { CurrentSale } from '../record/current-sale';
import { MessageService } from '../record/message.service';
import { ALL_PROOFS, CONSENT_PROOFS, ProofsService } from '../saved-quote/proofs.service';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { ModelDataService } from '../session/model-data.service';
import { Proof, ShownProposal } from '../session/page-models';
import { completeAgentData, SellerService } from '../session/seller.service';
import { PROPOSAL_FORM } from './documents.rules';
import { isBackFromKyc, readQuoteIdFromUrl } from './linked-quote';
import { OfflinePaymentRules } from './offline-payment-rules';
import { getHeadingsOfChangedSections, hashShownProposal } from './shown-proposal';
import { SummarySettings } from './summary-settings';
import {
  applyOrClearConsent,
  clearInvalidConsentProofs,
  hasCustomerAgreed,
  PAYMENT_MODES_UNKNOWN_TEXT,
  readConsentProofs,
  resolveConsent,
  SummaryRecord,
} from './summary.rules';

const CUT_OFF_LINK_TEXT = 'Open the complete link from your message, or ask for a new one';
const CONSENT_UNKNOWN_TEXT = 'We could not check whether consent was already given';
const DOCUMENTS_UNKNOWN_TEXT = 'We could not check which documents are on file';

type Refusal = Extract<Outcome, { ok: false }>;

/** Replies that the summary needs in addition to the saved quote. */
interface SummaryReplies {
  consent: Outcome<Consent>;
  documents: Outcome<readonly StoredDocument[]>;
  paymentModes: Outcome<readonly string[]>;
}

interface RequestedReplies {
  /**
   * The mobile number, quote id and payment rules that the requests were sent with. If any of these has changed since,
   * the replies can't be used.
   */
  parametersKey: string;
  replies: { [K in keyof SummaryReplies]: Observable<SummaryReplies[K]> };
}

/** Loads the proposal for the summary, with its consent, documents and payment methods, and keeps their state. */
@Injectable()
export class SummaryState<R extends SummaryRecord> {
  private readonly pageModels = inject(ModelDataService);
  private readonly messageService = inject(MessageService);
  private readonly lookupClient = inject(LookupClient);
  private readonly policyServicesClient = inject(PolicyServicesClient);
  private readonly kycService = inject(KycService);
  private readonly proofsService = inject(ProofsService);
  private readonly saleRules = inject(SALE_RULES);
  private readonly sellerService = inject(SellerService);
  private readonly sellerAuthentication = this.sellerService.getAuthData();
  private readonly destroyRef = inject(DestroyRef);
  private readonly routeSnapshot = inject(ActivatedRoute).snapshot;
  private quoteIdFromLink?: string;
  private needsKycProviderResult = isBackFromKyc();
  private currentSale!: CurrentSale<R>;
  private summarySettings!: SummarySettings<R>;
  private refreshSubscription?: Subscription;
  /** The proofs of consent, such as a code or a signed form, that the replies in this refresh have reported. */
  private reportedConsentProofs?: Record<Proof, boolean>;
  private readonly missingReplyWarnings = signal<readonly string[]>([]);
  /** Whether the user is back from the KYC check, and the summary still waits for its result. */
  private readonly isKycPending = signal(false);
  /**
   * Emits when the user leaves the summary. This ends running requests, because a late reply would overwrite the record
   * of the next screen.
   */
  private readonly navigationFromSummary = inject(Router).events.pipe(
    filter((event) => event instanceof NavigationStart && this.isSummaryReady()),
  );

  /**
   * Called when replies arrive after the sale has continued without them. The proposal can perhaps be submitted then.
   */
  onLateSummaryReplies?: (hasLatestQuote: boolean) => void;
  /** Shown while the page is blocked: "Getting the proposal"; '' if it isn't blocked. */
  readonly busyText = signal('');
  readonly isProposalShown = signal(false);
  readonly hasRefreshFailed = signal(false);
  /** Warnings about missing replies that the sale can continue without. */
  readonly refreshWarnings = computed(() => {
    if (!this.isSummaryReady()) return [];
    return this.isKycPending()
      ? [...this.missingReplyWarnings(), NOT_FINISHED_TEXT]
      : this.missingReplyWarnings();
  });
  readonly canRetryRefresh = computed(
    () => this.hasRefreshFailed() || this.refreshWarnings().length > 0,
  );
  /** True if the link has no readable quote id, so that there is no quote to show. */
  readonly isQuoteIdMissing = signal(false);
  /** Whether the last refresh is complete, so that the sale can continue. */
  readonly isSummaryReady = signal(false);
  /** Whether the last refresh has loaded the saved quote. */
  readonly hasLatestQuote = signal(false);
  readonly areDeclarationsAccepted = signal(false);
  /** Whether the back end reports a consent to an earlier version of the proposal. */
  readonly isConsentOutdated = signal(false);
  /** False if the back end's last reply didn't say whether the customer has agreed. */
  readonly isConsentKnown = signal(false);
  /** The price at the last consent, if that consent is no longer valid. 0 if the price is unknown. */
  readonly agreedPrice = signal<number | undefined>(undefined);
  readonly headingsChangedSinceConsent = signal<readonly string[]>([]);
  readonly storedDocuments = signal<readonly StoredDocument[]>([]);
  /** Types of documents that were uploaded from this page. The back end's list may not have them yet. */
  readonly uploadedDocumentTypes = signal<readonly string[]>([]);
  readonly documentTypesOnFile = computed(() => [
    ...new Set([
      ...this.storedDocuments().map(({ fileType }) => fileType),
      ...this.uploadedDocumentTypes(),
    ]),
  ]);
  /** The offline payment methods that this seller can use, for example "receipt" and "cheque". */
  readonly allowedPaymentModes = signal<readonly string[]>([]);
  /**
   * Saves what the user has entered on the summary itself, such as the sales person, then continues the sale. Undefined
   * if there is nothing to save.
   */
  readonly saveEntriesCallback = signal<((continueSale: () => void) => void) | undefined>(
    undefined,
  );

  /**
   * Shows the record in this browser at once. After a click on a link, the summary first loads the saved quote, unless
   * the record has unsaved changes. Returns false if there is no quote to show.
   */
  initializeOrReportIncompleteLink(
    currentSale: CurrentSale<R>,
    summarySettings: SummarySettings<R>,
  ): boolean {
    this.currentSale = currentSale;
    this.summarySettings = summarySettings;
    this.quoteIdFromLink = readQuoteIdFromUrl(currentSale.product, this.routeSnapshot);
    if (
      this.quoteIdFromLink === '' ||
      !(this.quoteIdFromLink || currentSale.wasRestoredFromStorage)
    ) {
      this.isQuoteIdMissing.set(true);
      this.messageService.show('This link is incomplete', CUT_OFF_LINK_TEXT);
      return false;
    }
    this.isProposalShown.set(!this.quoteIdFromLink || !!currentSale.localState.isUnsaved);
    return true;
  }

  /**
   * Loads the saved quote, the consent, the documents and the payment methods. Calls `onReady` when the sale can
   * continue; `hasLatestQuote` is false if the saved quote didn't load. If there is a `busyText`, the page is blocked
   * meanwhile.
   */
  refresh(onReady?: (hasLatestQuote: boolean) => void, busyText = ''): void {
    this.isSummaryReady.set(false);
    this.hasRefreshFailed.set(false);
    this.busyText.set(this.isProposalShown() ? busyText : 'Getting the proposal');
    this.reloadProposal(onReady);
  }

  /**
   * Refreshes without blocking the page. If there is no reply, nothing changes and no message appears, because the user
   * hasn't asked for this refresh.
   */
  reloadProposalInBackground(onReady: () => void): void {
    this.reloadProposal(onReady, isUnclearOutcome);
  }

  private reloadProposal(
    onReady?: (hasLatestQuote: boolean) => void,
    shouldIgnoreOutcome: (outcome: Outcome<unknown>) => boolean = () => false,
  ): void {
    // The mobile number and quote id are already known, so these requests needn't wait for the saved quote.
    const earlyReplies =
      this.isProposalShown() && !this.isRecordIncomplete()
        ? this.requestSummaryReplies()
        : undefined;
    const handleQuoteOutcome = (outcome: Outcome<unknown>) => {
      if (shouldIgnoreOutcome(outcome)) return EMPTY;
      this.busyText.set('');
      this.hasLatestQuote.set(outcome.ok);
      if (outcome.ok) this.isProposalShown.set(true);
      else this.showRefreshRefusal(outcome);
      return this.isProposalShown()
        ? this.awaitAndApplySummaryReplies(earlyReplies, outcome.ok, onReady)
        : EMPTY;
    };
    // Cancels an earlier refresh, because its late reply would restore an old state.
    this.refreshSubscription?.unsubscribe();
    this.isKycPending.set(false);
    this.refreshSubscription = this.retrieveQuote()
      .pipe(
        switchMap(handleQuoteOutcome),
        takeUntil(this.navigationFromSummary),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({ error: this.showRefreshFailure });
  }

  private readonly showRefreshFailure = (error: unknown) => {
    this.busyText.set('');
    this.hasRefreshFailed.set(true);
    this.messageService.reportUnreadableReply(error);
  };

  private retrieveQuote(
    shouldSaveKycResult = this.needsKycProviderResult &&
      this.kycService.shouldSaveProviderResult(this.currentSale),
  ): Observable<Outcome<unknown>> {
    const { product, value } = this.currentSale;
    const { retrieve } = this.saleRules.savedQuotes!;
    const recordBefore = value();
    const quoteId = this.quoteIdFromLink || product.quoteId(recordBefore);
    return (
      this.summarySettings.retrieveQuote?.(quoteId, this.documentTypesOnFile()) ?? retrieve(quoteId)
    ).pipe(
      switchMap((outcome) => {
        if (!outcome.ok) return of(outcome);
        if (value() !== recordBefore) return this.retrieveQuote(shouldSaveKycResult); // the record has changed meanwhile
        this.currentSale.replaceWithSavedQuote(outcome.value, (record) => {
          record.otpVerified = recordBefore.otpVerified; // the saved quote may have an outdated consent
        });
        return this.getAgentDetails().pipe(
          switchMap(() => (shouldSaveKycResult ? this.applyKycResultAndReload() : of(outcome))),
        );
      }),
    );
  }

  private getQuoteAgent(): AuthenticationData | undefined {
    const { product, value } = this.currentSale;
    return this.summarySettings.getQuoteAgent?.(value()) ?? getRecordAgent(product, value());
  }

  private applyKycResultAndReload(): Observable<Outcome<unknown>> {
    const agent = this.sellerAuthentication ? undefined : this.getQuoteAgent();
    // Reloads the quote after the KYC result, or after a few seconds without one. `getkycDetails` still applies a late
    // result.
    return this.getkycDetails(agent).pipe(
      mergeMap((_, earlierResultCount) => (earlierResultCount ? EMPTY : this.retrieveQuote(false))),
    );
  }

  /**
   * Gets the result of the KYC check and applies it to the record. Users who have just returned from the check are told
   * why it has failed, and can try again if there is no reply.
   */
  private getkycDetails(agent?: AuthenticationData): Observable<unknown> {
    const neededKycProviderResult = this.needsKycProviderResult;
    const { product, value } = this.currentSale;
    const kycResult = neededKycProviderResult
      ? this.kycService.getAndSaveKycResult(this.currentSale, agent)
      : this.kycService.getAndSaveEarlierResult(this.currentSale);
    this.isKycPending.set(neededKycProviderResult);
    return kycResult.pipe(
      tap((result) => {
        this.isKycPending.set(false);
        // If only the KYC result has changed the proposal, the consent stays valid. Earlier changes by other users
        // still need a new consent, because `proposalBefore` includes them.
        const proposalBefore = this.hashProposalParts();
        this.kycService.applyAndStoreKycOutcome(this.currentSale, result);
        this.proofsService.replaceStoredProposal(
          product.quoteId(value()),
          proposalBefore,
          this.hashProposalParts(),
        );
        this.needsKycProviderResult = neededKycProviderResult && isUnclearOutcome(result);
        if (this.needsKycProviderResult) this.hasRefreshFailed.set(true);
        if (!neededKycProviderResult || result.ok) return;
        this.messageService.show(...result.messages);
        if (result.reason === 'not-verified') this.messageService.show(HOW_TO_VERIFY_IDENTITY_TEXT);
      }),
      emitNoReplyThenLateReply(),
    );
  }

  private showRefreshRefusal({ messages, reason }: Refusal): void {
    this.messageService.show(...messages);
    // If the link leads to no quote, another try wouldn't help.
    this.hasRefreshFailed.set(!this.quoteIdFromLink || reason !== 'hidden');
    if (reason === 'hidden') this.isProposalShown.set(false);
    // The e-mail program may have cut off the end of the link.
    const mayLinkBeCutOff =
      this.quoteIdFromLink && !this.isProposalShown() && reason !== 'unanswered';
    if (mayLinkBeCutOff && this.sellerService.isCustomer())
      this.messageService.show(CUT_OFF_LINK_TEXT);
  }

  private isRecordIncomplete(): boolean {
    return !!this.saleRules.findFirstIncompleteScreen(this.currentSale.value());
  }

  /**
   * Waits a few seconds for the replies, then lets the sale continue without the missing ones. Late replies are still
   * applied.
   */
  private awaitAndApplySummaryReplies(
    earlyReplies: RequestedReplies | undefined,
    hasLatestQuote: boolean,
    onReady?: (hasLatestQuote: boolean) => void,
  ): Observable<unknown> {
    const { value } = this.currentSale;
    if (this.isRecordIncomplete()) {
      this.isSummaryReady.set(true);
      return EMPTY;
    }
    const { replies } =
      earlyReplies?.parametersKey === JSON.stringify(this.getSummaryRequestParameters())
        ? earlyReplies
        : this.requestSummaryReplies();
    const needsKycResult =
      value().eKYCVerified === 'No' && !this.kycService.shouldSaveProviderResult(this.currentSale);
    let hasCalledOnReady = false;
    this.reportedConsentProofs = undefined;
    return combineLatest({
      consent: this.needsConsentReply()
        ? replies.consent
        : replies.consent.pipe(emitNoReplyThenLateReply()),
      documents: replies.documents.pipe(emitNoReplyThenLateReply()),
      paymentModes: replies.paymentModes.pipe(emitNoReplyThenLateReply()),
      kyc: needsKycResult ? this.getkycDetails() : of(undefined),
    }).pipe(
      tap((summaryReplies) => {
        if (!this.applySummaryReplies(summaryReplies, hasLatestQuote)) return;
        if (hasCalledOnReady) return this.onLateSummaryReplies?.(hasLatestQuote);
        hasCalledOnReady = true;
        onReady?.(hasLatestQuote);
      }),
    );
  }

  /**
   * Whether the sale has to wait for the reply about the consent. Without it, a customer who has already agreed and
   * paid might be asked to agree again.
   */
  private needsConsentReply(): boolean {
    const record = this.currentSale.value();
    return (
      !!this.summarySettings.getsApprovalWithConsentReply ||
      (isPaid(record) && !hasCustomerAgreed(record))
    );
  }

  /** Returns false if the reply about the consent is missing, and the sale can't continue without it. */
  private applySummaryReplies(
    { consent, documents, paymentModes }: SummaryReplies,
    hasLatestQuote: boolean,
  ): boolean {
    // Ignores an empty list, because documents that were on file can't have disappeared.
    if (documents.ok && documents.value.length) {
      this.storedDocuments.set(documents.value);
      this.storeProposerDocumentTypesOnFile();
    }
    if (paymentModes.ok) this.allowedPaymentModes.set(paymentModes.value);
    // If the list of documents has a signed form, the customer has signed, even if the saved quote doesn't say so.
    if (this.documentTypesOnFile().includes(PROPOSAL_FORM)) {
      this.currentSale.editRecord((record) => void (record.documentUpload = 'Yes'));
    }
    if (!consent.ok && this.needsConsentReply()) {
      this.showRefreshRefusal(consent);
      return false;
    }
    const reportedConsent = consent.ok ? consent.value : undefined;
    this.isConsentKnown.set(!!reportedConsent && reportedConsent !== 'untold');
    this.currentSale.editRecord((record) => {
      const consentState = this.resolveCurrentConsent(record, reportedConsent);
      if (consentState === 'verified' && this.summarySettings.shouldIgnoreReportedConsent?.(record))
        return;
      const hasAcceptedDeclarations = applyOrClearConsent(
        record,
        consentState,
        this.currentSale.isBankUser(),
        this.currentSale.product.consent,
      );
      const hasAllReplies = hasLatestQuote && documents.ok && consent.ok;
      // Whether the replies are enough to tell if the customer has given this proof of consent. For a one-time code,
      // the list of documents isn't needed.
      const isProofStateKnown = (proof: Proof) =>
        hasAllReplies || (proof === 'code' && hasLatestQuote && this.isConsentKnown());
      this.areDeclarationsAccepted.set(
        isPaid(record)
          ? hasAcceptedDeclarations
          : this.revalidateConsentProofs(
              record,
              hasAcceptedDeclarations,
              isProofStateKnown,
              consent,
            ),
      );
    });
    this.currentSale.storeRecord();
    this.missingReplyWarnings.set([
      ...(consent.ok || hasCustomerAgreed(this.currentSale.value()) ? [] : [CONSENT_UNKNOWN_TEXT]),
      ...(documents.ok || this.storedDocuments().length ? [] : [DOCUMENTS_UNKNOWN_TEXT]),
      ...(paymentModes.ok || this.allowedPaymentModes().length ? [] : [PAYMENT_MODES_UNKNOWN_TEXT]),
    ]);
    this.isSummaryReady.set(true);
    return true;
  }

  /**
   * Returns the current consent. If the consent service doesn't say whether there is one, a consent that was known
   * before usually stays valid, but not if the insurer has refused the proposal.
   */
  private resolveCurrentConsent(record: R, reportedConsent?: Consent): Consent {
    const { consent, quoteId } = this.currentSale.product;
    const consentWithoutCode = this.areDeclarationsAccepted() ? 'declared' : 'none';
    const currentQuoteId = quoteId(record);
    const isProposalRefused =
      this.proofsService.isProposalAccepted(currentQuoteId) === false &&
      !this.proofsService.isProposalUnanswered(currentQuoteId);
    return resolveConsent(reportedConsent, record.otpVerified ? 'verified' : consentWithoutCode, {
      ...consent,
      ...(isProposalRefused && { expires: 'untold' }),
    });
  }

  private storeProposerDocumentTypesOnFile(): void {
    const { proposerDocumentTypes = [] } = this.summarySettings.documentRules ?? {};
    const proposerTypesOnFile = proposerDocumentTypes.filter((type) =>
      this.documentTypesOnFile().includes(type),
    );
    this.proofsService.storeProposerDocumentTypes(
      this.currentSale.product.quoteId(this.currentSale.value()),
      proposerTypesOnFile,
    );
  }

  /**
   * Removes proofs of consent from the record, such as a one-time code or a signed form, if the proposal has changed
   * since. Returns whether the declarations are still valid.
   */
  private revalidateConsentProofs(
    record: R,
    hasAcceptedDeclarations: boolean,
    isProofStateKnown: (proof: Proof) => boolean,
    consent: Outcome<Consent>,
  ): boolean {
    const reportedProofs = readConsentProofs(record, hasAcceptedDeclarations);
    // Adds the proofs that the saved quote has, but that an earlier call in this refresh has removed from the record.
    for (const proof of ['form', 'link', 'paper'] as const) {
      reportedProofs[proof] ||= !!this.reportedConsentProofs?.[proof];
    }
    this.reportedConsentProofs = reportedProofs;
    const quoteId = this.currentSale.product.quoteId(record);
    const validProofs = this.proofsService.revalidateAndStoreProofs(
      quoteId,
      this.hashProposalParts(record),
      reportedProofs,
      ALL_PROOFS.filter(isProofStateKnown),
    );
    clearInvalidConsentProofs(record, validProofs);
    const hasAgreed = CONSENT_PROOFS.some((proof) => validProofs[proof]);
    const outdatedProofs = CONSENT_PROOFS.filter(
      (proof) => reportedProofs[proof] && !validProofs[proof],
    );
    // Ignores an outdated one-time code that the back end no longer has. Otherwise, the refresh after a click on the
    // main button could change the next step, and the clicked step wouldn't run.
    this.isConsentOutdated.set(
      consent.ok
        ? outdatedProofs.some((proof) => proof !== 'code' || consent.value === 'verified')
        : outdatedProofs.length > 0 || (!hasAgreed && this.isConsentOutdated()),
    );
    const agreedProposal = this.proofsService.getAgreedProposal(quoteId);
    this.agreedPrice.set(
      hasAgreed
        ? undefined
        : (agreedProposal?.premium ?? (this.isConsentOutdated() ? 0 : undefined)),
    );
    this.headingsChangedSinceConsent.set(
      getHeadingsOfChangedSections(agreedProposal, this.hashProposalParts(record)),
    );
    return validProofs.declarations;
  }

  private hashProposalParts(record = this.currentSale.value()): ShownProposal {
    return hashShownProposal(
      this.currentSale.product,
      this.summarySettings.summarySections(record),
      record,
    );
  }

  /** Returns how the premium can be paid offline. Undefined for customers who can only pay online. */
  getOfflinePaymentRulesForUser(): OfflinePaymentRules | undefined {
    const paymentRules = this.summarySettings.offlinePaymentRules?.(this.currentSale.value());
    return paymentRules?.allowsCustomers || !this.sellerService.isCustomer()
      ? paymentRules
      : undefined;
  }

  private getSummaryRequestParameters(): [
    mobile: string,
    quoteId: string,
    paymentRules?: OfflinePaymentRules,
  ] {
    const { product, value } = this.currentSale;
    return [
      product.customer(value()).mobile,
      product.quoteId(value()),
      this.getOfflinePaymentRulesForUser(),
    ];
  }

  /** Sends the requests at once, before anything subscribes to the replies. */
  private requestSummaryReplies(): RequestedReplies {
    const { backEnd, documentRules } = this.summarySettings;
    const requestParameters = this.getSummaryRequestParameters();
    const [mobile, quoteId, paymentRules] = requestParameters;
    const sendAndShareReply = <T>(request: Observable<T>): Observable<T> => {
      const sharedRequest = request.pipe(takeUntilDestroyed(this.destroyRef), shareReplay(1));
      sharedRequest.subscribe();
      return sharedRequest;
    };
    return {
      parametersKey: JSON.stringify(requestParameters),
      replies: {
        consent: sendAndShareReply(backEnd.consentState(mobile, quoteId)),
        documents: sendAndShareReply(
          documentRules ? backEnd.getDocumentDetails(quoteId) : of(acceptedOutcome([])),
        ),
        paymentModes: sendAndShareReply(
          paymentRules
            ? this.policyServicesClient.getpaymentModes(paymentRules)
            : of(acceptedOutcome([])),
        ),
      },
    };
  }

  /**
   * Loads the agent's API key, which later screens need and customers don't have. The summary waits for the key only if
   * the saved quote lacks it.
   */
  private getAgentDetails(): Observable<unknown> {
    const { product, value } = this.currentSale;
    const quoteAgent = getRecordAgent(product, value()) ?? {};
    if (this.sellerService.canTakeOverQuoteOf(quoteAgent.agentId)) return of(undefined);
    const agentDetailsRequest = this.lookupClient
      .getAgentDetails(this.getQuoteAgent()?.agentId ?? '')
      .pipe(
        tap((outcome) => {
          if (outcome.ok)
            this.pageModels.setPageModel('quoteAgent', completeAgentData(outcome.value));
        }),
      );
    if (quoteAgent.apiKey) {
      agentDetailsRequest.subscribe();
      return of(undefined);
    }
    const appliedAgentDetails = agentDetailsRequest.pipe(
      tap((outcome) => {
        if (!outcome.ok || !product.agentKey) return;
        const agent = { [product.agentKey]: completeAgentData(quoteAgent, outcome.value) };
        this.currentSale.editRecord((record) => assignKnownFields(record, agent as object));
        this.currentSale.storeRecord();
      }),
      takeUntil(this.navigationFromSummary),
      takeUntilDestroyed(this.destroyRef),
      shareReplay(1),
    );
    // Products that request the insurer's approval need the key. The others wait a few seconds at most.
    return this.summarySettings.getsApprovalWithConsentReply
      ? appliedAgentDetails
      : appliedAgentDetails.pipe(emitNoReplyAfterTimeout());
  }
}
