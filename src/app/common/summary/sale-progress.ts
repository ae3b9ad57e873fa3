import { computed, inject, Signal } from '@angular/core';
import { isYes } from '../backend/reply-values';
import { isFamilyLocked } from '../product/locked';
import { isPaid } from '../product/paid';
import { OpenRecord } from '../record/open-record';
import { ProofsService } from '../saved-quote/proofs.service';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { SentPayment } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { allRows, PROPOSAL_FORM } from './documents.rules';
import { allowedPaymentTypes } from './offline-payment-rules';
import { SentPaymentsService } from './sent-payments.service';
import { ChangeLink, SummarySection, SummarySettings } from './summary-settings';
import { SummaryState } from './summary-state';
import {
  customerOptions,
  hasAgreed,
  nextStep,
  offlineConsentOptions,
  PaymentOption,
  sellerOptions,
  SummaryRecord,
} from './summary.rules';

/** How far a sale has come, and what comes next. It changes nothing. Create it in a field of the summary. */
export class SaleProgress<R extends SummaryRecord> {
  private readonly summary = inject(SummaryState);
  private readonly proofs = inject(ProofsService);
  private readonly rules = inject(SALE_RULES);
  private readonly seller = inject(SellerService);
  private readonly sentPayments = inject(SentPaymentsService);
  private readonly value = computed(() => this.record().value());

  readonly isCustomer = this.seller.isCustomer();
  /** Few customers have another way. */
  readonly canOnlyPayOnline = computed(
    () => this.isCustomer && !this.summary.offlinePaymentRules(),
  );
  readonly quoteId = computed(() => this.record().product.quoteId(this.value()));
  /** The first screen that is not filled in yet. */
  readonly missingScreen = computed(() => this.rules.missingScreen(this.value()));
  /** Only the seller can enter what is missing. */
  readonly needsSellerToComplete = computed(
    () => !!this.missingScreen() && !this.mayOpen(this.missingScreen()),
  );
  readonly hasAgreed = computed(() => hasAgreed(this.value()));
  readonly isPaid = computed(() => isPaid(this.value()));
  /** The insurer knows of a payment offline, such as a cheque, which may still fail. */
  readonly hasOfflinePayment = computed(() => isYes(this.value().isOfflinePaymentDone));
  /** What went out for a premium that the insurer has not received. */
  readonly sentPayment = computed((): SentPayment | undefined => {
    this.summary.isReady(); // the store is no signal
    if (this.isPaid()) return undefined;
    const sent = this.sentPayments.lastPayment(this.quoteId());
    return sent ?? (this.hasOfflinePayment() ? { payment: 'A payment', missing: 0 } : undefined);
  });
  /** The seller has asked the customer to agree to an offline payment. */
  private readonly isAskedToPayOffline = computed(
    () => this.canOnlyPayOnline() && this.value().offline === 'Yes',
  );
  readonly paysHere = computed(
    () => !this.isPaid() && (!this.isAskedToPayOffline() || this.paymentOption() === 'online'),
  );
  /** Whoever pays online, and was asked to pay offline, may choose once that is agreed. */
  readonly showsPaymentOptions = computed(() => {
    if (!this.canOnlyPayOnline()) return this.paysHere();
    return this.isAskedToPayOffline() && this.hasAgreed() && !this.isPaid();
  });
  /** The store is no signal: look again whenever the sale was brought up to date. */
  readonly isAccepted = computed(() => {
    this.summary.isReady();
    return this.proofs.isAccepted(this.quoteId());
  });
  /** As far as the saved quote tells. An answer to the proposal itself says it better. */
  readonly isReferred = computed(() => {
    // What is paid online was accepted before.
    const sent = this.sentPayments.lastPayment(this.quoteId());
    const isOpen = !this.isPaid() || (!!sent && !sent.isOnline);
    const isUnknown = isOpen && this.isAccepted() === undefined;
    return isUnknown && !!this.settings().isReferred?.(this.value());
  });
  readonly needsKyc = computed(
    () => this.value().eKYCVerified === 'No' && !this.record().product.kyc?.isOptional,
  );
  /** Its page is closed for what is paid. */
  readonly maySearchKyc = computed(
    () => !this.isCustomer && !this.isPaid() && !!this.record().product.kyc?.searchesAgain,
  );
  readonly needsDeclarations = computed(
    () =>
      !this.hasAgreed() &&
      !this.settings().declaredStatuses.includes(this.value().quoteStatus ?? ''),
  );

  /** Without those of somebody else who was buying before. */
  private readonly typesOnFile = computed(() =>
    this.summary
      .typesOnFile()
      .filter((type) => !this.proofs.isOfFormerProposer(this.quoteId(), type)),
  );
  /** A signed form is for customers who can't get a code; whoever has the link can. */
  readonly documentRows = computed(() => {
    const onFile = this.typesOnFile();
    const rows = (this.settings().documents?.rows(this.value(), onFile) ?? []).filter(
      ({ fileType }) => !this.isCustomer || fileType !== PROPOSAL_FORM,
    );
    const isOutdated = (type: string) => type === PROPOSAL_FORM && !this.hasAgreed();
    return allRows(
      rows,
      onFile.filter((type) => !isOutdated(type)),
    );
  });
  /** The document without which there is no policy. */
  readonly missingForPolicy = computed(
    () => this.settings().documents?.missingForPolicy?.(this.value(), this.typesOnFile()) ?? '',
  );
  /** The premium can be paid without it, but whoever does so has to know. */
  readonly missingAfterPayment = computed(
    () => this.missingForPolicy() || (this.needsKyc() ? 'identity check' : ''),
  );
  /** It is paid, but a document is missing: that comes first then. */
  readonly isPolicyWaiting = computed(() => this.isPaid() && !!this.missingForPolicy());

