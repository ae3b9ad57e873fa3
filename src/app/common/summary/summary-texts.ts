import { computed, inject } from '@angular/core';
import { maskNumber } from '../fields/masks';
import { rupees } from '../fields/money';
import { paymentsInWords } from '../product/describe';
import { PriceLine } from '../product/product';
import { headingsInWords } from '../saved-quote/changed-sections';
import { SentPayment } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { textForUser } from '../session/text-for-user';
import { customerIntro } from './linked-quote';
import { SaleProgress } from './sale-progress';
import { SummaryState } from './summary-state';
import { NextStep, SummaryRecord } from './summary.rules';

const ACTION_LABELS: Readonly<Record<NextStep, string>> = {
  complete: 'Complete the details',
  hold: 'Continue',
  agree: 'Ask for consent',
  submit: 'Send the proposal',
  pay: 'Pay now',
  link: 'Send the link',
  offlineLink: 'Send the link',
  offline: 'Pay offline',
  finish: 'Finish',
};

const NOT_ACCEPTED = 'The proposal has not been accepted yet';

const NOTES_WHEN_PAID: Partial<Record<NextStep, string>> = {
  agree: 'Consent is still missing',
  submit: NOT_ACCEPTED,
  finish: 'Nothing is missing',
};

const LEFT_TO_SELLER = 'Your agent has to complete this proposal first. Then open the link again';

/** A payment that went out: a cheque may be smaller than the premium. */
export function sentPaymentInWords({ payment, missing }: SentPayment): string {
  const less = missing ? `, ${rupees(missing)} less than the premium` : '';
  return `${payment} was already sent for this quote${less}`;
}

/** Of a payment that went out. For a field of a component. */
export function notReceivedText(): string {
  const who = textForUser('you do', 'the customer does');
  return `The insurer has not received the premium yet. Make sure that ${who} not pay twice`;
}

/** What a summary says of how the sale stands. Create it in a field of the summary. */
export class SummaryTexts<R extends SummaryRecord> {
  private readonly summary = inject(SummaryState);
  private readonly seller = inject(SellerService);
  private readonly notReceivedText = notReceivedText();

