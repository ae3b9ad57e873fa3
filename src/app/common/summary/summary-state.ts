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
import { briefly, brieflyAtFirst } from '../backend/briefly';
import { LookupClient } from '../backend/lookup-client';
import { accepted, isUnanswered, Outcome } from '../backend/outcome';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { Consent } from '../backend/product-replies';
import { AuthenticationData, StoredDocument } from '../common.model';
import { HOW_TO_VERIFY, STILL_OPEN } from '../kyc/kyc-client';
import { KycService } from '../kyc/kyc.service';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { isPaid } from '../record/paid';
import { agentIn } from '../record/product';
import { CONSENTS, PROOFS, ProofsService } from '../record/proofs.service';
import { SALE_RULES } from '../record/sale-rules';
import { ModelDataService } from '../session/model-data.service';
import { Proof, Shown } from '../session/page-models';
import { SellerService, withKey } from '../session/seller.service';
import { PROPOSAL_FORM } from './documents.rules';
import { isBackFromKyc, linkedQuote } from './linked-quote';
import { OfflineWays } from './offline-ways';
import { changedSinceAgreed, shownOf } from './shown';
import { SummarySettings } from './summary-settings';
import {
  consentNow,
  hasAgreed,
  leaveProofs,
  proofsIn,
  SummaryRecord,
  takeConsent,
  WAYS_UNKNOWN,
} from './summary.rules';

const CUT_OFF = 'Open the complete link from your message, or ask for a new one';
const CONSENT_UNKNOWN = 'We could not check whether consent was already given';
const DOCUMENTS_UNKNOWN = 'We could not check which documents are on file';

type Refusal = Extract<Outcome, { ok: false }>;

/** What the saved quote doesn't tell. */
interface Findings {
  consent: Outcome<Consent>;
  documents: Outcome<readonly StoredDocument[]>;
  /** How the seller may take the premium */
  modes: Outcome<readonly string[]>;
}

interface Asked {
  /** Who was asked about. */
  about: string;
  findings: { [K in keyof Findings]: Observable<Findings[K]> };
}

/** What a summary knows of its proposal, kept up to date: the back end knows more than this browser remembers. */
@Injectable()
export class SummaryState<R extends SummaryRecord> {
  private readonly pages = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly lookups = inject(LookupClient);
  private readonly policies = inject(PolicyServicesClient);
  private readonly kyc = inject(KycService);
  private readonly proofs = inject(ProofsService);
  private readonly rules = inject(SALE_RULES);
  private readonly seller = inject(SellerService);
  private readonly auth = this.seller.auth();
  private readonly screen = inject(DestroyRef);
  private readonly address = inject(ActivatedRoute).snapshot;
  private link?: string;
  private isBackFromKyc = isBackFromKyc();
  private record!: OpenRecord<R>;
  private settings!: SummarySettings<R>;
  private look?: Subscription;
  /** What speaks for the proposal, as far as this look has told it. */
  private reported?: Record<Proof, boolean>;
  /** What no answer came about, in words. */
  private readonly untold = signal<readonly string[]>([]);
  /** Somebody is back from the KYC check, and its result isn't there yet. */
  private readonly isKycOpen = signal(false);
  /** The next screen has the record then: an answer that comes later must not write over it. */
  private readonly left = inject(Router).events.pipe(
    filter((event) => event instanceof NavigationStart && this.ready()),
  );

