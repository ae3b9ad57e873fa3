/*
 * Turns the state of a sale into the title, hints, button label and price lines of a summary.
 * `Words` combines the `Standing` passed to its constructor with the injected `SummaryState`;
 * nearly all its texts are computed, so they are derived on reading and not stored by hand. In the
 * texts, an empty string means that there is nothing to say. Within each computed text the order
 * of the checks decides which message wins when several conditions hold.
 */
import { computed, inject } from '@angular/core';
import { maskTail } from '../fields/masks';
import { rupees } from '../fields/money';
import { inQuotes } from '../record/changed-sections';
import { yearInWords } from '../record/describe';
import { PriceLine } from '../record/product';
import { SentPayment } from '../session/page-models';
import { toReader } from '../session/reader';
import { SellerService } from '../session/seller.service';
import { welcome } from './linked-quote';
import { Standing } from './standing';
import { SummaryState } from './summary-state';
import { NextStep, SummaryRecord } from './summary.rules';

/**
 * Typed over every `NextStep`, so a new step doesn't compile until it has a label. The `hold`
 * label is only a fallback for when `wayOut` offers none.
 */
const ACTIONS: Readonly<Record<NextStep, string>> = {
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

const WHEN_PAID: Partial<Record<NextStep, string>> = {
  agree: 'Consent is still missing',
  submit: NOT_ACCEPTED,
  finish: 'Nothing is missing',
};

const LEFT_TO_SELLER = 'Your agent has to complete this proposal first. Then open the link again';

/** A payment that went out: a cheque may be smaller than the premium. */
export function sentInWords({ payment, missing }: SentPayment): string {
  // A `missing` of 0 or undefined adds nothing. With 500, the sentence ends in ", … less than the
  // premium", with 500 formatted by `rupees`.
  const less = missing ? `, ${rupees(missing)} less than the premium` : '';
  return `${payment} was already sent for this quote${less}`;
}

/** Of a payment that went out. For a field of a component. */
export function notReceived(): string {
  // Each variant brings its own verb, so that "not pay twice" fits after both "you do" and "the
  // customer does".
  const who = toReader('you do', 'the customer does');
  return `The insurer has not received the premium yet. Make sure that ${who} not pay twice`;
}

/** What a summary says of how the sale stands. Create it in a field of the summary. */
export class Words<R extends SummaryRecord> {
  /**
   * `inject` works only in an injection context, which is why this class has to be created in a
   * field initializer or a constructor.
   */
  private readonly summary = inject(SummaryState);
  private readonly seller = inject(SellerService);
  private readonly notReceived = notReceived();

  readonly title = computed(() => {
    const { missingScreen, isPaid, isWithSeller, paysHere } = this.standing;
    if (!this.summary.shown()) {
      return this.summary.waiting() ? 'Your proposal' : "We can't show this proposal";
    }
    // Checked before the payment: a paid proposal with a missing screen still gets this title.
    if (missingScreen()) return 'Some details are missing';
    if (isPaid()) return 'The premium has been paid';
    if (isWithSeller()) return 'Your proposal';
    return paysHere() ? 'Check and pay' : 'Check and agree';
  });
  readonly lead = computed(() => {
    const { record, isCustomer, isLeftToSeller, isPaid, hasAgreed, isWithSeller } = this.standing;
    const { hold, missingScreen } = this.standing;
    if (!this.summary.shown()) return '';
    // A payment lifts the second condition but not the first: `isLeftToSeller` shows this text
    // even if the premium is paid.
    if (isLeftToSeller() || (isWithSeller() && !isPaid())) return LEFT_TO_SELLER;
    // Only a customer who has neither paid nor agreed is welcomed. Everyone else sees the quote
    // number.
    return !isCustomer || isPaid() || hasAgreed()
      ? `Quote ${this.standing.quoteId()}`
      : welcome(record().product, missingScreen(), {
          isHeld: !!hold(),
          ownQuote: this.seller.visitor() && this.standing.quoteId(),
        });
  });
  /** Only the saved quote can say that the premium has not come. */
  readonly sentPayment = computed(() => {
    const payment = this.standing.sentPayment();
    if (!payment) return '';
    return this.summary.isCurrent()
      ? `${sentInWords(payment)}. ${this.notReceived}`
      : sentInWords(payment);
  });
  /** Also for whoever was about to pay while somebody else has changed the proposal. */
  readonly whyAgain = computed(() => {
    const agreedPrice = this.summary.agreedPrice();
    // Undefined means that there is no consent to renew. A price of 0 passes this check, but skips
    // the price comparison below.
    if (agreedPrice === undefined || this.standing.isPaid()) return '';
    const price = this.standing.record().premium();
    let reason = 'There is no consent for the saved proposal';
    // A changed price is the most specific reason, so it wins over "has changed": agreed at 10000
    // and now 12000, the text names both amounts even if the summary is outdated.
    if (agreedPrice && agreedPrice !== price) {
      reason = `${this.customer()} agreed to ${rupees(agreedPrice)}. The price is now ${rupees(price)}`;
    } else if (this.summary.isOutdated()) reason = 'The proposal has changed';
    const changed = inQuotes(this.summary.changed());
    const again = `${reason}, so consent is needed again${changed && `: see ${changed}`}`;
    // `isPerhapsGiven` is false for customers, so `customer()` returns a first name here, never
    // "You", and "has" fits.
    return this.isPerhapsGiven()
      ? `${again}. If ${this.customer()} has already agreed by link, the sale can continue from that link`
      : again;
  });
  /** How the customer has agreed. */
  readonly agreement = computed(() => {
    const { product, value } = this.standing.record();
    // An agreement without a verified code is described as a signed form.
    if (!value().otpVerified)
      return this.standing.hasAgreed() ? 'The proposal form has been signed' : '';
    const { mobile } = product.customer(value());
    return `${this.customer()} agreed with a code sent to ${maskTail(mobile)}`;
  });
  readonly onlyPaymentIsLeft = computed(() => {
    const { hasAgreed, hold, isAccepted, isReferred, paysHere, stillMissing } = this.standing;
    const isOpen = isReferred() || !!hold() || !!stillMissing();
    // An undefined `isAccepted` counts as not accepted here, whereas `note` reports a missing
    // acceptance only if it is exactly false.
    return paysHere() && hasAgreed() && !!isAccepted() && !isOpen;
  });
  readonly referral = computed(() => {
    if (!this.standing.isReferred()) return '';
    return this.standing.isPaid()
      ? 'An underwriter will review the proposal. The policy can be issued after that'
      : 'An underwriter may have to review the proposal before the policy is issued';
  });
  /** What was paid, as long as the price bar doesn't tell it. */
  readonly priceLines = computed((): readonly PriceLine[] => {
    const { premium, product, value } = this.standing.record();
    // The total comes last, and is the only line if the product has no `priceLines`.
    return [...(product.priceLines?.(value()) ?? []), { label: 'Total', amount: premium() }];
  });
  readonly year = computed(() => {
    const { product, value } = this.standing.record();
    return yearInWords(product, value());
  });
  /** Customers may think that they can't agree or pay without it. */
  readonly whenToCheck = toReader('You can also do this later. ', '');
  readonly howToPay = computed(() => {
    // The earlier cheque takes precedence: the e-mail hint appears only if no such payment can be
    // entered.
    if (this.standing.takesEarlierPayment())
      return 'You can still enter a cheque that you received earlier';
    return this.standing.emailForm() ? 'To send a payment link, add an e-mail address' : '';
  });
  /** Beside the button */
  readonly note = computed(() => {
    const { hold, isAccepted, isPaid, missing, paysHere, record, step, stillMissing } =
      this.standing;
    // Has to come first, because the reason for the hold outranks every other note.
    if (step() === 'hold') return hold()!.brief;
    const isAnswered = !record().busy(); // until then, a proposal counts as refused
    if (['pay', 'offline'].includes(step()) && isAccepted() === false && isAnswered) {
      return NOT_ACCEPTED;
    }
    const open = stillMissing() && `Still missing: ${stillMissing()}`;
    // Ends the notes for whoever pays here: open items are named only at the pay step. The lines
    // below serve paid sales and readers who pay elsewhere.
    if (paysHere()) return step() === 'pay' ? open : '';
    if (missing()) return missing();
    // At the finish step, open items replace "Nothing is missing".
    if (isPaid()) return (step() === 'finish' && open) || WHEN_PAID[step()]!;
    return record().isBankUser() ? 'You pay at the bank' : 'Your agent collects the payment';
  });
  /** On the button */
  readonly action = computed(() => {
    const { agreesFirst, isCustomer, isPaid, step, wayOut } = this.standing;
    if (step() === 'hold') return wayOut()?.label ?? ACTIONS.hold;
    if (step() === 'finish' && isPaid()) return 'See the receipt';
    // Overrides the label of the step: at the pay step, the button says "Ask for consent" instead
    // of "Pay now" while consent has to come first.
    if (agreesFirst()) return ACTIONS.agree;
    return step() === 'agree' && isCustomer ? 'Agree by code' : ACTIONS[step()];
  });

  /**
   * The computed callbacks run only when read, after `standing` is set. A field initializer that
   * reads it directly could run too early.
   */
  constructor(private readonly standing: Standing<R>) {}

  /** Back ends report a consent, but not whether it came before or after a change. */
  private isPerhapsGiven(): boolean {
    const { isCustomer, record } = this.standing;
    const isLinked = record().value().sendLinkToCustomer === 'Yes';
    return isLinked && !isCustomer && this.summary.isOutdated();
  }

  private customer(): string {
    const { product, value } = this.standing.record();
    return this.standing.isCustomer ? 'You' : product.customer(value()).firstName;
  }
}
