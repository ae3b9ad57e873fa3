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

/** How far a sale has come, and what the next step is. Create it in a field initializer of the summary. */
export class SaleProgress<R extends SummaryRecord> {
  private readonly summary = inject(SummaryState);
  private readonly proofsService = inject(ProofsService);
  private readonly saleRules = inject(SALE_RULES);
  private readonly sellerService = inject(SellerService);
  private readonly sentPaymentsService = inject(SentPaymentsService);
  private readonly recordValue = computed(() => this.record().value());

  readonly isCustomer = this.sellerService.isCustomer();
  readonly canOnlyPayOnline = computed(
    () => this.isCustomer && !this.summary.offlinePaymentRules(),
  );
  readonly quoteId = computed(() => this.record().product.quoteId(this.recordValue()));
  /** The first screen that isn't filled in yet; '' if the proposal is complete. */
  readonly firstIncompleteScreen = computed(() =>
    this.saleRules.firstIncompleteScreen(this.recordValue()),
  );
  readonly needsSellerToComplete = computed(
    () => !!this.firstIncompleteScreen() && !this.canOpenScreen(this.firstIncompleteScreen()),
  );
  readonly hasAgreed = computed(() => hasAgreed(this.recordValue()));
  readonly isPaid = computed(() => isPaid(this.recordValue()));
  /** Whether the insurer knows of an offline payment, such as a cheque. It may still fail. */
  readonly hasOfflinePayment = computed(() => isYes(this.recordValue().isOfflinePaymentDone));
  /** A payment that was sent, though the insurer hasn't received the premium. */
  readonly sentPayment = computed((): SentPayment | undefined => {
    this.summary.isReady(); // computed again after each refresh, because session storage is no signal
    if (this.isPaid()) return undefined;
    const lastPayment = this.sentPaymentsService.lastPayment(this.quoteId());
    return (
      lastPayment ?? (this.hasOfflinePayment() ? { payment: 'A payment', missing: 0 } : undefined)
    );
  });
  /** Whether the seller has asked the customer to agree to an offline payment. */
  private readonly isAskedToPayOffline = computed(
    () => this.canOnlyPayOnline() && this.recordValue().offline === 'Yes',
  );
  readonly canPayHere = computed(
    () => !this.isPaid() && (!this.isAskedToPayOffline() || this.paymentOption() === 'online'),
  );
  /** Customers who can usually only pay online get a choice if they were asked to pay offline and have agreed. */
  readonly showsPaymentOptions = computed(() => {
    if (!this.canOnlyPayOnline()) return this.canPayHere();
    return this.isAskedToPayOffline() && this.hasAgreed() && !this.isPaid();
  });
  /**
   * Undefined if this browser hasn't sent the proposal as it is now. Computed again after each refresh, because session
   * storage is no signal.
   */
  readonly isProposalAccepted = computed(() => {
    this.summary.isReady();
    return this.proofsService.isProposalAccepted(this.quoteId());
  });
  /**
   * Whether an underwriter may have to review the proposal, by the saved quote. The insurer's reply to the proposal
   * takes precedence.
   */
  readonly isReferredToUnderwriter = computed(() => {
    // An online payment is only possible once the proposal is accepted.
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
  /** The page that searches the KYC register can't be opened for a paid proposal. */
  readonly canSearchKyc = computed(
    () => !this.isCustomer && !this.isPaid() && !!this.record().product.kyc?.summarySearch,
  );
  readonly needsDeclarations = computed(
    () =>
      !this.hasAgreed() &&
      !this.summarySettings().declaredStatuses.includes(this.recordValue().quoteStatus ?? ''),
  );

  /** Leaves out documents of a former proposer. */
  private readonly validTypesOnFile = computed(() =>
    this.summary
      .typesOnFile()
      .filter((type) => !this.proofsService.isOfFormerProposer(this.quoteId(), type)),
  );
  /** Customers aren't asked for a signed form, because they can agree by code. */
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
  /** The missing document without which no policy can be issued; '' if none is missing. */
  readonly missingPolicyDocument = computed(
    () =>
      this.summarySettings().documentRules?.missingPolicyDocument?.(
        this.recordValue(),
        this.validTypesOnFile(),
      ) ?? '',
  );
  /** "address proof", "identity check": needed for the policy, but not for the payment. */
  readonly missingAfterPayment = computed(
    () => this.missingPolicyDocument() || (this.needsKyc() ? 'identity check' : ''),
  );
  /** If so, the summary shows the documents first. */
  readonly isPaidWithoutDocument = computed(() => this.isPaid() && !!this.missingPolicyDocument());

  readonly saleHold = computed(() =>
    this.firstIncompleteScreen()
      ? undefined
      : this.summarySettings().findHold?.(this.recordValue(), this.validTypesOnFile()),
  );
  /** Leads to the part of the proposal that holds the sale, if the user can open it. */
  readonly holdLink = computed(() => {
    const changeLink = this.saleHold()?.changeLink;
    return changeLink && ('part' in changeLink || this.canOpenScreen(changeLink.screen))
      ? changeLink
      : undefined;
  });
  /** Whether only the seller can change what holds the sale. */
  readonly needsSellerToContinue = computed(
    () => !!this.saleHold()?.changeLink && !this.holdLink(),
  );

  readonly hasEmail = computed(() => !!this.record().product.customer(this.recordValue()).email);
  /** The screen where a seller can add a missing e-mail address, which a payment link needs. */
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
  /** Whether the seller can enter a cheque from before the hold. */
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
  /** Whether a bank's customer still has to agree before the offline payment. */
  readonly needsConsentFirst = computed(
    () =>
      this.nextStep() === 'offline' &&
      !this.hasAgreed() &&
      this.recordValue().offlineConsent !== 'Yes',
  );
  /** Names the documents that are still required at the last step; '' if none is missing. */
  readonly missingToFinishText = computed(() =>
    this.nextStep() === 'finish' ? this.missingDocumentsMessage(true) : '',
  );
  readonly cannotContinue = computed(
    () => !!this.missingToFinishText() || (this.nextStep() === 'hold' && !this.holdLink()),
  );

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

  /**
   * Whether the link leads to the first screen, which asks for the family, though that can't be changed after a link
   * was sent.
   */
  private isLockedFamilyLink({ screen }: ChangeLink): boolean {
    const [[firstScreen]] = Object.values(this.record().product.steps);
    return isFamilyLocked(this.record()) && screen === firstScreen;
  }

  private canOpenScreen(screen: string): boolean {
    return this.sellerService.canOpen(`${this.record().product.root}/${screen}`);
  }
}