  /** For what a look has gone on without, and what comes after all: it may have held something. */
  later?: (isCurrent: boolean) => void;
  /** What the user waits for while there is nothing to show. */
  readonly waiting = signal('');
  readonly shown = signal(false);
  readonly hasFailed = signal(false);
  /** What the sale goes on without, until it is known. */
  readonly gaps = computed(() => {
    if (!this.ready()) return [];
    return this.isKycOpen() ? [...this.untold(), STILL_OPEN] : this.untold();
  });
  readonly canRetry = computed(() => this.hasFailed() || this.gaps().length > 0);
  /** The link names no quote that could be looked for. */
  readonly isCutOff = signal(false);
  /** Whether the record and all below are up to date. */
  readonly ready = signal(false);
  /** Whether the last look has brought the saved quote. */
  readonly isCurrent = signal(false);
  /** The declarations were accepted before. */
  readonly isDeclared = signal(false);
  /** The back end reports a consent that was given for something else. */
  readonly isOutdated = signal(false);
  /** Whether the back end has told how the consent stands. */
  readonly isConsentTold = signal(false);
  /** The customer has agreed to something else: the price of that, or 0 where nobody knows it. */
  readonly agreedPrice = signal<number | undefined>(undefined);
  /** The headings of what was otherwise then. */
  readonly changed = signal<readonly string[]>([]);
  readonly documents = signal<readonly StoredDocument[]>([]);
  /** The types of those that were sent from here: the list may not have them yet. */
  readonly sent = signal<readonly string[]>([]);
  readonly typesOnFile = computed(() => [
    ...new Set([...this.documents().map(({ fileType }) => fileType), ...this.sent()]),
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
    this.link = linkedQuote(record.product, this.address);
    if (this.link === '' || !(this.link || record.wasStored)) {
      this.isCutOff.set(true);
      this.messages.show('This link is incomplete', CUT_OFF);
      return false;
    }
    this.shown.set(!this.link || !!record.notes.isUnsaved);
    return true;
  }

  /**
   * `then` comes once the consent is known. `isCurrent`: the saved quote has come, too. `waiting`: what the user
   * waits for meanwhile.
   */
  refresh(then?: (isCurrent: boolean) => void, waiting = ''): void {
    this.ready.set(false);
    this.hasFailed.set(false);
    this.waiting.set(this.shown() ? waiting : 'Getting the proposal');
    this.bringUpToDate(then);
  }

  /** Nobody has asked for this one. So without an answer, all stays as it is. */
  refreshUnasked(then: () => void): void {
    this.bringUpToDate(then, isUnanswered);
  }

  private bringUpToDate(
    then?: (isCurrent: boolean) => void,
    isIgnored: (outcome: Outcome<unknown>) => boolean = () => false,
  ): void {
    // A stored record tells whom to ask about, so nothing has to wait for the quote.
    const early = this.shown() && !this.isUnfinished() ? this.askForFindings() : undefined;
    const use = (outcome: Outcome<unknown>) => {
      if (isIgnored(outcome)) return EMPTY;
      this.waiting.set('');
      this.isCurrent.set(outcome.ok);
      if (outcome.ok) this.shown.set(true);
      else this.tellRefusal(outcome);
      return this.shown() ? this.useFindings(early, outcome.ok, then) : EMPTY;
    };
    // Of two looks only the last one counts: a late answer would put an old state back, and end the newer one.
    this.look?.unsubscribe();
    this.isKycOpen.set(false);
    this.look = this.retrieveQuote()
      .pipe(switchMap(use), takeUntil(this.left), takeUntilDestroyed(this.screen))
      .subscribe({ error: this.fail });
  }

  private readonly fail = (problem: unknown) => {
    this.waiting.set('');
    this.hasFailed.set(true);
    this.messages.tellUnusable(problem);
  };

  private retrieveQuote(
    savesKyc = this.isBackFromKyc && this.kyc.savesJourney(this.record),
  ): Observable<Outcome<unknown>> {
    const { product, value } = this.record;
    const { retrieve } = this.rules.saved!;
    const asked = value();
    const wanted = this.link || product.quoteId(asked);
    return (this.settings.retrieve?.(wanted, this.typesOnFile()) ?? retrieve(wanted)).pipe(
      switchMap((outcome) => {
        if (!outcome.ok) return of(outcome);
        if (value() !== asked) return this.retrieveQuote(savesKyc); // it lacks what was changed meanwhile
        this.record.takeSaved(outcome.value, (record) => {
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
    const lender = this.auth ? undefined : this.agent();
    // A result that comes later is in the record by then.
    return this.getkycDetails(lender).pipe(
      mergeMap((_, at) => (at ? EMPTY : this.retrieveQuote(false))),
    );
  }

  /** Only who comes from the check wants to know how it ended, and can ask again without an answer. */
  private getkycDetails(lender?: AuthenticationData): Observable<unknown> {
    const isBack = this.isBackFromKyc;
    const { product, value } = this.record;
    const found = isBack
      ? this.kyc.journeyResult(this.record, lender)
      : this.kyc.lateResult(this.record);
    this.isKycOpen.set(isBack);
    return found.pipe(
      tap((result) => {
        this.isKycOpen.set(false);
        // Somebody else may have changed the proposal meanwhile: only what the check has found is no change.
        const before = this.shownNow();
        this.kyc.enterResult(this.record, result);
        this.proofs.follow(product.quoteId(value()), before, this.shownNow());
        this.isBackFromKyc = isBack && isUnanswered(result);
        if (this.isBackFromKyc) this.hasFailed.set(true);
        if (!isBack || result.ok) return;
        this.messages.show(...result.messages);
        if (result.reason === 'not-verified') this.messages.show(HOW_TO_VERIFY);
      }),
      brieflyAtFirst(),
    );
  }

  private tellRefusal({ messages, reason }: Refusal): void {
    this.messages.show(...messages);
    // No quote fits this link, whoever asks again.
    this.hasFailed.set(!this.link || reason !== 'hidden');
    if (reason === 'hidden') this.shown.set(false);
    // The mail may have cut off a part of the number.
    const mayBeCutOff = this.link && !this.shown() && reason !== 'unanswered';
    if (mayBeCutOff && this.seller.isCustomer()) this.messages.show(CUT_OFF);
  }

  private isUnfinished(): boolean {
    return !!this.rules.missingScreen(this.record.value());
  }

  /** `isCurrent`: the saved quote has come. */
  private useFindings(
    early: Asked | undefined,
    isCurrent: boolean,
    then?: (isCurrent: boolean) => void,
  ): Observable<unknown> {
    const { value } = this.record;
    if (this.isUnfinished()) {
      this.ready.set(true);
      return EMPTY;
    }
    const { findings } =
      early?.about === JSON.stringify(this.askedAbout()) ? early : this.askForFindings();
    const asksForKyc = value().eKYCVerified === 'No' && !this.kyc.savesJourney(this.record);
    let isDone = false;
    this.reported = undefined;
    return combineLatest({
      consent: this.needsConsent() ? findings.consent : findings.consent.pipe(brieflyAtFirst()),
      documents: findings.documents.pipe(brieflyAtFirst()),
      modes: findings.modes.pipe(brieflyAtFirst()),
      kyc: asksForKyc ? this.getkycDetails() : of(undefined),
    }).pipe(
      tap((found) => {
        if (!this.take(found, isCurrent)) return;
        if (isDone) return this.later?.(isCurrent);
        isDone = true;
        then?.(isCurrent);
      }),
    );
  }

  /** Whoever has paid isn't asked to agree again only because no answer comes. */
  private needsConsent(): boolean {
    const record = this.record.value();
    return !!this.settings.approvesWithConsent || (isPaid(record) && !hasAgreed(record));
  }

  /** False: nothing can come next. */
  private take({ consent, documents, modes }: Findings, isCurrent: boolean): boolean {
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
    if (!consent.ok && this.needsConsent()) {
      this.tellRefusal(consent);
      return false;
    }
    const told = consent.ok ? consent.value : undefined;
    this.isConsentTold.set(!!told && told !== 'untold');
    this.record.change((record) => {
      const state = this.consentFor(record, told);
      if (state === 'verified' && this.settings.ignoresConsent?.(record)) return;
      const isDeclared = takeConsent(
        record,
        state,
        this.record.isBankUser(),
        this.record.product.consent,
      );
      const isAllTold = isCurrent && documents.ok && consent.ok;
      // Of a code, the consent service tells by itself.
      const isTold = (proof: Proof) =>
        isAllTold || (proof === 'code' && isCurrent && this.isConsentTold());
      this.isDeclared.set(isPaid(record) ? isDeclared : this.review(record, isDeclared, isTold));
    });
    this.record.save();
    this.untold.set([
      ...(consent.ok || hasAgreed(this.record.value()) ? [] : [CONSENT_UNKNOWN]),
      ...(documents.ok || this.documents().length ? [] : [DOCUMENTS_UNKNOWN]),
      ...(modes.ok || this.paymentModes().length ? [] : [WAYS_UNKNOWN]),
    ]);
    this.ready.set(true);
    return true;
  }

  /** One that is known here may be unknown to the back end: it has refused the proposal since. */
  private consentFor(record: R, told?: Consent): Consent {
    const { consent, quoteId } = this.record.product;
    const known = this.isDeclared() ? 'declared' : 'none';
    const id = quoteId(record);
    const isRefused = this.proofs.isAccepted(id) === false && !this.proofs.isUnanswered(id);
    return consentNow(told, record.otpVerified ? 'verified' : known, {
      ...consent,
      ...(isRefused && { lapses: 'untold' }),
    });
  }

  private noteDocuments(): void {
    const { personal = [] } = this.settings.documents ?? {};
    const onFile = personal.filter((type) => this.typesOnFile().includes(type));
    this.proofs.noteDocuments(this.record.product.quoteId(this.record.value()), onFile);
  }

  /** Leaves the record the proofs that were given for what it shows. True: the declarations are among them. */
  private review(record: R, isDeclared: boolean, isTold: (proof: Proof) => boolean): boolean {
    const reported = proofsIn(record, isDeclared);
    // Of what the saved quote has told, an earlier answer of this look may have left nothing in the record.
    for (const proof of ['form', 'link', 'paper'] as const) {
      reported[proof] ||= !!this.reported?.[proof];
    }
    this.reported = reported;
    const quoteId = this.record.product.quoteId(record);
    const counts = this.proofs.count(
      quoteId,
      this.shownNow(record),
      reported,
      PROOFS.filter(isTold),
    );
    leaveProofs(record, counts);
    this.isOutdated.set(CONSENTS.some((proof) => reported[proof] && !counts[proof]));
    const hasAgreed = CONSENTS.some((proof) => counts[proof]);
    const agreed = this.proofs.agreed(quoteId);
    this.agreedPrice.set(
      hasAgreed ? undefined : (agreed?.premium ?? (this.isOutdated() ? 0 : undefined)),
    );
    this.changed.set(changedSinceAgreed(agreed, this.shownNow(record)));
    return counts.declarations;
  }

  private shownNow(record = this.record.value()): Shown {
    return shownOf(this.record.product, this.settings.sections(record), record);
  }

  /** None for customers who can only pay online. */
  offlineWays(): OfflineWays | undefined {
    const ways = this.settings.offlineWays?.(this.record.value());
    return ways?.forCustomers || !this.seller.isCustomer() ? ways : undefined;
  }

  private askedAbout(): [mobile: string, quoteId: string, ways?: OfflineWays] {
    const { product, value } = this.record;
    return [product.customer(value()).mobile, product.quoteId(value()), this.offlineWays()];
  }

  /** The requests go out at once. */
  private askForFindings(): Asked {
    const { backEnd, documents } = this.settings;
    const about = this.askedAbout();
    const [mobile, quoteId, ways] = about;
    const ask = <T>(answer: Observable<T>): Observable<T> => {
      const asked = answer.pipe(takeUntilDestroyed(this.screen), shareReplay(1));
      asked.subscribe();
      return asked;
    };
    return {
      about: JSON.stringify(about),
      findings: {
        consent: ask(backEnd.consentState(mobile, quoteId)),
        documents: ask(documents ? backEnd.getDocumentDetails(quoteId) : of(accepted([]))),
        modes: ask(ways ? this.policies.getpaymentModes(ways) : of(accepted([]))),
      },
    };
  }

  /**
   * Later screens ask in the agent's name, with a key that no customer has. It is waited for only where the
   * saved quote has none.
   */
  private getAgentDetails(): Observable<unknown> {
    const { product, value } = this.record;
    const maker = agentIn(product, value()) ?? {};
    if (this.seller.takesOver(maker.agentId)) return of(undefined);
    const found = this.lookups.getAgentDetails(this.agent()?.agentId ?? '').pipe(
      tap((outcome) => {
        if (outcome.ok) this.pages.setPageModel('userLoginAuth', withKey(outcome.value));
      }),
    );
    if (maker.apiKey) {
      found.subscribe();
      return of(undefined);
    }
    const entered = found.pipe(
      tap((outcome) => {
        if (!outcome.ok || !product.agentKey) return;
        const agent = { [product.agentKey]: withKey(maker, outcome.value) };
        this.record.change((record) => assignTo(record, agent as object));
        this.record.save();
      }),
      takeUntil(this.left),
      takeUntilDestroyed(this.screen),
      shareReplay(1),
    );
    // A late one is entered, too. But the insurer tells nobody without it whether it approves.
    return this.settings.approvesWithConsent ? entered : entered.pipe(briefly());
  }
}
