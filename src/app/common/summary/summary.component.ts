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
import { assignKnownFields } from '../assign-to';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { ChoiceListComponent } from '../fields/choice-list.component';
import { HOW_TO_VERIFY_IDENTITY_TEXT, KYC_FAILED_TEXT } from '../kyc/kyc-client';
import { KycService } from '../kyc/kyc.service';
import { FactsComponent } from '../look/facts.component';
import { scrollToAndFocusField } from '../look/scroll-to-and-focus';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { LoadErrorComponent } from '../look/load-error.component';
import { BenefitsButtonComponent } from '../page/benefits-button.component';
import { LastStepChangesComponent } from '../page/last-step-changes.component';
import { PageComponent } from '../page/page.component';
import { PriceLinesComponent } from '../page/price-lines.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { getThankYouPath } from '../product/sale-end';
import { withoutEmptyFactsAndSections } from '../saved-quote/without-empty-facts';
import { withPriceChange } from '../record/last-step';
import { MessageService } from '../record/message.service';
import { CurrentSale } from '../record/current-sale';
import { toAbsoluteUrl } from '../product/absolute-url';
import { isPaid, ALREADY_PAID_MESSAGE } from '../product/paid';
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
import { getProposalChangedMessage, hashShownProposal } from './shown-proposal';
import { SaleProgress } from './sale-progress';
import { SubmissionService } from './submission.service';
import { ChangeLink, SectionLink, SummarySettings, TRY_AGAIN_LINK } from './summary-settings';
import { SummaryState } from './summary-state';
import { TermsToReadComponent } from './terms.component';
import {
  isConsentToOfflinePayment,
  getChosenPaymentChannel,
  NextStep,
  PaymentOption,
  SummaryRecord,
} from './summary.rules';
import { SummaryTexts } from './summary-texts';

/**
 * Steps that run without reloading the saved quote. The other steps reload the quote first, because another user may
 * have changed or paid it.
 */
const STEPS_WITHOUT_REFRESH: readonly NextStep[] = ['complete', 'hold', 'finish'];
const STEPS_BEFORE_CONSENT: readonly NextStep[] = ['agree', 'link'];

const LINK_OPTIONS: readonly PaymentOption[] = ['link', 'offlineLink'];
const ONLINE_OPTIONS: readonly PaymentOption[] = ['online', 'link'];

