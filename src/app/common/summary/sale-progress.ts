import { computed, inject, Signal } from '@angular/core';
import { isYes } from '../backend/reply-values';
import { isFamilyLocked } from '../product/locked';
import { isPaid } from '../product/paid';
import { OpenRecord } from '../record/open-record';
import { ProofsService } from '../saved-quote/proofs.service';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { SentPayment } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { PROPOSAL_FORM, withReadOnlyRows } from './documents.rules';
import { allowedPaymentTypes } from './offline-payment-rules';
import { SentPaymentsService } from './sent-payments.service';
import { ChangeLink, SummarySection, SummarySettings } from './summary-settings';
import { SummaryState } from './summary-state';
import {
  customerPaymentOptions,
  findNextStep,
  hasAgreed,
  offlineConsentOptions,
  PaymentOption,
  sellerPaymentOptions,
  SummaryRecord,
} from './summary.rules';

/** How far a sale has come, and what comes next. It changes nothing. Create it in a field of the summary. */
export class SaleProgress<R extends SummaryRecord> {
  private readonly summary = inject(SummaryState);
  private readonly proofsService = inject(ProofsService);
  private readonly saleRules = inject(SALE_RULES);
  private readonly sellerService = inject(SellerService);
  private readonly sentPaymentsService = inject(SentPaymentsService);
  private readonly recordValue = computed(() => this.record().value());

  readonly isCustomer = this.sellerService.isCustomer();
  /** Few customers have another way. */
  readonly canOnlyPayOnline = computed(
    () => this.isCustomer && !this.summary.offlinePaymentRules(),
  );
  readonly quoteId = computed(() => this.record().product.quoteId(this.recordValue()));
  /** The first screen that is not filled in yet. */
  readonly firstIncompleteScreen = computed(() =>
    this.saleRules.firstIncompleteScreen(this.recordValue()),
  );
  /** Only the seller can enter what is missing. */
  readonly needsSellerToComplete = computed(
    () => !!this.firstIncompleteScreen() && !this.canOpenScreen(this.firstIncompleteScreen()),
  );
  readonly hasAgreed = computed(() => hasAgreed(this.recordValue()));
  readonly isPaid = computed(() => isPaid(this.recordValue()));
  /** The insurer knows of a payment offline, such as a cheque, which may still fail. */
  readonly hasOfflinePayment = computed(() => isYes(this.recordValue().isOfflinePaymentDone));
  /** What went out for a premium that the insurer has not received. */
  readonly sentPayment = computed((): SentPayment | undefined => {
    this.summary.isReady(); // the store is no signal
    if (this.isPaid()) return undefined;
    const lastPayment = this.sentPaymentsService.lastPayment(this.quoteId());
    return (
      lastPayment ?? (this.hasOfflinePayment() ? { payment: 'A payment', missing: 0 } : undefined)
    );
  });
  /** The seller has asked the customer to agree to an offline payment. */
  private readonly isAskedToPayOffline = computed(
    () => this.canOnlyPayOnline() && this.recordValue().offline === 'Yes',
  );
  readonly canPayHere = computed(
    () => !this.isPaid() && (!this.isAskedToPayOffline() || this.paymentOption() === 'online'),
  );
  /** Whoever pays online, and was asked to pay offline, may choose once that is agreed. */
  readonly showsPaymentOptions = computed(() => {
    if (!this.canOnlyPayOnline()) return this.canPayHere();
    return this.isAskedToPayOffline() && this.hasAgreed() && !this.isPaid();
  });
  /** The store is no signal: look again whenever the sale was brought up to date. */
  readonly isProposalAccepted = computed(() => {
    this.summary.isReady();
    return this.proofsService.isProposalAccepted(this.quoteId());
  });
  /** As far as the saved quote tells. An answer to the proposal itself says it better. */
  readonly isReferredToUnderwriter = computed(() => {
    // What is paid online was accepted before.
    const lastPayment = this.sentPaymentsService.lastPayment(this.quoteId());
    const canStillBeReferred = !this.isPaid() || (!!lastPayment && !lastPayment.isOnline);
    const isAcceptanceUnknown = canStillBeReferred && this.isProposalAccepted() === undefined;
    return (
      isAcceptanceUnknown && !!this.summarySettings().isReferredToUnderwriter?.(this.recordValue())
    );
  });
  readonly needsKyc = computed(
    () => this.recordValue().eKYCVerified === 'No' && !this.record().product.kyc?.isOptional,
  );
  /** Its page is closed for what is paid. */
  readonly canSearchKyc = computed(
    () => !this.isCustomer && !this.isPaid() && !!this.record().product.kyc?.summarySearch,
  );
  readonly needsDeclarations = computed(
    () =>
      !this.hasAgreed() &&
      !this.summarySettings().declaredStatuses.includes(this.recordValue().quoteStatus ?? ''),
  );

  /** Without those of somebody else who was buying before. */
  private readonly validTypesOnFile = computed(() =>
    this.summary
      .typesOnFile()
      .filter((type) => !this.proofsService.isOfFormerProposer(this.quoteId(), type)),
  );
  /** A signed form is for customers who can't get a code; whoever has the link can. */
  readonly documentRows = computed(() => {
    const typesOnFile = this.validTypesOnFile();
    const rows = (
      this.summarySettings().documentRules?.rows(this.recordValue(), typesOnFile) ?? []
    ).filter(({ fileType }) => !this.isCustomer || fileType !== PROPOSAL_FORM);
    const isOutdatedForm = (type: string) => type === PROPOSAL_FORM && !this.hasAgreed();
    return withReadOnlyRows(
      rows,
      typesOnFile.filter((type) => !isOutdatedForm(type)),
    );
  });
  /** The document without which there is no policy. */
  readonly missingPolicyDocument = computed(
    () =>
      this.summarySettings().documentRules?.missingPolicyDocument?.(
        this.recordValue(),
        this.validTypesOnFile(),
      ) ?? '',
  );
  /** The premium can be paid without it, but whoever does so has to know. */
  readonly missingAfterPayment = computed(
    () => this.missingPolicyDocument() || (this.needsKyc() ? 'identity check' : ''),
  );
  /** It is paid, but a document is missing: that comes first then. */
  readonly isPaidWithoutDocument = computed(() => this.isPaid() && !!this.missingPolicyDocument());

