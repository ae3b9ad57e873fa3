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
import { HOW_TO_VERIFY, NOT_FINISHED_TEXT } from '../kyc/kyc-client';
import { KycService } from '../kyc/kyc.service';
import { isPaid } from '../product/paid';
import { agentIn } from '../product/product';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { CONSENTS, PROOFS, ProofsService } from '../saved-quote/proofs.service';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { ModelDataService } from '../session/model-data.service';
import { Proof, ShownProposal } from '../session/page-models';
import { SellerService, withApiKey } from '../session/seller.service';
import { PROPOSAL_FORM } from './documents.rules';
import { isBackFromKyc, linkedQuoteId } from './linked-quote';
import { OfflinePaymentRules } from './offline-payment-rules';
import { headingsChangedSince, toShownProposal } from './shown-proposal';
import { SummarySettings } from './summary-settings';
import {
  clearInvalidProofs,
  currentConsent,
  hasAgreed,
  MODES_UNKNOWN,
  proofsIn,
  SummaryRecord,
  takeConsent,
} from './summary.rules';

const CUT_OFF_LINK = 'Open the complete link from your message, or ask for a new one';
const CONSENT_UNKNOWN = 'We could not check whether consent was already given';
const DOCUMENTS_UNKNOWN = 'We could not check which documents are on file';

type Refusal = Extract<Outcome, { ok: false }>;

/** What the saved quote doesn't tell. */
interface SeparateReplies {
  consent: Outcome<Consent>;
  documents: Outcome<readonly StoredDocument[]>;
  /** How the seller may take the premium */
  modes: Outcome<readonly string[]>;
}

interface RequestedReplies {
  /** Who was asked about. */
  subject: string;
  replies: { [K in keyof SeparateReplies]: Observable<SeparateReplies[K]> };
}

/** What a summary knows of its proposal, kept up to date: the back end knows more than this browser remembers. */
@Injectable()
export class SummaryState<R extends SummaryRecord> {
  private readonly pageModels = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly lookups = inject(LookupClient);
  private readonly policies = inject(PolicyServicesClient);
  private readonly kyc = inject(KycService);
  private readonly proofs = inject(ProofsService);
  private readonly rules = inject(SALE_RULES);
  private readonly seller = inject(SellerService);
  private readonly auth = this.seller.auth();
  private readonly destroyRef = inject(DestroyRef);
  private readonly route = inject(ActivatedRoute).snapshot;
  private linkedQuoteId?: string;
  private isBackFromKyc = isBackFromKyc();
  private record!: OpenRecord<R>;
  private settings!: SummarySettings<R>;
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
  onLateReplies?: (isCurrent: boolean) => void;
  /** What the user waits for while there is nothing to show. */
  readonly waitingText = signal('');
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
  readonly isCurrent = signal(false);
  /** The declarations were accepted before. */
  readonly isDeclared = signal(false);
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
  readonly sentTypes = signal<readonly string[]>([]);
  readonly typesOnFile = computed(() => [
    ...new Set([...this.documents().map(({ fileType }) => fileType), ...this.sentTypes()]),
  ]);
  /** "receipt", "cheque": how the seller may take the premium. */
  readonly paymentModes = signal<readonly string[]>([]);
  /** Saves what was entered on the summary itself. It comes before the next step. */
  readonly saveFirst = signal<((next: () => void) => void) | undefined>(undefined);

  /**
   * A stored record shows at once, the quote of a link when it has come, unless something here is still to be saved.
   * False without either.
   */
  open(record: OpenRecord<R>, settings: SummarySettings<R>): boolean {
    this.record = record;
    this.settings = settings;
    this.linkedQuoteId = linkedQuoteId(record.product, this.route);
    if (this.linkedQuoteId === '' || !(this.linkedQuoteId || record.wasStored)) {
      this.isLinkCutOff.set(true);
      this.messages.show('This link is incomplete', CUT_OFF_LINK);
      return false;
    }
    this.isShown.set(!this.linkedQuoteId || !!record.notes.isUnsaved);
    return true;
  }