  readonly hold = computed(() =>
    this.missingScreen() ? undefined : this.settings().hold?.(this.value(), this.typesOnFile()),
  );
  /** Where the reader can change what holds it. */
  readonly holdLink = computed(() => {
    const change = this.hold()?.change;
    return change && ('part' in change || this.mayOpen(change.screen)) ? change : undefined;
  });
  /** What holds it can be changed, but not by this customer. */
  readonly needsSellerToContinue = computed(() => !!this.hold()?.change && !this.holdLink());

  readonly hasEmail = computed(() => !!this.record().product.customer(this.value()).email);
  /** Where a seller can enter it who could send a payment link then. */
  readonly emailScreen = computed(() => {
    const sections =
      this.isCustomer || this.hasEmail() ? [] : this.settings().sections(this.value());
    return sections.find(({ facts }) => facts.some(([label]) => label === 'E-mail'))?.screen;
  });
  readonly paymentOptions = computed(() => {
    if (this.canOnlyPayOnline()) return offlineConsentOptions(this.record().isBankUser());
    const rules = this.summary.offlinePaymentRules();
    const offline = rules && allowedPaymentTypes(rules, this.summary.paymentModes());
    if (this.isCustomer) return customerOptions(offline ?? []);
    return sellerOptions(this.value(), {
      isBankUser: this.record().isBankUser(),
      offline,
      canAskConsentByLink: this.settings().canAskConsentByLink(this.value()),
      hasEmail: this.hasEmail(),
      dueToday: this.settings().dueToday?.(this.value()),
    });
  });
  /** Though the proposal is held. */
  readonly allowsEarlierPayment = computed(() => {
    const isTaken =
      !!this.hold()?.allowsEarlierPayment && this.hasAgreed() && !this.canOnlyPayOnline();
    return isTaken && this.paymentOptions().some(({ value }) => value === 'offline');
  });
  readonly nextStep = computed(() =>
    nextStep(
      {
        isComplete: !this.missingScreen(),
        isHeld:
          !!this.hold() && !(this.allowsEarlierPayment() && this.paymentOption() === 'offline'),
        paysHere: this.paysHere(),
        hasAgreed: this.hasAgreed(),
        mayPayOffline: this.record().isBankUser() || this.value().offlineConsent === 'Yes',
        isAccepted: this.isAccepted(),
        isOutdated: this.summary.isConsentOutdated(),
        isOnPaper: this.value().submitproposaltoOperations === 'Yes',
      },
      this.paymentOption(),
    ),
  );
  /** A bank's customer is asked for the consent on the way to the payment there. */
  readonly needsConsentFirst = computed(
    () =>
      this.nextStep() === 'offline' && !this.hasAgreed() && this.value().offlineConsent !== 'Yes',
  );
  /** What a paid proposal still waits for. */
  readonly missingToFinish = computed(() =>
    this.nextStep() === 'finish' ? this.missingMessage(true) : '',
  );
  readonly isStuck = computed(
    () => !!this.missingToFinish() || (this.nextStep() === 'hold' && !this.holdLink()),
  );

  /** `paymentOption`: how the premium is to be paid. */
  constructor(
    readonly record: Signal<OpenRecord<R>>,
    private readonly settings: Signal<SummarySettings<R>>,
    private readonly paymentOption: Signal<PaymentOption>,
  ) {}

  /** `agrees`: the customer has agreed to the proposal, or is asked to next. */
  missingMessage(agrees: boolean): string {
    const { documents } = this.settings();
    return documents?.missingMessage(this.value(), this.typesOnFile(), agrees) ?? '';
  }

  missingOfflineMessage(): string {
    return this.settings().documents?.missingOfflineMessage?.(this.typesOnFile()) ?? '';
  }

  changeLinks({ also = [], screen }: SummarySection): readonly ChangeLink[] {
    if (this.missingScreen() || this.isPaid() || this.needsSellerToContinue()) return [];
    const changes = [...also.filter((one) => !this.isLocked(one)), { label: 'Change', screen }];
    return changes.filter((change) => change.screen && this.mayOpen(change.screen));
  }

  /** With a link out, the family may have to stay as it is. The first form asks for it. */
  private isLocked({ screen }: ChangeLink): boolean {
    const [[firstForm]] = Object.values(this.record().product.steps);
    return isFamilyLocked(this.record()) && screen === firstForm;
  }

  private mayOpen(screen: string): boolean {
    return this.seller.mayOpen(`${this.record().product.root}/${screen}`);
  }
}