/**
 * The page where a proposal is checked before the customer agrees and pays. `SaleProgress` decides on the next step,
 * `SummaryTexts` has the texts.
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
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly summarySettings = input.required<SummarySettings<R>>();

  protected readonly summaryState = inject<SummaryState<R>>(SummaryState);
  private readonly submissionService = inject(SubmissionService);
  private readonly pendingRequestsService = inject(PendingRequestsService);
  private readonly sentPaymentsService = inject(SentPaymentsService);
  private readonly kycService = inject(KycService);
  private readonly proofsService = inject(ProofsService);
  private readonly proposalCheck = inject(ProposalCheck);
  private readonly pageModels = inject(ModelDataService);
  private readonly messageService = inject(MessageService);
  private readonly globals = inject(Globals);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly declarationsComponent = viewChild(DeclarationsComponent);

  /** A message from the KYC check or the consent page. */
  protected readonly previousPageMessage = this.consumePageModel('summaryMessage') ?? '';
  protected readonly hasUnsavedChange = signal(false);
  /** Whether the last save or refresh has failed, and has to be repeated before the next step. */
  protected readonly needsSaveOrRefreshRetry = computed(
    () =>
      (this.summaryState.canRetryRefresh() && !this.summaryState.isSummaryReady()) ||
      (this.hasUnsavedChange() && !this.currentSale().busyText()),
  );
  protected readonly hasPendingRequests = signal(false);
  private readonly storedPaymentOption = this.consumePageModel('paymentOption');
  /** The payment option that was chosen before the KYC check or the consent page was opened. */
  private readonly previousPaymentOption = computed((): PaymentOption | undefined =>
    this.storedDeclarationTicks?.quoteId === this.saleProgress.quoteId()
      ? this.storedPaymentOption
      : undefined,
  );
  private readonly paysOffline = computed(() => {
    const { offline, offlineConsent } = this.currentSale().value();
    if (this.saleProgress.isCustomerWithoutOfflinePaymentRules()) return offline === 'Yes';
    return !!this.summaryState.getOfflinePaymentRulesForUser() && offlineConsent === 'Yes';
  });
  /** The selected payment option. If the customer has agreed to an offline payment, that option is preselected. */
  protected readonly paymentOption = linkedSignal<boolean, PaymentOption>({
    source: this.paysOffline, // a computed signal, so that other changes of the record don't reset the choice
    computation: (paysOffline, previousState) => {
      const hasEmail = this.saleProgress.hasCustomerEmail(); // another user may have removed the e-mail address
      const option = previousState?.value ?? this.previousPaymentOption() ?? 'online';
      if (paysOffline) return 'offline';
      return hasEmail || !LINK_OPTIONS.includes(option) ? option : 'online';
    },
  });
  protected readonly saleProgress: SaleProgress<R> = new SaleProgress(
    this.currentSale,
    this.summarySettings,
    this.paymentOption,
  );
  protected readonly summaryTexts = new SummaryTexts(this.saleProgress);
  protected readonly isProposalComplete = computed(
    () => this.summaryState.isProposalShown() && !this.saleProgress.firstIncompleteScreen(),
  );
  protected readonly extraDeclarations = computed(
    () => this.summarySettings().getExtraDeclarations?.(this.currentSale().value()) ?? [],
  );
  private readonly storedDeclarationTicks = this.consumePageModel('declarationTicks');
  private readonly proposalHash = computed(() => this.hashProposal(this.currentSale().value()));
  /** Which declarations are ticked, in their order on the page. A change of the proposal removes all ticks. */
  protected readonly declarationTicks = linkedSignal<readonly boolean[]>(() => {
    const { quoteId, facts: storedProposalHash, ticks } = this.storedDeclarationTicks ?? {};
    const currentHash = this.proposalHash(); // always read, so that changed facts reset the ticks
    const isUnchanged =
      quoteId === this.saleProgress.quoteId() && storedProposalHash === currentHash;
    if (this.summaryState.areDeclarationsAccepted())
      return [true, true, ...this.extraDeclarations().map(() => true)];
    return (isUnchanged && ticks) || [];
  });
  protected readonly shownSections = computed(() =>
    withoutEmptyFactsAndSections(
      this.summarySettings().summarySections(this.currentSale().value()),
    ),
  );
  /** The id of the quote whose proposer still has to be looked up in the KYC register. */
  private kycSearchQuoteId = this.consumePageModel('kycSearchQuoteId');
  private readonly isReturningFromKyc = isBackFromKyc();
  protected readonly isIdentityJustConfirmed = computed(
    () =>
      this.isReturningFromKyc &&
      this.isProposalComplete() &&
      this.currentSale().value().eKYCVerified === 'Yes',
  );
  protected readonly howToVerifyIdentityText = HOW_TO_VERIFY_IDENTITY_TEXT;
  protected readonly hasKycFailed = computed(() => {
    const { needsKyc, firstIncompleteScreen } = this.saleProgress;
    return (
      this.previousPageMessage.includes(KYC_FAILED_TEXT) && needsKyc() && !firstIncompleteScreen()
    );
  });

  constructor() {
    fromEvent(document, 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.refreshWhenTabVisible());
    effect(() => {
      if (this.isProposalComplete()) this.currentSale().updateLocalState({ isComplete: true });
    });
  }

  ngOnInit(): void {
    if (this.consumePageModel('hasZoneChanged'))
      this.currentSale().updateLocalState({ lastStep: undefined }); // the KYC check's message already shows the new price
    if (
      !this.summaryState.initializeOrReportIncompleteLink(
        this.currentSale(),
        this.summarySettings(),
      )
    )
      return;
    this.summaryState.onLateSummaryReplies = (hasLatestQuote) =>
      void this.submitIfNewlyAgreed(hasLatestQuote);
    if (this.currentSale().localState.isUnsaved) return this.saveUnsavedChange();
    if (consumeAgreement(this.pageModels, this.saleProgress.quoteId())) {
      this.currentSale().updateLocalState({ agreed: { isPaid: this.saleProgress.isPaid() } });
    }
    this.summaryState.refresh(
      (hasLatestQuote) => {
        if (
          !this.startKycSearchIfRequested(hasLatestQuote) &&
          !this.submitIfNewlyAgreed(hasLatestQuote)
        )
          void this.updateLocalStateAndSendRequests();
      },
      this.currentSale().localState.agreed ? 'Getting the proposal' : '',
    );
  }

  /**
   * Submits the proposal after a new consent, unless the sale is on hold. Returns whether the submission has started.
   * If the quote was paid on another device since the consent, that device has already submitted the proposal.
   */
  private submitIfNewlyAgreed(hasLatestQuote: boolean, afterSubmit?: () => void): boolean {
    const { isAgreedByCustomer, saleHold, isPaid } = this.saleProgress;
    const currentSale = this.currentSale();
    const { agreed } = currentSale.localState;
    if (!agreed || !hasLatestQuote) return false;
    const isAgreedAndPaymentUnchanged = isAgreedByCustomer() && isPaid() === agreed.isPaid;
    const isOfflineConsent = isAgreedAndPaymentUnchanged && this.hasAgreedToPayOffline();
    const isSubmissionNeeded =
      isOfflineConsent ||
      (isAgreedAndPaymentUnchanged &&
        this.summarySettings().submitsAfterConsent(currentSale.value()));
    if (!isSubmissionNeeded && this.summaryState.isConsentKnown())
      currentSale.updateLocalState({ agreed: undefined });
    if (!isSubmissionNeeded || saleHold()) return false;
    if (isOfflineConsent) this.applyOfflineConsentAndOpenThankYou();
    else this.submitProposal('submitSummaryDetails', afterSubmit);
    return true;
  }

  private hasAgreedToPayOffline(): boolean {
    const { localState, product, value } = this.currentSale();
    const channel = getChosenPaymentChannel(localState, this.pageModels.getPageModel('paysAtBank'));
    return isConsentToOfflinePayment(product, value(), channel);
  }

  /**
   * Records the consent to an offline payment, and opens the thank-you page, which informs the insurer. Needed if the
   * consent page has sent the customer's one-time code, but got no reply.
   */
  private applyOfflineConsentAndOpenThankYou(): void {
    const currentSale = this.currentSale();
    const quoteId = this.saleProgress.quoteId();
    currentSale.editRecord((copy) => void (copy.offlineConsent = 'Yes'));
    currentSale.storeRecord();
    currentSale.updateLocalState({ agreed: undefined });
    this.proofsService.storeConsentProofs(quoteId, 'link');
    this.pageModels.setPageModel('agreedQuoteId', quoteId);
    this.openScreen(getThankYouPath(currentSale.product.consent.offlineStatus!, quoteId));
  }

  /** Refreshes when the user returns to this browser tab, because the customer may have agreed or paid meanwhile. */
  private refreshWhenTabVisible(): void {
    const isIdle =
      this.summaryState.isSummaryReady() &&
      !this.currentSale().busyText() &&
      !this.currentSale().localState.isUnsaved;
    if (document.visibilityState !== 'visible' || !isIdle) return;
    this.summaryState.reloadProposalInBackground(() => void this.updateLocalStateAndSendRequests());
  }

  protected openKycProviderPage(): void {
    this.storeSummaryChoices();
    this.kycService.openKycProviderPage(this.currentSale());
  }

  protected openKycSearchPage(): void {
    this.storeSummaryChoices();
    const { kyc } = this.currentSale().product;
    void this.router.navigate(['/ekyc'], { queryParams: { productName: kyc!.key } });
  }

  /**
   * Looks up the proposer in the KYC register if the user has requested this on the KYC page. Returns whether the
   * search has started. The search needs the latest saved quote, because it saves the whole proposal.
   */
  private startKycSearchIfRequested(hasLatestQuote: boolean): boolean {
    const currentSale = this.currentSale();
    const isSearchDue = hasLatestQuote && this.kycSearchQuoteId === this.saleProgress.quoteId();
    if (hasLatestQuote) this.kycSearchQuoteId = undefined;
    if (!isSearchDue || this.saleProgress.isPaid() || this.kycService.isKycVerified(currentSale))
      return false;
    this.storeSummaryChoices();
    this.kycService.checkKycAndOpenSummary(currentSale, {
      returnURL: this.kycService.buildUrlAfterKyc(currentSale),
      waitsWithoutTimeLimit: true,
    });
    return true;
  }

  private storeSummaryChoices(): void {
    this.pageModels.setPageModel('paymentOption', this.paymentOption());
    this.storeDeclarationTicks();
  }

  /**
   * Stores which declarations are ticked, for when the user returns to the summary. If the proposal has changed by
   * then, the ticks are ignored.
   */
  private storeDeclarationTicks(): void {
    this.pageModels.setPageModel('declarationTicks', {
      quoteId: this.saleProgress.quoteId(),
      facts: this.proposalHash(),
      ticks: this.declarationTicks(),
    });
  }

  protected continueSale(): void {
    if (this.currentSale().busyText()) return;
    this.messageService.clear();
    if (this.needsSaveOrRefreshRetry()) return this.retrySaveOrRefresh();
    const saveEntries = this.summaryState.saveEntriesCallback();
    if (saveEntries && !this.saleProgress.isPaid()) return saveEntries(() => this.continueSale());
    const step = this.saleProgress.nextStep();
    const needsNoSubmission = step !== 'finish' || !this.currentSale().localState.agreed;
    if (STEPS_WITHOUT_REFRESH.includes(step) && needsNoSubmission)
      return this.prepareAndRunStep(step);
    if (step === 'agree' && !this.validateDeclarations()) return;
    this.refreshAndRunIfUnchanged(() => {
      if (!this.submitIfNewlyAgreed(true, () => this.continueSale())) this.prepareAndRunStep(step);
    });
  }

  private refreshAndRunIfUnchanged(action: () => void): void {
    const { nextStep, missingPolicyRequirement } = this.saleProgress;
    const stateBefore = {
      hash: this.proposalHash(),
      missingRequirement: missingPolicyRequirement(),
      step: nextStep(),
    };
    const sectionsBefore = this.shownSections();
    this.summaryState.refresh((hasLatestQuote) => {
      const isSameStep = hasLatestQuote && nextStep() === stateBefore.step;
      const isSameProposal =
        this.proposalHash() === stateBefore.hash &&
        ['', stateBefore.missingRequirement].includes(missingPolicyRequirement());
      // Wait until the page is rendered, because the refresh may have hidden parts that the action needs.
      if (isSameStep && isSameProposal)
        return void afterNextRender(action, { injector: this.injector });
      if (isSameStep)
        this.messageService.show(getProposalChangedMessage(sectionsBefore, this.shownSections()));
      window.scrollTo(0, 0);
      void this.updateLocalStateAndSendRequests();
    }, 'Getting the proposal');
  }

  private prepareAndRunStep(step: NextStep): void {
    const { isAgreedByCustomer, isPaid } = this.saleProgress;
    const needsConsent = STEPS_BEFORE_CONSENT.includes(step) && !isAgreedByCustomer() && !isPaid();
    const requestBeforeConsent =
      needsConsent && this.summarySettings().getRequestBeforeConsent?.(this.currentSale().value());
    if (!requestBeforeConsent) return this.runNextStep(step);
    // This request may change the price. The next step runs only if the proposal is still the same.
    this.currentSale().sendRequest({
      ...requestBeforeConsent,
      next: () => this.refreshAndRunIfUnchanged(() => this.runNextStep(step)),
    });
  }

  private runNextStep(step: NextStep): void {
    const stepActions: Record<NextStep, () => void> = {
      complete: () => this.openScreen(this.saleProgress.firstIncompleteScreen()),
      hold: () => this.activateChangeLink(this.saleProgress.linkToRequiredChange()!),
      agree: () => this.openPayment(),
      submit: () => this.submitProposal(),
      pay: () => this.submitIfNeededAndPayOnline(),
      link: () => this.sendCustomerLink('sendLink'),
      offlineLink: () => this.sendCustomerLink('getconsent'),
      offline: () => this.offlineclicked(),
      finish: () => this.openThankYouScreen(),
    };
    stepActions[step]();
  }

  private validateDeclarations(): boolean {
    const declarations = this.declarationsComponent();
    const isDeclared =
      !this.saleProgress.needsDeclarations() || !!declarations?.areAllDeclarationsTicked();
    if (!isDeclared) declarations?.showMissingDeclarations();
    return isDeclared;
  }

  /** Opens the consent page, because the customer has to agree before the payment page can open. */
  private openPayment(): void {
    if (!this.validateDeclarations()) return; // the refresh may have removed the ticks
    this.sendToOtp(false);
  }

  /**
   * Returns the payment option to select after the consent page. "offlineLink" is replaced, because a customer who has
   * agreed by code needs no link to agree.
   */
  private getPaymentOptionAfterConsent(): PaymentOption {
    if (this.paymentOption() !== 'offlineLink') return this.paymentOption();
    return this.saleProgress.paymentOptions().some(({ value }) => value === 'offline')
      ? 'offline'
      : 'online';
  }

  private hashProposal(record: R): number {
    const sections = this.summarySettings().summarySections(record);
    const { details = 0, facts } = hashShownProposal(this.currentSale().product, sections, record);
    return facts + details;
  }

  /**
   * Opens the consent page. Set `paysOffline` for a bank's customer who will pay offline, because `declarations` has to
   * be "No" then.
   */
  private sendToOtp(paysOffline: boolean): void {
    const currentSale = this.currentSale();
    currentSale.editRecord((copy) => {
      copy.declarations = paysOffline ? 'No' : 'Yes';
    });
    currentSale.storeRecord();
    currentSale.updateLocalState({
      sections: this.shownSections(),
      paysOnline: ONLINE_OPTIONS.includes(this.paymentOption()),
    });
    this.storeDeclarationTicks();
    this.pageModels.setPageModel('paymentOption', this.getPaymentOptionAfterConsent());
    this.pageModels.setPageModel('paysAtBank', paysOffline);
    const shownProposalHash = this.proposalHash();
    const toUnchangedOutcome = (latestOutcome: Outcome<R>) =>
      latestOutcome.ok
        ? acceptedOutcome(this.hashProposal(latestOutcome.value) === shownProposalHash)
        : latestOutcome;
    this.proposalCheck.checkProposalUnchanged = () =>
      currentSale.canOthersChangeQuote()
        ? currentSale.loadSavedRecord().pipe(map(toUnchangedOutcome))
        : of(acceptedOutcome(true));
    const productName = currentSale.product.consent.key;
    void this.router.navigate(['/otp'], { queryParams: { productName } });
  }

  private submitProposal(
    operation: 'submitSummaryDetails' | 'sendProposalForm' = 'submitSummaryDetails',
    afterSubmit = () => this.refreshAndContinueSale(),
    onRefusal: Step<R, string>['onRefusal'] = () => this.refreshAndContinueSale(),
  ): void {
    this.currentSale().sendRequest({
      busyText: 'Sending the proposal',
      send: () => this.submissionService[operation](this.currentSale(), this.summarySettings()),
      next: afterSubmit,
      onRefusal,
    });
  }

  /**
   * Submits the proposal if needed, and opens the payment page. After two attempts without a reply, the customer can
   * pay anyway, unless the product needs the insurer's approval first.
   */
  private submitIfNeededAndPayOnline(): void {
    const { isProposalAccepted, quoteId } = this.saleProgress;
    if (isProposalAccepted()) return this.openOnlinePayment();
    const isSubmissionUnanswered = () => this.proofsService.isProposalUnanswered(quoteId());
    const canPayAfterUnansweredRetry =
      isSubmissionUnanswered() && !this.summarySettings().needsInsurerApproval;
    const refreshAndPayIfAllowed = () =>
      this.refreshAndRunIfUnchanged(() => {
        if (isProposalAccepted() || (canPayAfterUnansweredRetry && isSubmissionUnanswered()))
          this.openOnlinePayment();
      });
    this.submitProposal('submitSummaryDetails', refreshAndPayIfAllowed, () => {
      if (canPayAfterUnansweredRetry && isSubmissionUnanswered()) refreshAndPayIfAllowed();
      else this.refreshAndContinueSale();
    });
  }

  /**
   * Refreshes the summary after an upload. If the document is the signed proposal form, and the customer hasn't agreed
   * by code, submits the proposal first.
   */
  protected submitOrRefreshAfterUpload(fileType: string): void {
    this.summaryState.uploadedDocumentTypes.update((types) => [...types, fileType]);
    const isFormSignedInsteadOfCode =
      fileType === PROPOSAL_FORM && !this.currentSale().value().otpVerified;
    if (isFormSignedInsteadOfCode && !this.saleProgress.saleHold())
      this.submitProposal('sendProposalForm');
    else this.refreshAndContinueSale(this.summarySettings().documentRules?.busyTextAfterUpload);
  }

  protected retrySaveOrRefresh(): void {
    this.messageService.clear();
    if (this.hasUnsavedChange()) this.saveUnsavedChange();
    else this.refreshAndContinueSale();
  }

  /** Saves the user's change before the next refresh, which would overwrite it with the saved quote. */
  private saveUnsavedChange(): void {
    const { needsSellerToCompleteProposal, firstIncompleteScreen } = this.saleProgress;
    if (firstIncompleteScreen() && !needsSellerToCompleteProposal())
      return this.summaryState.isSummaryReady.set(true);
    this.hasUnsavedChange.set(true);
    const { premium, product } = this.currentSale();
    const premiumBefore = premium();
    this.currentSale().sendRequest({
      busyText: 'Saving the change',
      send: () =>
        this.currentSale()
          .mergeSavedQuoteBeforeSaving()
          .pipe(
            switchMap((latestOutcome) =>
              latestOutcome.ok && !isPaid(latestOutcome.value)
                ? this.summarySettings().saveChangedRecord(latestOutcome.value)
                : of(latestOutcome),
            ),
          ),
      applyReply: (record, savedRecord) => void assignKnownFields(record, savedRecord as object),
      next: () => {
        const { lastStep } = this.currentSale().localState;
        this.currentSale().updateLocalState({
          isUnsaved: false,
          lastStep: lastStep && withPriceChange(lastStep, premiumBefore, premium()),
        });
        this.hasUnsavedChange.set(false);
        if (this.saleProgress.isPaid()) {
          this.messageService.show(ALREADY_PAID_MESSAGE);
          return this.summaryState.refresh(() => void this.updateLocalStateAndSendRequests());
        }
        // If the proposer's name, birth date or PAN has changed, the KYC check has to be repeated.
        const isKycCurrent =
          !product.kyc || this.proofsService.hasNoOutdatedKyc(product, this.currentSale().value());
        if (isKycCurrent) return this.refreshAndContinueSale();
        this.summaryState.hasRefreshFailed.set(true); // offers another refresh if the KYC check ends without a result
        return this.kycService.checkKycAndOpenSummary(this.currentSale(), {
          returnURL: this.kycService.buildUrlAfterKyc(this.currentSale()),
        });
      },
    });
  }

  /** Refreshes the summary after a change. If a paid proposal is complete now, opens the thank-you page. */
  private refreshAndContinueSale(busyText?: string): void {
    this.summaryState.refresh((hasLatestQuote) => {
      if (
        this.startKycSearchIfRequested(hasLatestQuote) ||
        this.submitIfNewlyAgreed(hasLatestQuote)
      )
        return;
      void this.updateLocalStateAndSendRequests();
      const { isPaid, nextStep, missingFinalDocumentsMessage } = this.saleProgress;
      if (isPaid() && nextStep() === 'finish' && !missingFinalDocumentsMessage())
        this.openThankYouScreen();
    }, busyText);
  }

  /** The requests continue even if the user leaves the page. */
  private async updateLocalStateAndSendRequests(): Promise<void> {
    const { isAgreedByCustomer, hasOfflinePayment, isPaid, quoteId } = this.saleProgress;
    // Once the customer has agreed, the browser no longer has to remember changed names and prices.
    if (isAgreedByCustomer())
      this.currentSale().updateLocalState({ formers: undefined, lastStep: undefined });
    if (this.summaryState.hasLatestQuote() && !isPaid())
      this.sentPaymentsService.markLastPaymentAsPartial(quoteId());
    const needsResend = await this.pendingRequestsService.sendDueRequests(
      this.currentSale(),
      this.summarySettings().backEnd,
      {
        isPaid: isPaid(),
        hasOfflinePayment: hasOfflinePayment(),
      },
    );
    if (this.destroyRef.destroyed) return;
    this.hasPendingRequests.set(needsResend);
    this.messageService.show(
      ...this.pendingRequestsService.consumeRefusalMessages(this.currentSale()),
    );
  }

  private openOnlinePayment(): void {
    this.pendingRequestsService.removePostPaymentRequests(this.currentSale());
    const { busyText, premium, product, value } = this.currentSale();
    const { email, firstName, mobile } = product.customer(value());
    busyText.set('Opening the payment page');
    const gatewayBaseUrl = this.globals[this.summarySettings().gatewayPathKey ?? 'DUZ_PG_PATH'];
    openPaymentGateway(`${gatewayBaseUrl}/paymentgateway`, {
      quoteId: this.saleProgress.quoteId(),
      premium: String(premium()),
      firstName,
      emailId: email,
      mobileNumber: mobile,
      returnUrl: toAbsoluteUrl(product.paymentReturnPath ?? `${product.root}/thank-you`),
    });
  }

  private offlineclicked(): void {
    const { value, isBankUser, product } = this.currentSale();
    const missingPaymentDocumentMessage = this.saleProgress.getMissingPaymentDocumentMessage();
    if (missingPaymentDocumentMessage)
      return this.messageService.show(missingPaymentDocumentMessage);
    if (value().offlineConsent !== 'Yes') {
      const missingDocumentsMessage = this.saleProgress.getMissingDocumentsMessage(isBankUser());
      if (missingDocumentsMessage) return this.messageService.show(missingDocumentsMessage);
      if (this.saleProgress.needsConsentBeforeOfflinePayment()) return this.sendToOtp(true);
    }
    this.openScreen(product.offlinePaymentScreen!);
  }

  private sendCustomerLink(operation: 'sendLink' | 'getconsent'): void {
    this.currentSale().sendRequest({
      busyText: 'Sending the link',
      prepareAndValidate: () =>
        [this.saleProgress.getMissingDocumentsMessage(true)].filter((missing) => missing),
      send: () => this.submissionService[operation](this.currentSale(), this.summarySettings()),
      applyReply: (record) => {
        record.sendLinkToCustomer = 'Yes';
        this.currentSale().updateLocalState({ isPerhapsSent: true });
        this.pendingRequestsService.removePostPaymentRequests(this.currentSale());
      },
      onRefusal: (reason) => {
        if (reason === 'unanswered') this.currentSale().updateLocalState({ isPerhapsSent: true });
      },
      next: () => {
        const thankYouPage =
          operation === 'sendLink'
            ? getThankYouPath('sendLinktoCustomer')
            : getThankYouPath('preofflinepayment', this.saleProgress.quoteId());
        return `${this.currentSale().product.root}/${thankYouPage}`;
      },
    });
  }

  private openThankYouScreen(): void {
    this.openScreen(
      this.saleProgress.isPaid()
        ? getThankYouPath('quotefinalize')
        : getThankYouPath('afterotp', this.saleProgress.quoteId()),
    );
  }

  private activateChangeLink(changeLink: ChangeLink | SectionLink): void {
    if (changeLink === TRY_AGAIN_LINK) return this.retrySaveOrRefresh();
    if ('screen' in changeLink) return this.openScreen(changeLink.screen);
    void scrollToAndFocusField(document.getElementById(changeLink.part)!);
  }

  private openScreen(screen: string): void {
    void this.router.navigateByUrl(`${this.currentSale().product.root}/${screen}`);
  }

  private consumePageModel<K extends keyof PageModels>(key: K): PageModels[K] | undefined {
    const model = this.pageModels.getPageModel(key);
    this.pageModels.removeModel(key);
    return model;
  }
}
