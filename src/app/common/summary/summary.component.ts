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
import { ChoiceListComponent } from '../fields/choice-list.component';
import { HOW_TO_VERIFY, KYC_FAILED } from '../kyc/kyc-client';
import { KycService } from '../kyc/kyc.service';
import { FactsComponent } from '../look/facts.component';
import { scrollToAndFocus } from '../look/scroll-to-and-focus';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { LoadErrorComponent } from '../look/load-error.component';
import { BenefitsButtonComponent } from '../page/benefits-button.component';
import { LastStepChangesComponent } from '../page/last-step-changes.component';
import { PageComponent } from '../page/page.component';
import { PriceLinesComponent } from '../page/price-lines.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { thankYouScreen } from '../product/sale-end';
import { withoutEmptyFacts } from '../saved-quote/without-empty-facts';
import { withPriceChange } from '../record/last-step';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { absoluteUrl } from '../product/absolute-url';
import { isPaid, STAYS_AS_PAID } from '../product/paid';
import { ProofsService } from '../saved-quote/proofs.service';
import { Step } from '../record/step';
import { ProposalCheck } from '../navigation/proposal-check';
import { Globals } from '../session/globals';
import { ModelDataService } from '../session/model-data.service';
import { PageModels } from '../session/page-models';
import { AnswersComponent } from './answers.component';
import { DeclarationsComponent } from './declarations.component';
import { DocumentsComponent } from './documents.component';
import { PROPOSAL_FORM } from './documents.rules';
import { consumeAgreement } from './consume-agreement';
import { isBackFromKyc } from './linked-quote';
import { PendingRequestsService } from './pending-requests.service';
import { openPaymentGateway } from './payment-gateway';
import { SentPaymentsService } from './sent-payments.service';
import { changeMessage, toShownProposal } from './shown-proposal';
import { SaleProgress } from './sale-progress';
import { SubmissionService } from './submission.service';
import { ChangeLink, PartLink, SummarySettings, TRY_AGAIN } from './summary-settings';
import { SummaryState } from './summary-state';
import { TermsToReadComponent } from './terms.component';
import {
  includesOfflineConsent,
  chosenChannel,
  NextStep,
  PaymentOption,
  SummaryRecord,
} from './summary.rules';
import { SummaryTexts } from './summary-texts';

/** All others depend on the saved quote. Somebody else may have changed it meanwhile, or paid, so they look first. */
const NEEDS_NO_REFRESH: readonly NextStep[] = ['complete', 'hold', 'finish'];
/** The customer agrees after these. */
const NEEDS_CONSENT: readonly NextStep[] = ['agree', 'link'];

const LINK_OPTIONS: readonly PaymentOption[] = ['link', 'offlineLink'];
const ONLINE_OPTIONS: readonly PaymentOption[] = ['online', 'link'];

/**
 * The last look at a proposal, and its way to the payment: one step at a time. `SaleProgress` knows which step
 * that is, `SummaryTexts` what is said of it.
 */
