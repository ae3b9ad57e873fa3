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
import { assignTo } from '../assign-to';
import { LookupClient } from '../backend/lookup-client';
import { accepted, isUnclear, Outcome } from '../backend/outcome';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { Consent } from '../backend/product-replies';
import { allowLateReply, shortTimeout } from '../backend/short-timeout';
import { AuthenticationData, StoredDocument } from '../common.model';
import { HOW_TO_VERIFY_TEXT, NOT_FINISHED_TEXT } from '../kyc/kyc-client';
import { KycService } from '../kyc/kyc.service';
import { isPaid } from '../product/paid';
import { agentIn } from '../product/product';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { ALL_PROOFS, CONSENT_PROOFS, ProofsService } from '../saved-quote/proofs.service';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { ModelDataService } from '../session/model-data.service';
import { Proof, ShownProposal } from '../session/page-models';
import { SellerService, withApiKey } from '../session/seller.service';
import { PROPOSAL_FORM } from './documents.rules';
import { isBackFromKyc, linkedQuoteId } from './linked-quote';
import { OfflinePaymentRules } from './offline-payment-rules';
import { findChangedHeadings, toShownProposal } from './shown-proposal';
import { SummarySettings } from './summary-settings';
import {
  applyConsent,
  clearInvalidProofs,
  hasAgreed,
  PAYMENT_MODES_UNKNOWN_TEXT,
  readProofs,
  resolveConsent,
  SummaryRecord,
} from './summary.rules';

const CUT_OFF_LINK_TEXT = 'Open the complete link from your message, or ask for a new one';
const CONSENT_UNKNOWN_TEXT = 'We could not check whether consent was already given';
const DOCUMENTS_UNKNOWN_TEXT = 'We could not check which documents are on file';

type Refusal = Extract<Outcome, { ok: false }>;

/** What the saved quote doesn't tell. */
interface SummaryReplies {
  consent: Outcome<Consent>;
  documents: Outcome<readonly StoredDocument[]>;
  /** How the seller may take the premium */
  paymentModes: Outcome<readonly string[]>;
}

interface RequestedReplies {
  /** Who was asked about. */
  subjectKey: string;
  replies: { [K in keyof SummaryReplies]: Observable<SummaryReplies[K]> };
}