  readonly saleHold = computed(() =>
    this.firstIncompleteScreen()
      ? undefined
      : this.summarySettings().findHold?.(this.recordValue(), this.validTypesOnFile()),
  );
  /** Where the reader can change what holds it. */
  readonly holdLink = computed(() => {
    const changeLink = this.saleHold()?.changeLink;
    return changeLink && ('part' in changeLink || this.canOpenScreen(changeLink.screen))
      ? changeLink
      : undefined;
  });
  /** What holds it can be changed, but not by this customer. */
  readonly needsSellerToContinue = computed(
    () => !!this.saleHold()?.changeLink && !this.holdLink(),
  );

  readonly hasEmail = computed(() => !!this.record().product.customer(this.recordValue()).email);
  /** Where a seller can enter it who could send a payment link then. */
  readonly emailScreen = computed(() => {
    const sections =
      this.isCustomer || this.hasEmail()
        ? []
        : this.summarySettings().summarySections(this.recordValue());
    return sections.find(({ facts }) => facts.some(([label]) => label === 'E-mail'))?.screen;
  });
  readonly paymentOptions = computed(() => {
    if (this.canOnlyPayOnline()) return offlineConsentOptions(this.record().isBankUser());
    const paymentRules = this.summary.offlinePaymentRules();
    const offlineTypes =
      paymentRules && allowedPaymentTypes(paymentRules, this.summary.paymentModes());
    if (this.isCustomer) return customerPaymentOptions(offlineTypes ?? []);
    return sellerPaymentOptions(this.recordValue(), {
      isBankUser: this.record().isBankUser(),
      offlineTypes,
      canAskConsentByLink: this.summarySettings().canAskConsentByLink(this.recordValue()),
      hasEmail: this.hasEmail(),
      payTodayReason: this.summarySettings().payTodayReason?.(this.recordValue()),
    });
  });
  /** Though the proposal is held. */
  readonly allowsEarlierCheque = computed(() => {
    const isAllowed =
      !!this.saleHold()?.allowsEarlierCheque && this.hasAgreed() && !this.canOnlyPayOnline();
    return isAllowed && this.paymentOptions().some(({ value }) => value === 'offline');
  });
  readonly nextStep = computed(() =>
    findNextStep(
      {
        isComplete: !this.firstIncompleteScreen(),
        isOnHold:
          !!this.saleHold() && !(this.allowsEarlierCheque() && this.paymentOption() === 'offline'),
        canPayHere: this.canPayHere(),
        hasAgreed: this.hasAgreed(),
        canPayOffline: this.record().isBankUser() || this.recordValue().offlineConsent === 'Yes',
        isProposalAccepted: this.isProposalAccepted(),
        isConsentOutdated: this.summary.isConsentOutdated(),
        isSignedOnPaper: this.recordValue().submitproposaltoOperations === 'Yes',
      },
      this.paymentOption(),
    ),
  );
  /** A bank's customer is asked for the consent on the way to the payment there. */
  readonly needsConsentFirst = computed(
    () =>
      this.nextStep() === 'offline' &&
      !this.hasAgreed() &&
      this.recordValue().offlineConsent !== 'Yes',
  );
  /** What a paid proposal still waits for. */
  readonly missingToFinishText = computed(() =>
    this.nextStep() === 'finish' ? this.missingDocumentsMessage(true) : '',
  );
  readonly cannotContinue = computed(
    () => !!this.missingToFinishText() || (this.nextStep() === 'hold' && !this.holdLink()),
  );

  /** `paymentOption`: how the premium is to be paid. */
  constructor(
    readonly record: Signal<OpenRecord<R>>,
    private readonly summarySettings: Signal<SummarySettings<R>>,
    private readonly paymentOption: Signal<PaymentOption>,
  ) {}

  /** `expectsConsent`: the customer has agreed to the proposal, or is asked to next. */
  missingDocumentsMessage(expectsConsent: boolean): string {
    const { documentRules } = this.summarySettings();
    return (
      documentRules?.missingDocumentsMessage(
        this.recordValue(),
        this.validTypesOnFile(),
        expectsConsent,
      ) ?? ''
    );
  }

  missingForOfflinePayment(): string {
    return (
      this.summarySettings().documentRules?.missingForOfflinePayment?.(this.validTypesOnFile()) ??
      ''
    );
  }

  changeLinks({ extraLinks = [], screen }: SummarySection): readonly ChangeLink[] {
    if (this.firstIncompleteScreen() || this.isPaid() || this.needsSellerToContinue()) return [];
    const links = [
      ...extraLinks.filter((link) => !this.isLockedFamilyLink(link)),
      { label: 'Change', screen },
    ];
    return links.filter((link) => link.screen && this.canOpenScreen(link.screen));
  }

  /** With a link out, the family may have to stay as it is. The first form asks for it. */
  private isLockedFamilyLink({ screen }: ChangeLink): boolean {
    const [[firstScreen]] = Object.values(this.record().product.steps);
    return isFamilyLocked(this.record()) && screen === firstScreen;
  }

  private canOpenScreen(screen: string): boolean {
    return this.sellerService.canOpen(`${this.record().product.root}/${screen}`);
  }
}