@Component({
  selector: 'ui-summary',
  providers: [SummaryState],
  imports: [
    AnswersComponent,
    BenefitsButtonComponent,
    DeclarationsComponent,
    DocumentsComponent,
    FactsComponent,
    LastStepChangesComponent,
    MatButton,
    MessageComponent,
    NgTemplateOutlet,
    PageComponent,
    ChoiceListComponent,
    PriceLinesComponent,
    QuoteBarComponent,
    RouterLink,
    SectionComponent,
    TermsToReadComponent,
    LoadErrorComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './summary.component.html',
})
export class SummaryComponent<R extends SummaryRecord> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<SummarySettings<R>>();

  protected readonly summary = inject<SummaryState<R>>(SummaryState);
  private readonly submission = inject(SubmissionService);
  private readonly pendingRequests = inject(PendingRequestsService);
  private readonly sentPayments = inject(SentPaymentsService);
  private readonly kyc = inject(KycService);
  private readonly proofs = inject(ProofsService);
  private readonly proposalCheck = inject(ProposalCheck);
  private readonly pageModels = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly globals = inject(Globals);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly declarations = viewChild(DeclarationsComponent);

  /** What the KYC check has led to. */
  protected readonly kycMessage = this.consumeModel('message') ?? '';
  /** The record was changed, and is still to be saved. */
  protected readonly isUnsaved = signal(false);
  /** Without an answer nothing can come next. */
  protected readonly needsRetry = computed(
    () =>
      (this.summary.canRetry() && !this.summary.isReady()) ||
      (this.isUnsaved() && !this.record().busy()),
  );
  /** The back end does not know all yet. */
  protected readonly hasPendingRequests = signal(false);
  private readonly storedPaymentOption = this.consumeModel('paymentWay');
  /** How this quote was to be paid before the KYC check or the consent was opened. */
  private readonly previousPaymentOption = computed((): PaymentOption | undefined =>
    this.storedTicks?.quoteId === this.progress.quoteId() ? this.storedPaymentOption : undefined,
  );
  private readonly paysOffline = computed(() => {
    const { offline, offlineConsent } = this.record().value();
    if (this.progress.canOnlyPayOnline()) return offline === 'Yes';
    return !!this.summary.offlinePaymentRules() && offlineConsent === 'Yes';
  });
  /** Whoever has agreed to pay offline comes back for that, and can choose otherwise. */
  protected readonly paymentOption = linkedSignal<boolean, PaymentOption>({
    source: this.paysOffline, // a signal of its own: any change of the record would undo the choice
    computation: (paysOffline, before) => {
      const hasEmail = this.progress.hasEmail(); // somebody else may take the address back
      const option = before?.value ?? this.previousPaymentOption() ?? 'online';
      if (paysOffline) return 'offline';
      return hasEmail || !LINK_OPTIONS.includes(option) ? option : 'online';
    },
  });
  protected readonly progress: SaleProgress<R> = new SaleProgress(
    this.record,
    this.settings,
    this.paymentOption,
  );
  protected readonly texts = new SummaryTexts(this.progress);
  protected readonly isComplete = computed(
    () => this.summary.isShown() && !this.progress.missingScreen(),
  );
  /** Besides the usual */
  protected readonly extraDeclarations = computed(
    () => this.settings().declarations?.(this.record().value()) ?? [],
  );
  private readonly storedTicks = this.consumeModel('ticked');
  private readonly factsHash = computed(() => this.hashFacts(this.record().value()));
  /** They are for what stands here. */
  protected readonly ticks = linkedSignal<readonly boolean[]>(() => {
    const { quoteId, facts, ticks } = this.storedTicks ?? {};
    const shown = this.factsHash(); // also without earlier ticks: other facts take back those of now
    const isSame = quoteId === this.progress.quoteId() && facts === shown;
    if (this.summary.isDeclared()) return [true, true, ...this.extraDeclarations().map(() => true)];
    return (isSame && ticks) || [];
  });
  protected readonly sections = computed(() =>
    withoutEmptyFacts(this.settings().sections(this.record().value())),
  );
  /** The quote whose proposer is still to be looked for in the KYC register. */
  private kycSearchQuoteId = this.consumeModel('searchesKyc');
  private readonly isFromKyc = isBackFromKyc();
  /** By the provider's own check, from which somebody comes. */
  protected readonly isIdentified = computed(
    () => this.isFromKyc && this.isComplete() && this.record().value().eKYCVerified === 'Yes',
  );
  protected readonly howToVerify = HOW_TO_VERIFY;
  /** The KYC register has just said so, and no more. */
  protected readonly hasKycFailed = computed(() => {
    const { needsKyc, missingScreen } = this.progress;
    return this.kycMessage.includes(KYC_FAILED) && needsKyc() && !missingScreen();
  });

  constructor() {
    fromEvent(document, 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.refreshOnReturn());
    effect(() => {
      if (this.isComplete()) this.record().note({ isComplete: true });
    });
  }

  ngOnInit(): void {
    if (this.consumeModel('iszoneChanged')) this.record().note({ lastStep: undefined }); // `kycMessage` says it better
    if (!this.summary.open(this.record(), this.settings())) return;
    this.summary.onLateReplies = (isCurrent) => void this.submitIfAgreed(isCurrent);
    if (this.record().notes.isUnsaved) return this.saveUnsaved();
    if (consumeAgreement(this.pageModels, this.progress.quoteId())) {
      this.record().note({ agreed: { isPaid: this.progress.isPaid() } });
    }
    this.summary.refresh(
      (isCurrent) => {
        if (!this.searchKycIfAsked(isCurrent) && !this.submitIfAgreed(isCurrent))
          void this.sendPendingRequests();
      },
      this.record().notes.agreed ? 'Getting the proposal' : '',
    );
  }

  /**
   * The proposal goes out once for each consent, as soon as nothing holds it. Whoever has paid meanwhile, at
   * another phone, has handed it in there. False: there is nothing to hand in now.
   */
  private submitIfAgreed(isCurrent: boolean, next?: () => void): boolean {
    const { hasAgreed, hold, isPaid } = this.progress;
    const record = this.record();
    const { agreed } = record.notes;
    if (!agreed || !isCurrent) return false;
    const isDue = hasAgreed() && isPaid() === agreed.isPaid;
    const isOffline = isDue && this.hasAgreedOffline();
    const isNeeded = isOffline || (isDue && this.settings().submitsAfterConsent(record.value()));
    if (!isNeeded && this.summary.isConsentKnown()) record.note({ agreed: undefined });
    if (!isNeeded || hold()) return false;
    if (isOffline) this.finishOffline();
    else this.submit('submitSummaryDetails', next);
    return true;
  }

  /** Whoever comes to pay at the bank has declared nothing for that, nor has anybody with a code to pay online. */
  private hasAgreedOffline(): boolean {
    const { notes, product, value } = this.record();
    const chosen = chosenChannel(notes, this.pageModels.getPageModel('ruvivoofflineClicked'));
    return includesOfflineConsent(product, value(), chosen);
  }

  /** The answer to the code got lost. So what follows it comes now: the last page tells the insurer of the payment, too. */
  private finishOffline(): void {
    const record = this.record();
    const quoteId = this.progress.quoteId();
    record.change((copy) => void (copy.offlineConsent = 'Yes'));
    record.store();
    record.note({ agreed: undefined });
    this.proofs.noteGiven(quoteId, 'link');
    this.pageModels.setPageModel('sendProposalForm', quoteId);
    this.openScreen(thankYouScreen(record.product.consent.offlineStatus!, quoteId));
  }

  /** Whoever comes back to it, from another app or from choosing a file: the customer may have been at it. */
  private refreshOnReturn(): void {
    const isIdle =
      this.summary.isReady() && !this.record().busy() && !this.record().notes.isUnsaved;
    if (document.visibilityState !== 'visible' || !isIdle) return;
    this.summary.refreshInBackground(() => void this.sendPendingRequests());
  }

  protected openKyc(): void {
    this.storeChoices();
    this.kyc.openProviderCheck(this.record());
  }

  protected searchKyc(): void {
    this.storeChoices();
    const { kyc } = this.record().product;
    void this.router.navigate(['/ekyc'], { queryParams: { productName: kyc!.key } });
  }

  /** The search saves the whole proposal, so it needs the saved one first. False: there is nobody to look for. */
  private searchKycIfAsked(isCurrent: boolean): boolean {
    const record = this.record();
    const isAsked = isCurrent && this.kycSearchQuoteId === this.progress.quoteId();
    if (isCurrent) this.kycSearchQuoteId = undefined;
    if (!isAsked || this.progress.isPaid() || this.kyc.isVerified(record)) return false;
    this.storeChoices();
    this.kyc.check(record, { returnURL: this.kyc.returnURL(record), waitsForResult: true });
    return true;
  }

  private storeChoices(): void {
    this.pageModels.setPageModel('paymentWay', this.paymentOption());
    this.storeTicks();
  }

  /** For whoever comes straight back. After a change the customer has to declare anew. */
  private storeTicks(): void {
    this.pageModels.setPageModel('ticked', {
      quoteId: this.progress.quoteId(),
      facts: this.factsHash(),
      ticks: this.ticks(),
    });
  }

  protected continueSale(): void {
    if (this.record().busy()) return;
    this.messages.clear();
    if (this.needsRetry()) return this.tryAgain();
    const saveFirst = this.summary.saveFirst();
    if (saveFirst && !this.progress.isPaid()) return saveFirst(() => this.continueSale());
    const step = this.progress.nextStep();
    const isHandedIn = step !== 'finish' || !this.record().notes.agreed;
    if (NEEDS_NO_REFRESH.includes(step) && isHandedIn) return this.startStep(step);
    if (step === 'agree' && !this.checkDeclarations()) return;
    this.runIfUnchanged(() => {
      if (!this.submitIfAgreed(true, () => this.continueSale())) this.startStep(step);
    });
  }

  /** Acts only if that still comes next, for the proposal that was seen here. */
  private runIfUnchanged(act: () => void): void {
    const { nextStep, missingAfterPayment } = this.progress;
    const before = { facts: this.factsHash(), missing: missingAfterPayment(), step: nextStep() };
    const sections = this.sections();
    this.summary.refresh((isCurrent) => {
      const isNext = isCurrent && nextStep() === before.step;
      const isSame =
        this.factsHash() === before.facts && ['', before.missing].includes(missingAfterPayment());
      // The page has to show it first: its parts may have been gone for a moment.
      if (isNext && isSame) return void afterNextRender(act, { injector: this.injector });
      if (isNext) this.messages.show(changeMessage(sections, this.sections()));
      window.scrollTo(0, 0);
      void this.sendPendingRequests();
    }, 'Getting the proposal');
  }

  private startStep(step: NextStep): void {
    const { hasAgreed, isPaid } = this.progress;
    const isAsked = NEEDS_CONSENT.includes(step) && !hasAgreed() && !isPaid();
    const stepBefore = isAsked && this.settings().stepBeforeConsent?.(this.record().value());
    if (!stepBefore) return this.runStep(step);
    // It may have changed the price.
    this.record().request({
      ...stepBefore,
      next: () => this.runIfUnchanged(() => this.runStep(step)),
    });
  }

  private runStep(step: NextStep): void {
    const steps: Record<NextStep, () => void> = {
      complete: () => this.openScreen(this.progress.missingScreen()),
      hold: () => this.openLink(this.progress.holdLink()!),
      agree: () => this.openPayment(),
      submit: () => this.submit(),
      pay: () => this.pay(),
      link: () => this.sendLink('sendLink'),
      offlineLink: () => this.sendLink('getconsent'),
      offline: () => this.offlineclicked(),
      finish: () => this.finish(),
    };
    steps[step]();
  }

  /** Asks for what is not ticked yet. */
  private checkDeclarations(): boolean {
    const declarations = this.declarations();
    const isDeclared = !this.progress.needsDeclarations() || !!declarations?.isComplete();
    if (!isDeclared) declarations?.showMissing();
    return isDeclared;
  }

  /** The way to the payment begins with the customer's consent. */
  private openPayment(): void {
    if (!this.checkDeclarations()) return; // a look may have unticked them
    this.sendToOtp(false);
  }

  /** Nobody is asked by link for what they have just agreed to. */
  private optionAfterConsent(): PaymentOption {
    if (this.paymentOption() !== 'offlineLink') return this.paymentOption();
    return this.progress.paymentOptions().some(({ value }) => value === 'offline')
      ? 'offline'
      : 'online';
  }

  private hashFacts(record: R): number {
    const sections = this.settings().sections(record);
    const { details = 0, facts } = toShownProposal(this.record().product, sections, record);
    return facts + details;
  }

  /** With "No" for the declarations, a bank's customer goes on from the consent to the payment there. */
  private sendToOtp(paysOffline: boolean): void {
    const record = this.record();
    record.change((copy) => {
      copy.declarations = paysOffline ? 'No' : 'Yes';
    });
    record.store();
    record.note({
      sections: this.sections(),
      paysOnline: ONLINE_OPTIONS.includes(this.paymentOption()),
    });
    this.storeTicks();
    this.pageModels.setPageModel('paymentWay', this.optionAfterConsent());
    this.pageModels.setPageModel('ruvivoofflineClicked', paysOffline);
    const facts = this.factsHash();
    const isSame = (latest: Outcome<R>) =>
      latest.ok ? accepted(this.hashFacts(latest.value) === facts) : latest;
    this.proposalCheck.isUnchanged = () =>
      record.isShared() ? record.readSaved().pipe(map(isSame)) : of(accepted(true));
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
    const { isAccepted, quoteId } = this.progress;
    if (isAccepted()) return this.openGateway();
    const isUnanswered = () => this.proofs.isUnanswered(quoteId());
    const isSecondTry = isUnanswered() && !this.settings().needsApproval;
    const openIfAccepted = () =>
      this.runIfUnchanged(() => {
        if (isAccepted() || (isSecondTry && isUnanswered())) this.openGateway();
      });
    this.submit('submitSummaryDetails', openIfAccepted, () => {
      if (isSecondTry && isUnanswered()) openIfAccepted();
      else this.refresh();
    });
  }

  /** A signed form stands in for the code, and the proposal goes out with it. */
  protected handleNewDocument(fileType: string): void {
    this.summary.sentTypes.update((types) => [...types, fileType]);
    const isSigned = fileType === PROPOSAL_FORM && !this.record().value().otpVerified;
    if (isSigned && !this.progress.hold()) this.submit('sendProposalForm');
    else this.refresh(this.settings().documents?.waitingAfterUpload);
  }

  protected tryAgain(): void {
    this.messages.clear();
    if (this.isUnsaved()) this.saveUnsaved();
    else this.refresh();
  }

  /** The saved quote is shown here, so the change has to be in it first. */
  private saveUnsaved(): void {
    const { needsSellerToComplete, missingScreen } = this.progress;
    if (missingScreen() && !needsSellerToComplete()) return this.summary.isReady.set(true);
    this.isUnsaved.set(true);
    const { premium, product } = this.record();
    const before = premium();
    this.record().request({
      waiting: 'Saving the change',
      send: () =>
        this.record()
          .mergeForSaving()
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
          lastStep: lastStep && withPriceChange(lastStep, before, premium()),
        });
        this.isUnsaved.set(false);
        if (this.progress.isPaid()) {
          this.messages.show(STAYS_AS_PAID);
          return this.summary.refresh(() => void this.sendPendingRequests());
        }
        // A check for another name, birth date or PAN is made again, as after the proposer's form.
        const isChecked = !product.kyc || this.proofs.isKycCurrent(product, this.record().value());
        if (isChecked) return this.refresh();
        this.summary.hasFailed.set(true); // the check may end without a result, and nobody has looked yet
        return this.kyc.check(this.record(), { returnURL: this.kyc.returnURL(this.record()) });
      },
    });
  }

  /** After a change. A paid proposal that lacks nothing any more is done. */
  private refresh(waiting?: string): void {
    this.summary.refresh((isCurrent) => {
      if (this.searchKycIfAsked(isCurrent) || this.submitIfAgreed(isCurrent)) return;
      void this.sendPendingRequests();
      const { isPaid, nextStep, missingToFinish } = this.progress;
      if (isPaid() && nextStep() === 'finish' && !missingToFinish()) this.finish();
    }, waiting);
  }

  /** Sends what has not arrived yet. It goes on when the screen closes. */
  private async sendPendingRequests(): Promise<void> {
    const { hasAgreed, hasOfflinePayment, isPaid, quoteId } = this.progress;
    // The customer has seen the price since, and the names.
    if (hasAgreed()) this.record().note({ formers: undefined, lastStep: undefined });
    if (this.summary.isCurrent() && !isPaid()) this.sentPayments.noteUnpaid(quoteId());
    const isPending = await this.pendingRequests.sendDue(this.record(), this.settings().backEnd, {
      isPaid: isPaid(),
      hasOfflinePayment: hasOfflinePayment(),
    });
    if (this.destroyRef.destroyed) return;
    this.hasPendingRequests.set(isPending);
    this.messages.show(...this.pendingRequests.consumeRefusals(this.record()));
  }

  private openGateway(): void {
    this.pendingRequests.dropForPayment(this.record());
    const { busy, premium, product, value } = this.record();
    const { email, firstName, mobile } = product.customer(value());
    busy.set('Opening the payment page');
    const gateway = this.globals[this.settings().gateway ?? 'DUZ_PG_PATH'];
    openPaymentGateway(`${gateway}/paymentgateway`, {
      quoteId: this.progress.quoteId(),
      premium: String(premium()),
      firstName,
      emailId: email,
      mobileNumber: mobile,
      returnUrl: absoluteUrl(product.paymentReturn ?? `${product.root}/thank-you`),
    });
  }

  private offlineclicked(): void {
    const { value, isBankUser, product } = this.record();
    const needed = this.progress.missingOfflineMessage();
    if (needed) return this.messages.show(needed);
    if (value().offlineConsent !== 'Yes') {
      const missing = this.progress.missingMessage(isBankUser());
      if (missing) return this.messages.show(missing);
      if (this.progress.needsConsentFirst()) return this.sendToOtp(true);
    }
    this.openScreen(product.offlineScreen!);
  }

  private sendLink(link: 'sendLink' | 'getconsent'): void {
    this.record().request({
      waiting: 'Sending the link',
      prepare: () => [this.progress.missingMessage(true)].filter((missing) => missing),
      send: () => this.submission[link](this.record(), this.settings()),
      accept: (record) => {
        record.sendLinkToCustomer = 'Yes';
        this.record().note({ isPerhapsSent: true });
        this.pendingRequests.dropForPayment(this.record());
      },
      refused: (reason) => {
        if (reason === 'unanswered') this.record().note({ isPerhapsSent: true });
      },
      next: () => {
        const end =
          link === 'sendLink'
            ? thankYouScreen('sendLinktoCustomer')
            : thankYouScreen('preofflinepayment', this.progress.quoteId());
        return `${this.record().product.root}/${end}`;
      },
    });
  }

  private finish(): void {
    this.openScreen(
      this.progress.isPaid()
        ? thankYouScreen('quotefinalize')
        : thankYouScreen('afterotp', this.progress.quoteId()),
    );
  }

  private openLink(change: ChangeLink | PartLink): void {
    if (change === TRY_AGAIN) return this.tryAgain();
    if ('screen' in change) return this.openScreen(change.screen);
    void scrollToAndFocus(document.getElementById(change.part)!);
  }

  private openScreen(screen: string): void {
    void this.router.navigateByUrl(`${this.record().product.root}/${screen}`);
  }

  /** What another screen has left for this one is shown once. */
  private consumeModel<K extends keyof PageModels>(key: K): PageModels[K] | undefined {
    const model = this.pageModels.getPageModel(key);
    this.pageModels.removeModel(key);
    return model;
  }
}
