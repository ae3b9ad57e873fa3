import { computed, inject, Signal } from '@angular/core';
import { isYes } from '../backend/reply-values';
import { isFamilyLocked } from '../product/locked';
import { isPaid } from '../product/paid';
import { CurrentSale } from '../record/current-sale';
import { ProofsService } from '../saved-quote/proofs.service';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { SentPayment } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { addReadOnlyDocumentRows, PROPOSAL_FORM } from './documents.rules';
import { listAllowedPaymentTypes } from './offline-payment-rules';
import { SentPaymentsService } from './sent-payments.service';
import { ChangeLink, SummarySection, SummarySettings } from './summary-settings';
import { SummaryState } from './summary-state';
import {
  findNextStep,
  hasCustomerAgreed,
  listCustomerPaymentOptions,
  listOfflineAndOnlineOptions,
  listSellerPaymentOptions,
  PaymentOption,
  SummaryRecord,
} from './summary.rules';

/** The progress of a sale, and its next step. Create this in a field initializer, because it injects services. */
export class SaleProgress<R extends SummaryRecord> {
  private readonly summaryState = inject(SummaryState);
  private readonly proofsService = inject(ProofsService);
  private readonly saleRules = inject(SALE_RULES);
  private readonly sellerService = inject(SellerService);
  private readonly sentPaymentsService = inject(SentPaymentsService);
  private readonly recordValue = computed(() => this.currentSale().value());

  readonly isCustomer = this.sellerService.isCustomer();
  readonly isCustomerWithoutOfflinePaymentRules = computed(
    () => this.isCustomer && !this.summaryState.getOfflinePaymentRulesForUser(),
  );
  readonly quoteId = computed(() => this.currentSale().product.quoteId(this.recordValue()));
  readonly firstIncompleteScreen = computed(() =>
    this.saleRules.findFirstIncompleteScreen(this.recordValue()),
  );
  readonly needsSellerToCompleteProposal = computed(
    () => !!this.firstIncompleteScreen() && !this.canOpenScreen(this.firstIncompleteScreen()),
  );
  readonly isAgreedByCustomer = computed(() => hasCustomerAgreed(this.recordValue()));
  readonly isPaid = computed(() => isPaid(this.recordValue()));
  /** Whether the insurer knows of an offline payment, such as a cheque. That payment may still fail. */
  readonly hasOfflinePayment = computed(() => isYes(this.recordValue().isOfflinePaymentDone));
  /** The last payment of an unpaid quote. Its text is only "A payment" if another browser has sent it. */
  readonly unconfirmedPayment = computed((): SentPayment | undefined => {
    this.summaryState.isSummaryReady(); // computes this again after each refresh, because session storage is no signal
    if (this.isPaid()) return undefined;
    const lastPayment = this.sentPaymentsService.getLastSentPayment(this.quoteId());
    return (
      lastPayment ?? (this.hasOfflinePayment() ? { payment: 'A payment', missing: 0 } : undefined)
    );
  });
  /** Whether the seller has asked the customer to agree to an offline payment. */
  private readonly isAskedToPayOffline = computed(
    () => this.isCustomerWithoutOfflinePaymentRules() && this.recordValue().offline === 'Yes',
  );
  readonly canPayOnSummary = computed(
    () => !this.isPaid() && (!this.isAskedToPayOffline() || this.paymentOption() === 'online'),
  );
  /**
   * Whether the user can choose how to pay. Usually, customers can only pay online. If a seller has asked for their
   * consent to an offline payment, they can choose once they have agreed.
   */
  readonly showsPaymentOptions = computed(() => {
    if (!this.isCustomerWithoutOfflinePaymentRules()) return this.canPayOnSummary();
    return this.isAskedToPayOffline() && this.isAgreedByCustomer() && !this.isPaid();
  });
  /**
   * Whether the back end has accepted the proposal. Undefined if this browser hasn't sent the proposal since its last
   * change. Computed again after each refresh, because session storage is no signal.
   */
  readonly isProposalAccepted = computed(() => {
    this.summaryState.isSummaryReady();
    return this.proofsService.isProposalAccepted(this.quoteId());
  });
  /**
   * Whether an underwriter may have to review the proposal, according to the saved quote. False once this browser has
   * sent the proposal, because the insurer's reply is newer than the saved quote.
   */
  readonly isReferredToUnderwriter = computed(() => {
    // A proposal that was paid online needs no review, because it had to be accepted before the payment.
    const lastPayment = this.sentPaymentsService.getLastSentPayment(this.quoteId());
    const canStillBeReferred = !this.isPaid() || (!!lastPayment && !lastPayment.isOnline);
    const isAcceptanceUnknown = canStillBeReferred && this.isProposalAccepted() === undefined;
    return (
      isAcceptanceUnknown && !!this.summarySettings().isReferredToUnderwriter?.(this.recordValue())
    );
  });
  readonly needsKyc = computed(
    () => this.recordValue().eKYCVerified === 'No' && !this.currentSale().product.kyc?.isOptional,
  );
  /** Whether the user is a seller who can search the KYC register. After the payment, no search is possible. */
  readonly canSearchKyc = computed(
    () => !this.isCustomer && !this.isPaid() && !!this.currentSale().product.kyc?.searchOnSummary,
  );
  readonly needsDeclarations = computed(
    () =>
      !this.isAgreedByCustomer() &&
      !this.summarySettings().statusesWithoutDeclarations.includes(
        this.recordValue().quoteStatus ?? '',
      ),
  );

