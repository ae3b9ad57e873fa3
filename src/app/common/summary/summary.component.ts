import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  Injector,
  input,
  linkedSignal,
  OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { fromEvent, map, of, switchMap } from 'rxjs';
import { assignTo } from '../assign-to';
import { accepted, Outcome } from '../backend/outcome';
import { PickComponent } from '../fields/pick.component';
import { HOW_TO_VERIFY, KYC_FAILED } from '../kyc/kyc-client';
import { KycService } from '../kyc/kyc.service';
import { FactsComponent } from '../look/facts.component';
import { leadTo } from '../look/lead-to';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { UnopenedComponent } from '../look/unopened.component';
import { CoveredComponent } from '../page/covered.component';
import { LastStepComponent } from '../page/last-step.component';
import { PageComponent } from '../page/page.component';
import { PriceLinesComponent } from '../page/price-lines.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { endScreen } from '../record/ended-sale';
import { knownIn } from '../record/known-sections';
import { atPrice } from '../record/last-step';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { ownAddress } from '../record/own-address';
import { isPaid, STAYS_AS_PAID } from '../record/paid';
import { ProofsService } from '../record/proofs.service';
import { Step } from '../record/step';
import { StillShown } from '../record/still-shown';
import { Globals } from '../session/globals';
import { ModelDataService } from '../session/model-data.service';
import { PageModels } from '../session/page-models';
import { AnswersComponent } from './answers.component';
import { DeclarationsComponent } from './declarations.component';
import { DocumentsComponent } from './documents.component';
import { PROPOSAL_FORM } from './documents.rules';
import { takeAgreement } from './just-agreed';
import { isBackFromKyc } from './linked-quote';
import { OwedService } from './owed.service';
import { openPaymentGateway } from './payment-gateway';
import { SentPaymentsService } from './sent-payments.service';
import { changedSince, shownOf } from './shown';
import { Standing } from './standing';
import { SubmissionService } from './submission.service';
import { ChangeLink, PartLink, SummarySettings, TRY_AGAIN } from './summary-settings';
import { SummaryState } from './summary-state';
import { TermsToReadComponent } from './terms.component';
import { agreesOffline, chosenWay, NextStep, PaymentWay, SummaryRecord } from './summary.rules';
import { Words } from './words';

/** All others depend on the saved quote. Somebody else may have changed it meanwhile, or paid, so they look first. */
const NEEDS_NO_LOOK: readonly NextStep[] = ['complete', 'hold', 'finish'];
/** The customer agrees after these. */
const ASKS_CUSTOMER: readonly NextStep[] = ['agree', 'link'];

const LINK_WAYS: readonly PaymentWay[] = ['link', 'offlineLink'];
const PAYS_ONLINE: readonly PaymentWay[] = ['online', 'link'];

/**
 * The last look at a proposal, and its way to the payment: one step at a time. `Standing` knows which step
 * that is, `Words` what is said of it.
 */