  readonly title = computed(() => {
    const { missingScreen, isPaid, needsSellerToContinue, paysHere } = this.progress;
    if (!this.summary.isShown()) {
      return this.summary.waitingText() ? 'Your proposal' : "We can't show this proposal";
    }
    if (missingScreen()) return 'Some details are missing';
    if (isPaid()) return 'The premium has been paid';
    if (needsSellerToContinue()) return 'Your proposal';
    return paysHere() ? 'Check and pay' : 'Check and agree';
  });
  readonly intro = computed(() => {
    const { record, isCustomer, needsSellerToComplete, isPaid, hasAgreed, needsSellerToContinue } =
      this.progress;
    const { hold, missingScreen } = this.progress;
    if (!this.summary.isShown()) return '';
    if (needsSellerToComplete() || (needsSellerToContinue() && !isPaid())) return LEFT_TO_SELLER;
    return !isCustomer || isPaid() || hasAgreed()
      ? `Quote ${this.progress.quoteId()}`
      : customerIntro(record().product, missingScreen(), {
          isHeld: !!hold(),
          ownQuote: this.seller.visitor() && this.progress.quoteId(),
        });
  });
  /** Only the saved quote can say that the premium has not come. */
  readonly sentPayment = computed(() => {
    const payment = this.progress.sentPayment();
    if (!payment) return '';
    return this.summary.isCurrent()
      ? `${sentPaymentInWords(payment)}. ${this.notReceivedText}`
      : sentPaymentInWords(payment);
  });
  /** Also for whoever was about to pay while somebody else has changed the proposal. */
  readonly consentAgainReason = computed(() => {
    const agreedPrice = this.summary.agreedPrice();
    if (agreedPrice === undefined || this.progress.isPaid()) return '';
    const price = this.progress.record().premium();
    const changed = headingsInWords(this.summary.changedHeadings());
    let reason = 'There is no consent for the saved proposal';
    if (agreedPrice && agreedPrice !== price) {
      reason = `${this.customerName()} agreed to ${rupees(agreedPrice)}. The price is now ${rupees(price)}`;
    } else if (this.summary.isConsentOutdated() || changed) reason = 'The proposal has changed';
    const again = `${reason}, so consent is needed again${changed && `: see ${changed}`}`;
    return this.mayHaveAgreed()
      ? `${again}. If ${this.customerName()} has already agreed by link, the sale can continue from that link`
      : again;
  });
  /** How the customer has agreed. */
  readonly agreement = computed(() => {
    const { product, value } = this.progress.record();
    if (!value().otpVerified)
      return this.progress.hasAgreed() ? 'The proposal form has been signed' : '';
    const { mobile } = product.customer(value());
    return `${this.customerName()} agreed with a code sent to ${maskNumber(mobile)}`;
  });
  readonly onlyPaymentIsLeft = computed(() => {
    const { hasAgreed, hold, isAccepted, isReferred, paysHere, missingAfterPayment } =
      this.progress;
    const isOpen = isReferred() || !!hold() || !!missingAfterPayment();
    return paysHere() && hasAgreed() && !!isAccepted() && !isOpen;
  });
  readonly referral = computed(() => {
    if (!this.progress.isReferred()) return '';
    return this.progress.isPaid()
      ? 'An underwriter will review the proposal. The policy can be issued after that'
      : 'An underwriter may have to review the proposal before the policy is issued';
  });
  /** What was paid, as long as the price bar doesn't tell it. */
  readonly priceLines = computed((): readonly PriceLine[] => {
    const { premium, product, value } = this.progress.record();
    return [...(product.priceLines?.(value()) ?? []), { label: 'Total', amount: premium() }];
  });
  readonly paymentsInYear = computed(() => {
    const { product, value } = this.progress.record();
    return paymentsInWords(product, value());
  });
  /** Customers may think that they can't agree or pay without it. */
  readonly kycHint = textForUser('You can also do this later. ', '');
  readonly paymentHint = computed(() => {
    if (this.progress.allowsEarlierPayment())
      return 'You can still enter a cheque that you received earlier';
    return this.progress.emailScreen() ? 'To send a payment link, add an e-mail address' : '';
  });
  /** Beside the button */
  readonly note = computed(() => {
    const {
      hold,
      isAccepted,
      isPaid,
      missingToFinish,
      paysHere,
      record,
      nextStep,
      missingAfterPayment,
    } = this.progress;
    if (nextStep() === 'hold') return hold()!.shortReason;
    const isAnswered = !record().busy(); // until then, a proposal counts as refused
    if (['pay', 'offline'].includes(nextStep()) && isAccepted() === false && isAnswered) {
      return NOT_ACCEPTED;
    }
    const open = missingAfterPayment() && `Still missing: ${missingAfterPayment()}`;
    if (paysHere()) return nextStep() === 'pay' ? open : '';
    if (missingToFinish()) return missingToFinish();
    if (isPaid()) return (nextStep() === 'finish' && open) || NOTES_WHEN_PAID[nextStep()]!;
    return record().isBankUser() ? 'You pay at the bank' : 'Your agent collects the payment';
  });
  /** On the button */
  readonly action = computed(() => {
    const { needsConsentFirst, isCustomer, isPaid, nextStep, holdLink } = this.progress;
    if (nextStep() === 'hold') return holdLink()?.label ?? ACTION_LABELS.hold;
    if (nextStep() === 'finish' && isPaid()) return 'See the receipt';
    if (needsConsentFirst()) return ACTION_LABELS.agree;
    return nextStep() === 'agree' && isCustomer ? 'Agree by code' : ACTION_LABELS[nextStep()];
  });

  constructor(private readonly progress: SaleProgress<R>) {}

  /** Back ends report a consent, but not whether it came before or after a change. */
  private mayHaveAgreed(): boolean {
    const { isCustomer, record } = this.progress;
    const isLinked = record().value().sendLinkToCustomer === 'Yes';
    return isLinked && !isCustomer && this.summary.isConsentOutdated();
  }

  private customerName(): string {
    const { product, value } = this.progress.record();
    return this.progress.isCustomer ? 'You' : product.customer(value()).firstName;
  }
}