  private readonly validDocumentTypesOnFile = computed(() =>
    this.summaryState
      .documentTypesOnFile()
      .filter((type) => !this.proofsService.isDocumentOfFormerProposer(this.quoteId(), type)),
  );
  /** The listed documents. Customers aren't asked for a signed form, because they agree with a one-time code. */
  readonly documentRows = computed(() => {
    const validDocumentTypesOnFile = this.validDocumentTypesOnFile();
    const rows = (
      this.summarySettings().documentRules?.listDocumentRows(
        this.recordValue(),
        validDocumentTypesOnFile,
      ) ?? []
    ).filter(({ fileType }) => !this.isCustomer || fileType !== PROPOSAL_FORM);
    const isOutdatedForm = (type: string) => type === PROPOSAL_FORM && !this.isAgreedByCustomer();
    return addReadOnlyDocumentRows(
      rows,
      validDocumentTypesOnFile.filter((type) => !isOutdatedForm(type)),
    );
  });
  /** The document that is still needed to issue the policy, for example "address proof", or '' if none is. */
  readonly missingPolicyDocument = computed(
    () =>
      this.summarySettings().documentRules?.getMissingPolicyDocument?.(
        this.recordValue(),
        this.validDocumentTypesOnFile(),
      ) ?? '',
  );
  /** What is still needed to issue the policy, for example "identity check", or '' if nothing is. */
  readonly missingPolicyRequirement = computed(
    () => this.missingPolicyDocument() || (this.needsKyc() ? 'identity check' : ''),
  );
  /** Whether a paid quote lacks a document. The summary then shows the documents first. */
  readonly isPaidWithoutPolicyDocument = computed(
    () => this.isPaid() && !!this.missingPolicyDocument(),
  );

  readonly saleHold = computed(() =>
    this.firstIncompleteScreen()
      ? undefined
      : this.summarySettings().findSaleHold?.(this.recordValue(), this.validDocumentTypesOnFile()),
  );
  /** A link to what has to be changed before the sale can continue. Undefined if this user can't open that screen. */
  readonly linkToRequiredChange = computed(() => {
    const changeLink = this.saleHold()?.changeLink;
    return changeLink && ('part' in changeLink || this.canOpenScreen(changeLink.screen))
      ? changeLink
      : undefined;
  });
  /** Whether the sale is on hold until the seller makes a change that this user can't make. */
  readonly needsSellerToContinue = computed(
    () => !!this.saleHold()?.changeLink && !this.linkToRequiredChange(),
  );