/** What a summary knows of its proposal, kept up to date: the back end knows more than this browser remembers. */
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
  private readonly authentication = this.sellerService.auth();
  private readonly destroyRef = inject(DestroyRef);
  private readonly route = inject(ActivatedRoute).snapshot;
  private linkedQuoteId?: string;
  private isBackFromKyc = isBackFromKyc();
  private record!: OpenRecord<R>;
  private summarySettings!: SummarySettings<R>;
  private refreshSubscription?: Subscription;
  /** What speaks for the proposal, as far as this look has told it. */
  private reportedProofs?: Record<Proof, boolean>;
  /** What no answer came about, in words. */
  private readonly missingReplyTexts = signal<readonly string[]>([]);
  /** Somebody is back from the KYC check, and its result isn't there yet. */
  private readonly isKycPending = signal(false);
  /** The next screen has the record then: an answer that comes later must not write over it. */
  private readonly navigationStart = inject(Router).events.pipe(
    filter((event) => event instanceof NavigationStart && this.isReady()),
  );

  /** For what a look has gone on without, and what comes after all: it may have held something. */
  onLateReplies?: (hasLatestQuote: boolean) => void;
  /** What the user waits for while there is nothing to show. */
  readonly busyText = signal('');
  readonly isShown = signal(false);
  readonly hasFailed = signal(false);
  /** What the sale goes on without, until it is known. */
  readonly warnings = computed(() => {
    if (!this.isReady()) return [];
    return this.isKycPending()
      ? [...this.missingReplyTexts(), NOT_FINISHED_TEXT]
      : this.missingReplyTexts();
  });
  readonly canRetry = computed(() => this.hasFailed() || this.warnings().length > 0);
  /** The link names no quote that could be looked for. */
  readonly isLinkCutOff = signal(false);
  /** Whether the record and all below are up to date. */
  readonly isReady = signal(false);
  /** Whether the last look has brought the saved quote. */
  readonly hasLatestQuote = signal(false);
  /** The declarations were accepted before. */
  readonly areDeclarationsAccepted = signal(false);
  /** The back end reports a consent that was given for something else. */
  readonly isConsentOutdated = signal(false);
  /** Whether the back end has told how the consent stands. */
  readonly isConsentKnown = signal(false);
  /** The customer has agreed to something else: the price of that, or 0 where nobody knows it. */
  readonly agreedPrice = signal<number | undefined>(undefined);
  /** The headings of what was otherwise then. */
  readonly changedHeadings = signal<readonly string[]>([]);
  readonly documents = signal<readonly StoredDocument[]>([]);
  /** The types of those that were sent from here: the list may not have them yet. */
  readonly uploadedTypes = signal<readonly string[]>([]);
  readonly typesOnFile = computed(() => [
    ...new Set([...this.documents().map(({ fileType }) => fileType), ...this.uploadedTypes()]),
  ]);
  /** "receipt", "cheque": how the seller may take the premium. */
  readonly paymentModes = signal<readonly string[]>([]);
  /** Saves what was entered on the summary itself. It comes before the next step. */
  readonly saveBeforeNextStep = signal<((continueSale: () => void) => void) | undefined>(undefined);

  /**
   * A stored record shows at once, the quote of a link when it has come, unless something here is still to be saved.
   * False without either.
   */
  initialize(record: OpenRecord<R>, summarySettings: SummarySettings<R>): boolean {
    this.record = record;
    this.summarySettings = summarySettings;
    this.linkedQuoteId = linkedQuoteId(record.product, this.route);
    if (this.linkedQuoteId === '' || !(this.linkedQuoteId || record.wasStored)) {
      this.isLinkCutOff.set(true);
      this.messageService.show('This link is incomplete', CUT_OFF_LINK_TEXT);
      return false;
    }
    this.isShown.set(!this.linkedQuoteId || !!record.notes.isUnsaved);
    return true;
  }

  /**
   * `onReady` comes once the consent is known. `hasLatestQuote`: the saved quote has come, too. `busyText`: what the user
   * waits for meanwhile.
   */
  refresh(onReady?: (hasLatestQuote: boolean) => void, busyText = ''): void {
    this.isReady.set(false);
    this.hasFailed.set(false);
    this.busyText.set(this.isShown() ? busyText : 'Getting the proposal');
    this.reload(onReady);
  }

  /** Nobody has asked for this one. So without an answer, all stays as it is. */
  refreshInBackground(onReady: () => void): void {
    this.reload(onReady, isUnclear);
  }

  private reload(
    onReady?: (hasLatestQuote: boolean) => void,
    ignoresOutcome: (outcome: Outcome<unknown>) => boolean = () => false,
  ): void {
    // A stored record tells whom to ask about, so nothing has to wait for the quote.
    const earlyReplies =
      this.isShown() && !this.isRecordIncomplete() ? this.requestReplies() : undefined;
    const handleQuoteOutcome = (outcome: Outcome<unknown>) => {
      if (ignoresOutcome(outcome)) return EMPTY;
      this.busyText.set('');
      this.hasLatestQuote.set(outcome.ok);
      if (outcome.ok) this.isShown.set(true);
      else this.showRefusal(outcome);
      return this.isShown() ? this.awaitReplies(earlyReplies, outcome.ok, onReady) : EMPTY;
    };
    // Of two looks only the last one counts: a late answer would put an old state back, and end the newer one.
    this.refreshSubscription?.unsubscribe();
    this.isKycPending.set(false);
    this.refreshSubscription = this.retrieveQuote()
      .pipe(
        switchMap(handleQuoteOutcome),
        takeUntil(this.navigationStart),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({ error: this.showFailure });
  }

  private readonly showFailure = (error: unknown) => {
    this.busyText.set('');
    this.hasFailed.set(true);
    this.messageService.showUnreadableReply(error);
  };

  private retrieveQuote(
    savesKyc = this.isBackFromKyc && this.kycService.savesProviderCheck(this.record),
  ): Observable<Outcome<unknown>> {
    const { product, value } = this.record;
    const { retrieve } = this.saleRules.saved!;
    const recordBefore = value();
    const quoteId = this.linkedQuoteId || product.quoteId(recordBefore);
    return (
      this.summarySettings.retrieveQuote?.(quoteId, this.typesOnFile()) ?? retrieve(quoteId)
    ).pipe(
      switchMap((outcome) => {
        if (!outcome.ok) return of(outcome);
        if (value() !== recordBefore) return this.retrieveQuote(savesKyc); // it lacks what was changed meanwhile
        this.record.replaceWithSavedQuote(outcome.value, (record) => {
          record.otpVerified = recordBefore.otpVerified; // it may tell of an old consent
        });
        return this.getAgentDetails().pipe(
          switchMap(() => (savesKyc ? this.saveKycResult() : of(outcome))),
        );
      }),
    );
  }

  private agent(): AuthenticationData | undefined {
    const { product, value } = this.record;
    return this.summarySettings.agent?.(value()) ?? agentIn(product, value());
  }

  private saveKycResult(): Observable<Outcome<unknown>> {
    const agent = this.authentication ? undefined : this.agent();
    // A result that comes later is in the record by then.
    return this.getkycDetails(agent).pipe(
      mergeMap((_, index) => (index ? EMPTY : this.retrieveQuote(false))),
    );
  }

  /** Only who comes from the check wants to know how it ended, and can ask again without an answer. */
  private getkycDetails(agent?: AuthenticationData): Observable<unknown> {
    const isBackFromKyc = this.isBackFromKyc;
    const { product, value } = this.record;
    const kycResult = isBackFromKyc
      ? this.kycService.providerCheckResult(this.record, agent)
      : this.kycService.lateProviderCheckResult(this.record);
    this.isKycPending.set(isBackFromKyc);
    return kycResult.pipe(
      tap((result) => {
        this.isKycPending.set(false);
        // Somebody else may have changed the proposal meanwhile: only what the check has found is no change.
        const proposalBefore = this.currentProposal();
        this.kycService.applyResult(this.record, result);
        this.proofsService.replaceShownProposal(
          product.quoteId(value()),
          proposalBefore,
          this.currentProposal(),
        );
        this.isBackFromKyc = isBackFromKyc && isUnclear(result);
        if (this.isBackFromKyc) this.hasFailed.set(true);
        if (!isBackFromKyc || result.ok) return;
        this.messageService.show(...result.messages);
        if (result.reason === 'not-verified') this.messageService.show(HOW_TO_VERIFY_TEXT);
      }),
      allowLateReply(),
    );
  }

  private showRefusal({ messages, reason }: Refusal): void {
    this.messageService.show(...messages);
    // No quote fits this link, whoever asks again.
    this.hasFailed.set(!this.linkedQuoteId || reason !== 'hidden');
    if (reason === 'hidden') this.isShown.set(false);
    // The mail may have cut off a part of the number.
    const mayBeCutOff = this.linkedQuoteId && !this.isShown() && reason !== 'unanswered';
    if (mayBeCutOff && this.sellerService.isCustomer()) this.messageService.show(CUT_OFF_LINK_TEXT);
  }

  private isRecordIncomplete(): boolean {
    return !!this.saleRules.firstIncompleteScreen(this.record.value());
  }

  /** `hasLatestQuote`: the saved quote has come. */
  private awaitReplies(
    earlyReplies: RequestedReplies | undefined,
    hasLatestQuote: boolean,
    onReady?: (hasLatestQuote: boolean) => void,
  ): Observable<unknown> {
    const { value } = this.record;
    if (this.isRecordIncomplete()) {
      this.isReady.set(true);
      return EMPTY;
    }
    const { replies } =
      earlyReplies?.subjectKey === JSON.stringify(this.requestSubject())
        ? earlyReplies
        : this.requestReplies();
    const needsKycResult =
      value().eKYCVerified === 'No' && !this.kycService.savesProviderCheck(this.record);
    let hasCalledOnReady = false;
    this.reportedProofs = undefined;
    return combineLatest({
      consent: this.needsConsentReply() ? replies.consent : replies.consent.pipe(allowLateReply()),
      documents: replies.documents.pipe(allowLateReply()),
      paymentModes: replies.paymentModes.pipe(allowLateReply()),
      kyc: needsKycResult ? this.getkycDetails() : of(undefined),
    }).pipe(
      tap((summaryReplies) => {
        if (!this.applyReplies(summaryReplies, hasLatestQuote)) return;
        if (hasCalledOnReady) return this.onLateReplies?.(hasLatestQuote);
        hasCalledOnReady = true;
        onReady?.(hasLatestQuote);
      }),
    );
  }

  /** Whoever has paid isn't asked to agree again only because no answer comes. */
  private needsConsentReply(): boolean {
    const record = this.record.value();
    return !!this.summarySettings.getsApprovalWithConsent || (isPaid(record) && !hasAgreed(record));
  }

  /** False: nothing can come next. */
  private applyReplies(
    { consent, documents, paymentModes }: SummaryReplies,
    hasLatestQuote: boolean,
  ): boolean {
    // What was on file is still there, though a back end may find nothing for once.
    if (documents.ok && documents.value.length) {
      this.documents.set(documents.value);
      this.noteDocuments();
    }
    if (paymentModes.ok) this.paymentModes.set(paymentModes.value);
    // A form in the list counts as signed, whatever the quote says.
    if (this.typesOnFile().includes(PROPOSAL_FORM)) {
      this.record.change((record) => void (record.documentUpload = 'Yes'));
    }
    if (!consent.ok && this.needsConsentReply()) {
      this.showRefusal(consent);
      return false;
    }
    const reportedConsent = consent.ok ? consent.value : undefined;
    this.isConsentKnown.set(!!reportedConsent && reportedConsent !== 'untold');
    this.record.change((record) => {
      const consentState = this.currentConsent(record, reportedConsent);
      if (consentState === 'verified' && this.summarySettings.ignoresConsent?.(record)) return;
      const isDeclared = applyConsent(
        record,
        consentState,
        this.record.isBankUser(),
        this.record.product.consent,
      );
      const areAllReported = hasLatestQuote && documents.ok && consent.ok;
      // Of a code, the consent service tells by itself.
      const isReported = (proof: Proof) =>
        areAllReported || (proof === 'code' && hasLatestQuote && this.isConsentKnown());
      this.areDeclarationsAccepted.set(
        isPaid(record)
          ? isDeclared
          : this.dropOutdatedProofs(record, isDeclared, isReported, consent),
      );
    });
    this.record.store();
    this.missingReplyTexts.set([
      ...(consent.ok || hasAgreed(this.record.value()) ? [] : [CONSENT_UNKNOWN_TEXT]),
      ...(documents.ok || this.documents().length ? [] : [DOCUMENTS_UNKNOWN_TEXT]),
      ...(paymentModes.ok || this.paymentModes().length ? [] : [PAYMENT_MODES_UNKNOWN_TEXT]),
    ]);
    this.isReady.set(true);
    return true;
  }

  /** One that is known here may be unknown to the back end: it has refused the proposal since. */
  private currentConsent(record: R, reportedConsent?: Consent): Consent {
    const { consent, quoteId } = this.record.product;
    const knownConsent = this.areDeclarationsAccepted() ? 'declared' : 'none';
    const id = quoteId(record);
    const isRefused =
      this.proofsService.isProposalAccepted(id) === false &&
      !this.proofsService.isProposalUnanswered(id);
    return resolveConsent(reportedConsent, record.otpVerified ? 'verified' : knownConsent, {
      ...consent,
      ...(isRefused && { expires: 'untold' }),
    });
  }

  private noteDocuments(): void {
    const { proposerDocumentTypes = [] } = this.summarySettings.documentRules ?? {};
    const typesToNote = proposerDocumentTypes.filter((type) => this.typesOnFile().includes(type));
    this.proofsService.noteDocumentsOnFile(
      this.record.product.quoteId(this.record.value()),
      typesToNote,
    );
  }

  /** Leaves the record the proofs that were given for what it shows. True: the declarations are among them. */
  private dropOutdatedProofs(
    record: R,
    isDeclared: boolean,
    isReported: (proof: Proof) => boolean,
    consent: Outcome<Consent>,
  ): boolean {
    const reportedProofs = readProofs(record, isDeclared);
    // Of what the saved quote has told, an earlier answer of this look may have left nothing in the record.
    for (const proof of ['form', 'link', 'paper'] as const) {
      reportedProofs[proof] ||= !!this.reportedProofs?.[proof];
    }
    this.reportedProofs = reportedProofs;
    const quoteId = this.record.product.quoteId(record);
    const validProofs = this.proofsService.checkProofs(
      quoteId,
      this.currentProposal(record),
      reportedProofs,
      ALL_PROOFS.filter(isReported),
    );
    clearInvalidProofs(record, validProofs);
    const hasAgreed = CONSENT_PROOFS.some((proof) => validProofs[proof]);
    const outdated = CONSENT_PROOFS.filter((proof) => reportedProofs[proof] && !validProofs[proof]);
    // An invalid code that only this browser remembers is gone at the next refresh. The next step must stay the same then, or
    // the button does nothing. Without a reply, the back end may still have that code.
    this.isConsentOutdated.set(
      consent.ok
        ? outdated.some((proof) => proof !== 'code' || consent.value === 'verified')
        : outdated.length > 0 || (!hasAgreed && this.isConsentOutdated()),
    );
    const agreedProposal = this.proofsService.agreedProposal(quoteId);
    this.agreedPrice.set(
      hasAgreed
        ? undefined
        : (agreedProposal?.premium ?? (this.isConsentOutdated() ? 0 : undefined)),
    );
    this.changedHeadings.set(findChangedHeadings(agreedProposal, this.currentProposal(record)));
    return validProofs.declarations;
  }

  private currentProposal(record = this.record.value()): ShownProposal {
    return toShownProposal(
      this.record.product,
      this.summarySettings.summarySections(record),
      record,
    );
  }

  /** None for customers who can only pay online. */
  offlinePaymentRules(): OfflinePaymentRules | undefined {
    const paymentRules = this.summarySettings.offlinePaymentRules?.(this.record.value());
    return paymentRules?.allowsCustomers || !this.sellerService.isCustomer()
      ? paymentRules
      : undefined;
  }

  private requestSubject(): [mobile: string, quoteId: string, ways?: OfflinePaymentRules] {
    const { product, value } = this.record;
    return [product.customer(value()).mobile, product.quoteId(value()), this.offlinePaymentRules()];
  }

  /** The requests go out at once. */
  private requestReplies(): RequestedReplies {
    const { backEnd, documentRules } = this.summarySettings;
    const subject = this.requestSubject();
    const [mobile, quoteId, paymentRules] = subject;
    const sendNow = <T>(request: Observable<T>): Observable<T> => {
      const sharedRequest = request.pipe(takeUntilDestroyed(this.destroyRef), shareReplay(1));
      sharedRequest.subscribe();
      return sharedRequest;
    };
    return {
      subjectKey: JSON.stringify(subject),
      replies: {
        consent: sendNow(backEnd.consentState(mobile, quoteId)),
        documents: sendNow(documentRules ? backEnd.getDocumentDetails(quoteId) : of(accepted([]))),
        paymentModes: sendNow(
          paymentRules ? this.policyServicesClient.getpaymentModes(paymentRules) : of(accepted([])),
        ),
      },
    };
  }

  /**
   * Later screens ask in the agent's name, with a key that no customer has. It is waited for only where the
   * saved quote has none.
   */
  private getAgentDetails(): Observable<unknown> {
    const { product, value } = this.record;
    const quoteAgent = agentIn(product, value()) ?? {};
    if (this.sellerService.canTakeOverQuoteOf(quoteAgent.agentId)) return of(undefined);
    const agentDetails = this.lookupClient.getAgentDetails(this.agent()?.agentId ?? '').pipe(
      tap((outcome) => {
        if (outcome.ok) this.pageModels.setPageModel('quoteAgent', withApiKey(outcome.value));
      }),
    );
    if (quoteAgent.apiKey) {
      agentDetails.subscribe();
      return of(undefined);
    }
    const appliedAgentDetails = agentDetails.pipe(
      tap((outcome) => {
        if (!outcome.ok || !product.agentKey) return;
        const agent = { [product.agentKey]: withApiKey(quoteAgent, outcome.value) };
        this.record.change((record) => assignTo(record, agent as object));
        this.record.store();
      }),
      takeUntil(this.navigationStart),
      takeUntilDestroyed(this.destroyRef),
      shareReplay(1),
    );
    // A late one is entered, too. But the insurer tells nobody without it whether it approves.
    return this.summarySettings.getsApprovalWithConsent
      ? appliedAgentDetails
      : appliedAgentDetails.pipe(shortTimeout());
  }
}