  /**
   * `then` comes once the consent is known. `isCurrent`: the saved quote has come, too. `waiting`: what the user
   * waits for meanwhile.
   */
  refresh(then?: (isCurrent: boolean) => void, waiting = ''): void {
    this.isReady.set(false);
    this.hasFailed.set(false);
    this.waitingText.set(this.isShown() ? waiting : 'Getting the proposal');
    this.reload(then);
  }

  /** Nobody has asked for this one. So without an answer, all stays as it is. */
  refreshInBackground(then: () => void): void {
    this.reload(then, isUnclear);
  }

  private reload(
    then?: (isCurrent: boolean) => void,
    isIgnored: (outcome: Outcome<unknown>) => boolean = () => false,
  ): void {
    // A stored record tells whom to ask about, so nothing has to wait for the quote.
    const earlyReplies = this.isShown() && !this.isUnfinished() ? this.requestReplies() : undefined;
    const handleQuote = (outcome: Outcome<unknown>) => {
      if (isIgnored(outcome)) return EMPTY;
      this.waitingText.set('');
      this.isCurrent.set(outcome.ok);
      if (outcome.ok) this.isShown.set(true);
      else this.showRefusal(outcome);
      return this.isShown() ? this.applyReplies(earlyReplies, outcome.ok, then) : EMPTY;
    };
    // Of two looks only the last one counts: a late answer would put an old state back, and end the newer one.
    this.refreshSubscription?.unsubscribe();
    this.isKycPending.set(false);
    this.refreshSubscription = this.retrieveQuote()
      .pipe(
        switchMap(handleQuote),
        takeUntil(this.navigationStart),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({ error: this.showFailure });
  }

  private readonly showFailure = (problem: unknown) => {
    this.waitingText.set('');
    this.hasFailed.set(true);
    this.messages.showUnusableAnswer(problem);
  };

  private retrieveQuote(
    savesKyc = this.isBackFromKyc && this.kyc.savesProviderCheck(this.record),
  ): Observable<Outcome<unknown>> {
    const { product, value } = this.record;
    const { retrieve } = this.rules.saved!;
    const asked = value();
    const wanted = this.linkedQuoteId || product.quoteId(asked);
    return (this.settings.retrieve?.(wanted, this.typesOnFile()) ?? retrieve(wanted)).pipe(
      switchMap((outcome) => {
        if (!outcome.ok) return of(outcome);
        if (value() !== asked) return this.retrieveQuote(savesKyc); // it lacks what was changed meanwhile
        this.record.replaceWithSaved(outcome.value, (record) => {
          record.otpVerified = asked.otpVerified; // it may tell of an old consent
        });
        return this.getAgentDetails().pipe(
          switchMap(() => (savesKyc ? this.saveKycResult() : of(outcome))),
        );
      }),
    );
  }

  private agent(): AuthenticationData | undefined {
    const { product, value } = this.record;
    return this.settings.agent?.(value()) ?? agentIn(product, value());
  }

  private saveKycResult(): Observable<Outcome<unknown>> {
    const agent = this.auth ? undefined : this.agent();
    // A result that comes later is in the record by then.
    return this.getkycDetails(agent).pipe(
      mergeMap((_, at) => (at ? EMPTY : this.retrieveQuote(false))),
    );
  }

  /** Only who comes from the check wants to know how it ended, and can ask again without an answer. */
  private getkycDetails(agent?: AuthenticationData): Observable<unknown> {
    const isBack = this.isBackFromKyc;
    const { product, value } = this.record;
    const found = isBack
      ? this.kyc.providerCheckResult(this.record, agent)
      : this.kyc.lateResult(this.record);
    this.isKycPending.set(isBack);
    return found.pipe(
      tap((result) => {
        this.isKycPending.set(false);
        // Somebody else may have changed the proposal meanwhile: only what the check has found is no change.
        const before = this.currentProposal();
        this.kyc.enterResult(this.record, result);
        this.proofs.acceptChange(product.quoteId(value()), before, this.currentProposal());
        this.isBackFromKyc = isBack && isUnclear(result);
        if (this.isBackFromKyc) this.hasFailed.set(true);
        if (!isBack || result.ok) return;
        this.messages.show(...result.messages);
        if (result.reason === 'not-verified') this.messages.show(HOW_TO_VERIFY);
      }),
      allowLateReply(),
    );
  }

  private showRefusal({ messages, reason }: Refusal): void {
    this.messages.show(...messages);
    // No quote fits this link, whoever asks again.
    this.hasFailed.set(!this.linkedQuoteId || reason !== 'hidden');
    if (reason === 'hidden') this.isShown.set(false);
    // The mail may have cut off a part of the number.
    const mayBeCutOff = this.linkedQuoteId && !this.isShown() && reason !== 'unanswered';
    if (mayBeCutOff && this.seller.isCustomer()) this.messages.show(CUT_OFF_LINK);
  }

  private isUnfinished(): boolean {
    return !!this.rules.missingScreen(this.record.value());
  }

  /** `isCurrent`: the saved quote has come. */
  private applyReplies(
    earlyReplies: RequestedReplies | undefined,
    isCurrent: boolean,
    then?: (isCurrent: boolean) => void,
  ): Observable<unknown> {
    const { value } = this.record;
    if (this.isUnfinished()) {
      this.isReady.set(true);
      return EMPTY;
    }
    const { replies } =
      earlyReplies?.subject === JSON.stringify(this.requestSubject())
        ? earlyReplies
        : this.requestReplies();
    const asksForKyc = value().eKYCVerified === 'No' && !this.kyc.savesProviderCheck(this.record);
    let isDone = false;
    this.reportedProofs = undefined;
    return combineLatest({
      consent: this.needsConsentReply() ? replies.consent : replies.consent.pipe(allowLateReply()),
      documents: replies.documents.pipe(allowLateReply()),
      modes: replies.modes.pipe(allowLateReply()),
      kyc: asksForKyc ? this.getkycDetails() : of(undefined),
    }).pipe(
      tap((found) => {
        if (!this.takeReplies(found, isCurrent)) return;
        if (isDone) return this.onLateReplies?.(isCurrent);
        isDone = true;
        then?.(isCurrent);
      }),
    );
  }

  /** Whoever has paid isn't asked to agree again only because no answer comes. */
  private needsConsentReply(): boolean {
    const record = this.record.value();
    return !!this.settings.approvesWithConsent || (isPaid(record) && !hasAgreed(record));
  }

  /** False: nothing can come next. */
  private takeReplies({ consent, documents, modes }: SeparateReplies, isCurrent: boolean): boolean {
    // What was on file is still there, though a back end may find nothing for once.
    if (documents.ok && documents.value.length) {
      this.documents.set(documents.value);
      this.noteDocuments();
    }
    if (modes.ok) this.paymentModes.set(modes.value);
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
      const state = this.currentConsent(record, reportedConsent);
      if (state === 'verified' && this.settings.ignoresConsent?.(record)) return;
      const isDeclared = takeConsent(
        record,
        state,
        this.record.isBankUser(),
        this.record.product.consent,
      );
      const isAllReported = isCurrent && documents.ok && consent.ok;
      // Of a code, the consent service tells by itself.
      const isReported = (proof: Proof) =>
        isAllReported || (proof === 'code' && isCurrent && this.isConsentKnown());
      this.isDeclared.set(
        isPaid(record)
          ? isDeclared
          : this.dropOutdatedProofs(record, isDeclared, isReported, consent),
      );
    });
    this.record.store();
    this.missingReplyTexts.set([
      ...(consent.ok || hasAgreed(this.record.value()) ? [] : [CONSENT_UNKNOWN]),
      ...(documents.ok || this.documents().length ? [] : [DOCUMENTS_UNKNOWN]),
      ...(modes.ok || this.paymentModes().length ? [] : [MODES_UNKNOWN]),
    ]);
    this.isReady.set(true);
    return true;
  }

  /** One that is known here may be unknown to the back end: it has refused the proposal since. */
  private currentConsent(record: R, reported?: Consent): Consent {
    const { consent, quoteId } = this.record.product;
    const known = this.isDeclared() ? 'declared' : 'none';
    const id = quoteId(record);
    const isRefused = this.proofs.isAccepted(id) === false && !this.proofs.isUnanswered(id);
    return currentConsent(reported, record.otpVerified ? 'verified' : known, {
      ...consent,
      ...(isRefused && { lapses: 'untold' }),
    });
  }

  private noteDocuments(): void {
    const { proposerDocuments = [] } = this.settings.documents ?? {};
    const onFile = proposerDocuments.filter((type) => this.typesOnFile().includes(type));
    this.proofs.noteDocuments(this.record.product.quoteId(this.record.value()), onFile);
  }

  /** Leaves the record the proofs that were given for what it shows. True: the declarations are among them. */
  private dropOutdatedProofs(
    record: R,
    isDeclared: boolean,
    isReported: (proof: Proof) => boolean,
    consent: Outcome<Consent>,
  ): boolean {
    const reported = proofsIn(record, isDeclared);
    // Of what the saved quote has told, an earlier answer of this look may have left nothing in the record.
    for (const proof of ['form', 'link', 'paper'] as const) {
      reported[proof] ||= !!this.reportedProofs?.[proof];
    }
    this.reportedProofs = reported;
    const quoteId = this.record.product.quoteId(record);
    const valid = this.proofs.checkProofs(
      quoteId,
      this.currentProposal(record),
      reported,
      PROOFS.filter(isReported),
    );
    clearInvalidProofs(record, valid);
    const hasAgreed = CONSENTS.some((proof) => valid[proof]);
    const outdated = CONSENTS.filter((proof) => reported[proof] && !valid[proof]);
    // An invalid code that only this browser remembers is gone at the next refresh. The next step must stay the same then, or
    // the button does nothing. Without a reply, the back end may still have that code.
    this.isConsentOutdated.set(
      consent.ok
        ? outdated.some((proof) => proof !== 'code' || consent.value === 'verified')
        : outdated.length > 0 || (!hasAgreed && this.isConsentOutdated()),
    );
    const agreed = this.proofs.agreedProposal(quoteId);
    this.agreedPrice.set(
      hasAgreed ? undefined : (agreed?.premium ?? (this.isConsentOutdated() ? 0 : undefined)),
    );
    this.changedHeadings.set(headingsChangedSince(agreed, this.currentProposal(record)));
    return valid.declarations;
  }

  private currentProposal(record = this.record.value()): ShownProposal {
    return toShownProposal(this.record.product, this.settings.sections(record), record);
  }

  /** None for customers who can only pay online. */
  offlinePaymentRules(): OfflinePaymentRules | undefined {
    const rules = this.settings.offlinePaymentRules?.(this.record.value());
    return rules?.forCustomers || !this.seller.isCustomer() ? rules : undefined;
  }

  private requestSubject(): [mobile: string, quoteId: string, ways?: OfflinePaymentRules] {
    const { product, value } = this.record;
    return [product.customer(value()).mobile, product.quoteId(value()), this.offlinePaymentRules()];
  }

  /** The requests go out at once. */
  private requestReplies(): RequestedReplies {
    const { backEnd, documents } = this.settings;
    const subject = this.requestSubject();
    const [mobile, quoteId, paymentRules] = subject;
    const sendNow = <T>(answer: Observable<T>): Observable<T> => {
      const shared = answer.pipe(takeUntilDestroyed(this.destroyRef), shareReplay(1));
      shared.subscribe();
      return shared;
    };
    return {
      subject: JSON.stringify(subject),
      replies: {
        consent: sendNow(backEnd.consentState(mobile, quoteId)),
        documents: sendNow(documents ? backEnd.getDocumentDetails(quoteId) : of(accepted([]))),
        modes: sendNow(
          paymentRules ? this.policies.getpaymentModes(paymentRules) : of(accepted([])),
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
    if (this.seller.canTakeOver(quoteAgent.agentId)) return of(undefined);
    const found = this.lookups.getAgentDetails(this.agent()?.agentId ?? '').pipe(
      tap((outcome) => {
        if (outcome.ok) this.pageModels.setPageModel('userLoginAuth', withApiKey(outcome.value));
      }),
    );
    if (quoteAgent.apiKey) {
      found.subscribe();
      return of(undefined);
    }
    const entered = found.pipe(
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
    return this.settings.approvesWithConsent ? entered : entered.pipe(shortTimeout());
  }
}