  readonly hasCustomerEmail = computed(
    () => !!this.currentSale().product.customer(this.recordValue()).email,
  );
  /** The screen where a seller can add the missing e-mail address that a payment link needs. */
  readonly screenToAddEmail = computed(() => {
    const sections =
      this.isCustomer || this.hasCustomerEmail()
        ? []
        : this.summarySettings().summarySections(this.recordValue());
    return sections.find(({ facts }) => facts.some(([label]) => label === 'E-mail'))?.screen;
  });
  readonly paymentOptions = computed(() => {
    if (this.isCustomerWithoutOfflinePaymentRules())
      return listOfflineAndOnlineOptions(this.currentSale().isBankUser());
    const paymentRules = this.summaryState.getOfflinePaymentRulesForUser();
    const offlinePaymentTypes =
      paymentRules &&
      listAllowedPaymentTypes(paymentRules, this.summaryState.allowedPaymentModes());
    if (this.isCustomer) return listCustomerPaymentOptions(offlinePaymentTypes ?? []);
    return listSellerPaymentOptions(this.recordValue(), {
      isBankUser: this.currentSale().isBankUser(),
      offlinePaymentTypes,
      canAskConsentByLink: this.summarySettings().canAskConsentByLink(this.recordValue()),
      hasCustomerEmail: this.hasCustomerEmail(),
      payTodayReason: this.summarySettings().getPayTodayReason?.(this.recordValue()),
    });
  });
  /** Whether the seller can still enter a cheque or receipt that the customer gave before the sale was put on hold. */
  readonly allowsChequeGivenBeforeHold = computed(() => {
    const isAllowed =
      !!this.saleHold()?.allowsChequeGivenBeforeHold &&
      this.isAgreedByCustomer() &&
      !this.isCustomerWithoutOfflinePaymentRules();
    return isAllowed && this.paymentOptions().some(({ value }) => value === 'offline');
  });
  readonly nextStep = computed(() =>
    findNextStep(
      {
        isComplete: !this.firstIncompleteScreen(),
        isOnHold:
          !!this.saleHold() &&
          !(this.allowsChequeGivenBeforeHold() && this.paymentOption() === 'offline'),
        canPayOnSummary: this.canPayOnSummary(),
        hasAgreed: this.isAgreedByCustomer(),
        skipsAgreeStepForOffline:
          this.currentSale().isBankUser() || this.recordValue().offlineConsent === 'Yes',
        isProposalAccepted: this.isProposalAccepted(),
        isConsentOutdated: this.summaryState.isConsentOutdated(),
        isSignedOnPaper: this.recordValue().submitproposaltoOperations === 'Yes',
      },
      this.paymentOption(),
    ),
  );
  /** Whether a bank's customer still has to agree before the offline payment. */
  readonly needsConsentBeforeOfflinePayment = computed(
    () =>
      this.nextStep() === 'offline' &&
      !this.isAgreedByCustomer() &&
      this.recordValue().offlineConsent !== 'Yes',
  );
  /** A message about required documents that are missing at the last step of the sale; '' at earlier steps. */
  readonly missingFinalDocumentsMessage = computed(() =>
    this.nextStep() === 'finish' ? this.getMissingDocumentsMessage(true) : '',
  );
  readonly cannotContinue = computed(
    () =>
      !!this.missingFinalDocumentsMessage() ||
      (this.nextStep() === 'hold' && !this.linkToRequiredChange()),
  );

  constructor(
    readonly currentSale: Signal<CurrentSale<R>>,
    private readonly summarySettings: Signal<SummarySettings<R>>,
    private readonly paymentOption: Signal<PaymentOption>,
  ) {}

  /** Set `expectsConsent` if no signed form is needed, because the customer has agreed or will be asked to. */
  getMissingDocumentsMessage(expectsConsent: boolean): string {
    const { documentRules } = this.summarySettings();
    return (
      documentRules?.getMissingDocumentsMessage(
        this.recordValue(),
        this.validDocumentTypesOnFile(),
        expectsConsent,
      ) ?? ''
    );
  }

  getMissingPaymentDocumentMessage(): string {
    return (
      this.summarySettings().documentRules?.getMissingPaymentDocumentMessage?.(
        this.validDocumentTypesOnFile(),
      ) ?? ''
    );
  }

  getChangeLinks({ extraLinks = [], screen }: SummarySection): readonly ChangeLink[] {
    if (this.firstIncompleteScreen() || this.isPaid() || this.needsSellerToContinue()) return [];
    const links = [
      ...extraLinks.filter((link) => !this.opensLockedFamilyForm(link)),
      { label: 'Change', screen },
    ];
    return links.filter((link) => link.screen && this.canOpenScreen(link.screen));
  }

  /**
   * Whether this link would change the insured family although it is locked. The family is locked once the customer has
   * a link to the proposal.
   */
  private opensLockedFamilyForm({ screen }: ChangeLink): boolean {
    const [[familyScreen]] = Object.values(this.currentSale().product.steps);
    return isFamilyLocked(this.currentSale()) && screen === familyScreen;
  }

  private canOpenScreen(screen: string): boolean {
    return this.sellerService.canOpenAddress(`${this.currentSale().product.root}/${screen}`);
  }
}
