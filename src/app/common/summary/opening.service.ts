import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { forkJoin, Observable, of, Subscription, switchMap, tap } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { Outcome } from '../backend/outcome';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { AuthenticationData, StoredDocument } from '../common.model';
import { KycService } from '../kyc/kyc.service';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { isBackFromKyc, linkedQuote } from './linked-quote';
import { SummarySettings } from './summary-settings';
import { SummaryRecord, takeConsent } from './summary.rules';

const UNREADABLE_LINK = "This link can't be read. Open it again from the message you received";
const GENERAL_REFUSAL = 'Unable to process data, please try after sometime';

type Refusal = Extract<Outcome, { ok: false }>;

/** Brings a summary up to date: the back end knows more than this browser remembers. */
@Injectable()
export class OpeningService<R extends SummaryRecord, Q> {
  private readonly pages = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly lookups = inject(LookupClient);
  private readonly policies = inject(PolicyServicesClient);
  private readonly kyc = inject(KycService);
  private readonly auth = inject(SellerService).auth();
  private readonly screen = inject(DestroyRef);
  private readonly link = linkedQuote();
  private isBackFromKyc = isBackFromKyc();
  private record!: OpenRecord<R>;
  private settings!: SummarySettings<R, Q>;
  private standing?: Subscription;

  /** What the user waits for while there is nothing to show. */
  readonly waiting = signal('');
  readonly shown = signal(false);
  readonly canRetry = signal(false);
  /** Whether the record and all below are up to date. */
  readonly ready = signal(false);
  /** The declarations were accepted before. */
  readonly isDeclared = signal(false);
  readonly documents = signal<readonly StoredDocument[]>([]);
  /** "receipt", "cheque": how the seller may take the premium. */
  readonly paymentModes = signal<readonly string[]>([]);

  /** A stored record shows at once, the quote of a link when it has come. False without either. */
  open(record: OpenRecord<R>, settings: SummarySettings<R, Q>): boolean {
    this.record = record;
    this.settings = settings;
    if (this.link === '' || !(this.link || record.wasStored)) {
      this.messages.show(UNREADABLE_LINK);
      return false;
    }
    this.shown.set(!this.link);
    return true;
  }

  /** `then` comes once all is up to date. */
  refresh(then?: () => void): void {
    this.ready.set(false);
    this.canRetry.set(false);
    if (!this.shown()) this.waiting.set('Getting the proposal');
    this.retrieveQuote()
      .pipe(takeUntilDestroyed(this.screen))
      .subscribe((outcome) => {
        this.waiting.set('');
        if (outcome.ok) this.shown.set(true);
        else this.tellRefusal(outcome);
        if (this.shown()) this.findStanding(then);
      });
  }

  private retrieveQuote(): Observable<Outcome<Q>> {
    const { product, value } = this.record;
    const { backEnd, take, agent } = this.settings;
    const asked = value();
    return backEnd.retrievequotedetails(this.link || product.quoteId(asked)).pipe(
      switchMap((outcome) => {
        if (!outcome.ok) return of(outcome);
        if (value() !== asked) return this.retrieveQuote(); // it lacks what was changed meanwhile
        this.record.change((record) => take(record, outcome.value));
        this.record.save();
        if (!this.auth) this.getAgentDetails(agent(outcome.value).agentId);
        return this.isBackFromKyc && this.kyc.savesJourney(this.record)
          ? this.saveKycResult(outcome.value)
          : of(outcome);
      }),
    );
  }

  private saveKycResult(quote: Q): Observable<Outcome<Q>> {
    const lender = this.auth ? undefined : this.settings.agent(quote);
    return this.getkycDetails(lender).pipe(switchMap(() => this.retrieveQuote()));
  }

  /** Only who comes from the check wants to know how it ended. */
  private getkycDetails(lender?: AuthenticationData): Observable<unknown> {
    const isBack = this.isBackFromKyc;
    this.isBackFromKyc = false;
    return this.kyc.journeyResult(this.record, lender).pipe(
      tap((result) => {
        if (isBack && !result.ok) this.messages.show(...result.messages);
      }),
    );
  }

  private tellRefusal({ messages, reason }: Refusal): void {
    this.messages.show(...(messages.length ? messages : [GENERAL_REFUSAL]));
    if (reason === 'hidden') this.shown.set(false);
    else this.canRetry.set(true);
  }

  private findStanding(then?: () => void): void {
    const { product, value } = this.record;
    const { backEnd, partyCode, unfinished } = this.settings;
    if (unfinished(value())) return this.ready.set(true);
    const quoteId = product.quoteId(value());
    const asksForKyc = value().eKYCVerified === 'No' && !this.kyc.savesJourney(this.record);
    this.standing?.unsubscribe(); // a late answer would put an old state back
    this.standing = forkJoin([
      backEnd.consentState(product.customer(value()).mobile, quoteId),
      backEnd.getDocumentDetails(quoteId),
      this.auth ? this.policies.getpaymentModes(partyCode(this.auth, value())) : of(undefined),
      asksForKyc ? this.getkycDetails() : of(undefined),
    ])
      .pipe(takeUntilDestroyed(this.screen))
      .subscribe(([consent, documents, modes]) => {
        if (documents.ok) this.documents.set(documents.value);
        if (modes?.ok) this.paymentModes.set(modes.value);
        // An earlier consent may have been to another price.
        if (!consent.ok) return this.tellRefusal(consent);
        this.record.change((record) =>
          this.isDeclared.set(takeConsent(record, consent.value, this.record.isBankUser())),
        );
        this.ready.set(true);
        then?.();
      });
  }

  /** Later screens ask in the agent's name: a customer has no key. */
  private getAgentDetails(agentId = ''): void {
    this.lookups.getAgentDetails(agentId).subscribe((outcome) => {
      if (outcome.ok) this.pages.setPageModel('userLoginAuth', outcome.value);
    });
  }
}