@Component({
  selector: 'ui-summary',
  providers: [SummaryState],
  imports: [
    AnswersComponent,
    CoveredComponent,
    DeclarationsComponent,
    DocumentsComponent,
    FactsComponent,
    LastStepComponent,
    MatButton,
    MessageComponent,
    NgTemplateOutlet,
    PageComponent,
    PickComponent,
    PriceLinesComponent,
    QuoteBarComponent,
    RouterLink,
    SectionComponent,
    TermsToReadComponent,
    UnopenedComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './summary.component.html',
})
export class SummaryComponent<R extends SummaryRecord> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<SummarySettings<R>>();

  protected readonly summary = inject<SummaryState<R>>(SummaryState);
  private readonly submission = inject(SubmissionService);
  private readonly owed = inject(OwedService);
  private readonly sentPayments = inject(SentPaymentsService);
  private readonly kyc = inject(KycService);
  private readonly proofs = inject(ProofsService);
  private readonly stillShown = inject(StillShown);
  private readonly pages = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly globals = inject(Globals);
  private readonly router = inject(Router);
  private readonly screen = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly declarations = viewChild(DeclarationsComponent);

  /** What the KYC check has led to. */
  protected readonly news = this.takeLeft('message') ?? '';
  /** The record was changed, and is still to be saved. */
  protected readonly isUnsaved = signal(false);
  /** Without an answer nothing can come next. */
  protected readonly isStopped = computed(
    () =>
      (this.summary.canRetry() && !this.summary.ready()) ||
      (this.isUnsaved() && !this.record().busy()),
  );
  /** The back end does not know all yet. */
  protected readonly isOwing = signal(false);
  private readonly wayLeft = this.takeLeft('paymentWay');
  /** How this quote was to be paid before the KYC check or the consent was opened. */
  private readonly wayBefore = computed((): PaymentWay | undefined =>
    this.tickedBefore?.quoteId === this.standing.quoteId() ? this.wayLeft : undefined,
  );
  private readonly paysOffline = computed(() => {
    const { offline, offlineConsent } = this.record().value();
    if (this.standing.paysOnline()) return offline === 'Yes';
    return !!this.summary.offlineWays() && offlineConsent === 'Yes';
  });
  /** Whoever has agreed to pay offline comes back for that, and can choose otherwise. */
  protected readonly way = linkedSignal<boolean, PaymentWay>({
    source: this.paysOffline, // a signal of its own: any change of the record would undo the choice
    computation: (paysOffline, before) => {
      const hasEmail = this.standing.hasEmail(); // somebody else may take the address back
      const way = before?.value ?? this.wayBefore() ?? 'online';
      if (paysOffline) return 'offline';
      return hasEmail || !LINK_WAYS.includes(way) ? way : 'online';
    },
  });
  protected readonly standing: Standing<R> = new Standing(this.record, this.settings, this.way);
  protected readonly words = new Words(this.standing);
  protected readonly isComplete = computed(
    () => this.summary.shown() && !this.standing.missingScreen(),
  );
  /** Besides the usual */
  protected readonly declared = computed(
    () => this.settings().declarations?.(this.record().value()) ?? [],
  );
  private readonly tickedBefore = this.takeLeft('ticked');
  private readonly facts = computed(() => this.factsOf(this.record().value()));
  /** They are for what stands here. */
  protected readonly ticks = linkedSignal<readonly boolean[]>(() => {
    const { quoteId, facts, ticks } = this.tickedBefore ?? {};
    const shown = this.facts(); // also without earlier ticks: other facts take back those of now
    const isSame = quoteId === this.standing.quoteId() && facts === shown;
    if (this.summary.isDeclared()) return [true, true, ...this.declared().map(() => true)];
    return (isSame && ticks) || [];
  });
  protected readonly sections = computed(() =>
    knownIn(this.settings().sections(this.record().value())),
  );
  /** The quote whose proposer is still to be looked for in the KYC register. */
  private searchedQuote = this.takeLeft('searchesKyc');
  private readonly isFromKyc = isBackFromKyc();
  /** By the provider's own check, from which somebody comes. */
  protected readonly isIdentified = computed(
    () => this.isFromKyc && this.isComplete() && this.record().value().eKYCVerified === 'Yes',
  );
  protected readonly howToVerify = HOW_TO_VERIFY;
  /** The KYC register has just said so, and no more. */
  protected readonly isUnknown = computed(() => {
    const { needsKyc, missingScreen } = this.standing;
    return this.news.includes(KYC_FAILED) && needsKyc() && !missingScreen();
  });

  constructor() {
    fromEvent(document, 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.comeBack());
    effect(() => {
      if (this.isComplete()) this.record().note({ isComplete: true });
    });
  }

  ngOnInit(): void {
    if (this.takeLeft('iszoneChanged')) this.record().note({ lastStep: undefined }); // `news` says it better
    if (!this.summary.open(this.record(), this.settings())) return;
    this.summary.later = (isCurrent) => void this.handInAgreed(isCurrent);
    if (this.record().notes.isUnsaved) return this.saveUnsaved();
    if (takeAgreement(this.pages, this.standing.quoteId())) {
      this.record().note({ agreed: { isPaid: this.standing.isPaid() } });
    }
    this.summary.refresh(
      (isCurrent) => {
        if (!this.lookUpKyc(isCurrent) && !this.handInAgreed(isCurrent)) void this.settle();
      },
      this.record().notes.agreed ? 'Getting the proposal' : '',
    );
  }

  /**
   * The proposal goes out once for each consent, as soon as nothing holds it. Whoever has paid meanwhile, at
   * another phone, has handed it in there. False: there is nothing to hand in now.
   */
  private handInAgreed(isCurrent: boolean, next?: () => void): boolean {
    const { hasAgreed, hold, isPaid } = this.standing;
    const record = this.record();
    const { agreed } = record.notes;
    if (!agreed || !isCurrent) return false;
    const isDue = hasAgreed() && isPaid() === agreed.isPaid;
    const isOffline = isDue && this.hasAgreedOffline();
    const isWanted = isOffline || (isDue && this.settings().submitsAfterConsent(record.value()));
    if (!isWanted && this.summary.isConsentTold()) record.note({ agreed: undefined });
    if (!isWanted || hold()) return false;
    if (isOffline) this.endOffline();
    else this.submit('submitSummaryDetails', next);
    return true;
  }

  /** Whoever comes to pay at the bank has declared nothing for that, nor has anybody with a code to pay online. */
  private hasAgreedOffline(): boolean {
    const { notes, product, value } = this.record();
    const chosen = chosenWay(notes, this.pages.getPageModel('ruvivoofflineClicked'));
    return agreesOffline(product, value(), chosen);
  }

  /** The answer to the code got lost. So what follows it comes now: the last page tells the insurer of the payment, too. */
  private endOffline(): void {
    const record = this.record();
    const quoteId = this.standing.quoteId();
    record.change((copy) => void (copy.offlineConsent = 'Yes'));
    record.save();
    record.note({ agreed: undefined });
    this.proofs.take(quoteId, 'link');
    this.pages.setPageModel('sendProposalForm', quoteId);
    this.openScreen(endScreen(record.product.consent.offlineStatus!, quoteId));
  }

  /** Whoever comes back to it, from another app or from choosing a file: the customer may have been at it. */
  private comeBack(): void {
    const isIdle = this.summary.ready() && !this.record().busy() && !this.record().notes.isUnsaved;
    if (document.visibilityState !== 'visible' || !isIdle) return;
    this.summary.refreshUnasked(() => void this.settle());
  }

  protected openKyc(): void {
    this.noteChoices();
    this.kyc.openJourney(this.record());
  }

  protected searchKyc(): void {
    this.noteChoices();
    const { kyc } = this.record().product;
    void this.router.navigate(['/ekyc'], { queryParams: { productName: kyc!.key } });
  }

  /** The search saves the whole proposal, so it needs the saved one first. False: there is nobody to look for. */
  private lookUpKyc(isCurrent: boolean): boolean {
    const record = this.record();
    const isAsked = isCurrent && this.searchedQuote === this.standing.quoteId();
    if (isCurrent) this.searchedQuote = undefined;
    if (!isAsked || this.standing.isPaid() || this.kyc.isVerified(record)) return false;
    this.noteChoices();
    this.kyc.check(record, { returnURL: this.kyc.returnURL(record), isWanted: true });
    return true;
  }

  private noteChoices(): void {
    this.pages.setPageModel('paymentWay', this.way());
    this.noteTicked();
  }

  /** For whoever comes straight back. After a change the customer has to declare anew. */
  private noteTicked(): void {
    this.pages.setPageModel('ticked', {
      quoteId: this.standing.quoteId(),
      facts: this.facts(),
      ticks: this.ticks(),
    });
  }

  protected goOn(): void {
    if (this.record().busy()) return;
    this.messages.clear();
    if (this.isStopped()) return this.tryAgain();
    const saveFirst = this.summary.saveFirst();
    if (saveFirst && !this.standing.isPaid()) return saveFirst(() => this.goOn());
    const step = this.standing.step();
    const isHandedIn = step !== 'finish' || !this.record().notes.agreed;
    if (NEEDS_NO_LOOK.includes(step) && isHandedIn) return this.take(step);
    if (step === 'agree' && !this.isDeclared()) return;
    this.lookFirst(() => {
      if (!this.handInAgreed(true, () => this.goOn())) this.take(step);
    });
  }

  /** Acts only if that still comes next, for the proposal that was seen here. */
  private lookFirst(act: () => void): void {
    const { step, stillMissing } = this.standing;
    const before = { facts: this.facts(), missing: stillMissing(), step: step() };
    const sections = this.sections();
    this.summary.refresh((isCurrent) => {
      const isNext = isCurrent && step() === before.step;
      const isSame = this.facts() === before.facts && ['', before.missing].includes(stillMissing());
      // The page has to show it first: its parts may have been gone for a moment.
      if (isNext && isSame) return void afterNextRender(act, { injector: this.injector });
      if (isNext) this.messages.show(changedSince(sections, this.sections()));
      window.scrollTo(0, 0);
      void this.settle();
    }, 'Getting the proposal');
  }

  private take(step: NextStep): void {
    const { hasAgreed, isPaid } = this.standing;
    const isAsked = ASKS_CUSTOMER.includes(step) && !hasAgreed() && !isPaid();
    const first = isAsked && this.settings().beforeConsent?.(this.record().value());
    if (!first) return this.act(step);
    // It may have changed the price.
    this.record().request({ ...first, next: () => this.lookFirst(() => this.act(step)) });
  }

  private act(step: NextStep): void {
    const steps: Record<NextStep, () => void> = {
      complete: () => this.openScreen(this.standing.missingScreen()),
      hold: () => this.leadTo(this.standing.wayOut()!),
      agree: () => this.openPayment(),
      submit: () => this.submit(),
      pay: () => this.pay(),
      link: () => this.sendToCustomer('sendLink'),
      offlineLink: () => this.sendToCustomer('getconsent'),
      offline: () => this.offlineclicked(),
      finish: () => this.finish(),
    };
    steps[step]();
  }

  /** Asks for what is not ticked yet. */
  private isDeclared(): boolean {
    const declarations = this.declarations();
    const isDeclared = !this.standing.needsDeclarations() || !!declarations?.isComplete();
    if (!isDeclared) declarations?.ask();
    return isDeclared;
  }

  /** The way to the payment begins with the customer's consent. */
  private openPayment(): void {
    if (!this.isDeclared()) return; // a look may have unticked them
    this.sendToOtp(false);
  }

  /** Nobody is asked by link for what they have just agreed to. */
  private wayAfterConsent(): PaymentWay {
    if (this.way() !== 'offlineLink') return this.way();
    return this.standing.ways().some(({ value }) => value === 'offline') ? 'offline' : 'online';
  }

  private factsOf(record: R): number {
    const sections = this.settings().sections(record);
    const { details = 0, facts } = shownOf(this.record().product, sections, record);
    return facts + details;
  }

  /** With "No" for the declarations, a bank's customer goes on from the consent to the payment there. */
  private sendToOtp(paysOffline: boolean): void {
    const record = this.record();
    record.change((copy) => {
      copy.declarations = paysOffline ? 'No' : 'Yes';
    });
    record.save();
    record.note({ sections: this.sections(), paysOnline: PAYS_ONLINE.includes(this.way()) });
    this.noteTicked();
    this.pages.setPageModel('paymentWay', this.wayAfterConsent());
    this.pages.setPageModel('ruvivoofflineClicked', paysOffline);
    const facts = this.facts();
    const isSame = (latest: Outcome<R>) =>
      latest.ok ? accepted(this.factsOf(latest.value) === facts) : latest;
    this.stillShown.ask = () =>
      record.isShared() ? record.latest().pipe(map(isSame)) : of(accepted(true));
    const productName = record.product.consent.key;
    void this.router.navigate(['/otp'], { queryParams: { productName } });
  }

  private submit(
    how: 'submitSummaryDetails' | 'sendProposalForm' = 'submitSummaryDetails',
    next = () => this.refresh(),
    refused: Step<R, string>['refused'] = () => this.refresh(),
  ): void {
    this.record().request({
      waiting: 'Sending the proposal',
      send: () => this.submission[how](this.record(), this.settings()),
      next,
      refused,
    });
  }

  /**
   * Hands the proposal in first, unless the insurer has accepted it as it is. It may have been accepted without a clear
   * answer, too: so when none comes to the second one, either, that is no reason not to pay.
   */
  private pay(): void {
    const { isAccepted, quoteId } = this.standing;
    if (isAccepted()) return this.openGateway();
    const isUnanswered = () => this.proofs.isUnanswered(quoteId());
    const isSecond = isUnanswered() && !this.settings().needsApproval;
    const open = () =>
      this.lookFirst(() => {
        if (isAccepted() || (isSecond && isUnanswered())) this.openGateway();
      });
    this.submit('submitSummaryDetails', open, () => {
      if (isSecond && isUnanswered()) open();
      else this.refresh();
    });
  }

  /** A signed form stands in for the code, and the proposal goes out with it. */
  protected noteDocument(fileType: string): void {
    this.summary.sent.update((types) => [...types, fileType]);
    const isSigned = fileType === PROPOSAL_FORM && !this.record().value().otpVerified;
    if (isSigned && !this.standing.hold()) this.submit('sendProposalForm');
    else this.refresh();
  }

  protected tryAgain(): void {
    this.messages.clear();
    if (this.isUnsaved()) this.saveUnsaved();
    else this.refresh();
  }

  /** The saved quote is shown here, so the change has to be in it first. */
  private saveUnsaved(): void {
    const { isLeftToSeller, missingScreen } = this.standing;
    if (missingScreen() && !isLeftToSeller()) return this.summary.ready.set(true);
    this.isUnsaved.set(true);
    const { premium, product } = this.record();
    const before = premium();
    this.record().request({
      waiting: 'Saving the change',
      send: () =>
        this.record()
          .merged()
          .pipe(
            switchMap((latest) =>
              latest.ok && !isPaid(latest.value) ? this.settings().save(latest.value) : of(latest),
            ),
          ),
      accept: (record, saved) => void assignTo(record, saved as object),
      next: () => {
        const { lastStep } = this.record().notes;
        this.record().note({
          isUnsaved: false,
          lastStep: lastStep && atPrice(lastStep, before, premium()),
        });
        this.isUnsaved.set(false);
        if (this.standing.isPaid()) {
          this.messages.show(STAYS_AS_PAID);
          return this.summary.refresh(() => void this.settle());
        }
        // A check for another name, birth date or PAN is made again, as after the proposer's form.
        const isChecked = !product.kyc || this.proofs.fitsKyc(product, this.record().value());
        if (isChecked) return this.refresh();
        this.summary.hasFailed.set(true); // the check may end without a result, and nobody has looked yet
        return this.kyc.check(this.record(), { returnURL: this.kyc.returnURL(this.record()) });
      },
    });
  }

  /** After a change. A paid proposal that lacks nothing any more is done. */
  private refresh(): void {
    this.summary.refresh((isCurrent) => {
      if (this.lookUpKyc(isCurrent) || this.handInAgreed(isCurrent)) return;
      void this.settle();
      const { isPaid, step, missing } = this.standing;
      if (isPaid() && step() === 'finish' && !missing()) this.finish();
    });
  }

  /** Sends what has not arrived yet. It goes on when the screen closes. */
  private async settle(): Promise<void> {
    const { hasAgreed, isNoted, isPaid, quoteId } = this.standing;
    // The customer has seen the price since, and the names.
    if (hasAgreed()) this.record().note({ formers: undefined, lastStep: undefined });
    if (this.summary.isCurrent() && !isPaid()) this.sentPayments.noteUnpaid(quoteId());
    const isLeft = await this.owed.settle(this.record(), this.settings().backEnd, {
      isPaid: isPaid(),
      isNoted: isNoted(),
    });
    if (this.screen.destroyed) return;
    this.isOwing.set(isLeft);
    this.messages.show(...this.owed.takeRefusals(this.record()));
  }

  private openGateway(): void {
    this.owed.forgetPayment(this.record());
    const { busy, premium, product, value } = this.record();
    const { email, firstName, mobile } = product.customer(value());
    busy.set('Opening the payment page');
    const gateway = this.globals[this.settings().gateway ?? 'DUZ_PG_PATH'];
    openPaymentGateway(`${gateway}/paymentgateway`, {
      quoteId: this.standing.quoteId(),
      premium: String(premium()),
      firstName,
      emailId: email,
      mobileNumber: mobile,
      returnUrl: ownAddress(product.paymentReturn ?? `${product.root}/thank-you`),
    });
  }

  private offlineclicked(): void {
    const { value, isBankUser, product } = this.record();
    const needed = this.standing.missingOffline();
    if (needed) return this.messages.show(needed);
    if (value().offlineConsent !== 'Yes') {
      const missing = this.standing.missingDocument(isBankUser());
      if (missing) return this.messages.show(missing);
      if (this.standing.agreesFirst()) return this.sendToOtp(true);
    }
    this.openScreen(product.offlineScreen!);
  }

  private sendToCustomer(link: 'sendLink' | 'getconsent'): void {
    this.record().request({
      waiting: 'Sending the link',
      prepare: () => [this.standing.missingDocument(true)].filter((missing) => missing),
      send: () => this.submission[link](this.record(), this.settings()),
      accept: (record) => {
        record.sendLinkToCustomer = 'Yes';
        this.record().note({ isPerhapsSent: true });
        this.owed.forgetPayment(this.record());
      },
      refused: (reason) => {
        if (reason === 'unanswered') this.record().note({ isPerhapsSent: true });
      },
      next: () => {
        const end =
          link === 'sendLink'
            ? endScreen('sendLinktoCustomer')
            : endScreen('preofflinepayment', this.standing.quoteId());
        return `${this.record().product.root}/${end}`;
      },
    });
  }

  private finish(): void {
    this.openScreen(
      this.standing.isPaid()
        ? endScreen('quotefinalize')
        : endScreen('afterotp', this.standing.quoteId()),
    );
  }

  private leadTo(change: ChangeLink | PartLink): void {
    if (change === TRY_AGAIN) return this.tryAgain();
    if ('screen' in change) return this.openScreen(change.screen);
    void leadTo(document.getElementById(change.part)!);
  }

  private openScreen(screen: string): void {
    void this.router.navigateByUrl(`${this.record().product.root}/${screen}`);
  }

  /** What another screen has left for this one is shown once. */
  private takeLeft<K extends keyof PageModels>(key: K): PageModels[K] | undefined {
    const left = this.pages.getPageModel(key);
    this.pages.removeModel(key);
    return left;
  }
}
