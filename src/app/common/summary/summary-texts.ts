/*
 * Turns the state of the sale into the wording on the summary: title, introduction, warnings,
 * button label and notes. Nearly every text is a computed signal that reads `SaleProgress`, passed
 * to the constructor, and in places the injected `SummaryState`, so it follows their signals
 * without being told to update. Inside each text the order of the checks is the rule: the first
 * condition that holds decides the wording, and later ones rely on the earlier ones having failed.
 * Nothing here changes the record or starts a request.
 */
import { computed, inject } from '@angular/core';
import { maskNumber } from '../fields/masks';
import { formatRupees } from '../fields/money';
import { describeInstalments } from '../product/describe';
import { PriceLine } from '../product/product';
import { formatHeadingList } from '../saved-quote/changed-sections';
import { SentPayment } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { getTextForUser } from '../session/text-for-user';
import { getCustomerIntroText } from './linked-quote';
import { SaleProgress } from './sale-progress';
import { SummaryState } from './summary-state';
import { NextStep, SummaryRecord } from './summary.rules';

/**
 * The full `Record` makes the compiler demand a label when a step is added to `NextStep`.
 * `continueButtonLabel` replaces some of these labels depending on the user and the payment.
 */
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

const NOT_ACCEPTED_TEXT = 'The proposal has not been accepted yet';

/**
 * Read only after payment. The 'finish' note appears only if no policy requirement is missing,
 * because `continueButtonNote` prefers the text about the requirement.
 */
const NOTES_WHEN_PAID: Partial<Record<NextStep, string>> = {
  agree: 'Consent is still missing',
  submit: NOT_ACCEPTED_TEXT,
  finish: 'Nothing is missing',
};

const SELLER_MUST_COMPLETE_TEXT =
  'Your agent has to complete this proposal first. Then open the link again';

/** "Cheque 204411 was already sent for this quote, ₹100 less than the premium" */
export function describeSentPayment({ payment, missing }: SentPayment): string {
  // A shortfall of 0 or undefined adds nothing, so the sentence then ends after "quote". There is
  // no final full stop, because `earlierPaymentWarning` adds its own when it appends a second
  // sentence.
  const shortfallText = missing ? `, ${formatRupees(missing)} less than the premium` : '';
  return `${payment} was already sent for this quote${shortfallText}`;
}

/**
 * Returns a warning against paying twice, for a payment that hasn't arrived yet. Call this in a field initializer,
 * because it injects a service.
 */
export function getDoublePaymentWarning(): string {
  // The verb is part of each variant, so that both fit before "not pay twice": "you do not pay
  // twice", "the customer does not pay twice".
  const payerWithVerb = getTextForUser('you do', 'the customer does');
  return `The insurer has not received the premium yet. Make sure that ${payerWithVerb} not pay twice`;
}

/** Texts that depend on the progress of the sale. Create this in a field initializer, because it injects services. */
export class SummaryTexts<R extends SummaryRecord> {
  private readonly summaryState = inject(SummaryState);
  private readonly sellerService = inject(SellerService);
  /**
   * Worked out once during construction, because a computed callback runs later, when `inject` is
   * no longer allowed.
   */
  private readonly doublePaymentWarning = getDoublePaymentWarning();

  readonly title = computed(() => {
    const { firstIncompleteScreen, isPaid, needsSellerToContinue, canPayOnSummary } =
      this.saleProgress;
    // Without a proposal, a busy text is the only sign that loading is still going on; if it is
    // empty, loading has ended with nothing to show.
    if (!this.summaryState.isProposalShown()) {
      return this.summaryState.busyText() ? 'Your proposal' : "We can't show this proposal";
    }
    if (firstIncompleteScreen()) return 'Some details are missing';
    if (isPaid()) return 'The premium has been paid';
    if (needsSellerToContinue()) return 'Your proposal';
    return canPayOnSummary() ? 'Check and pay' : 'Check and agree';
  });
  readonly introText = computed(() => {
    const {
      currentSale,
      isCustomer,
      needsSellerToCompleteProposal,
      isPaid,
      isAgreedByCustomer,
      needsSellerToContinue,
    } = this.saleProgress;
    const { saleHold, firstIncompleteScreen } = this.saleProgress;
    if (!this.summaryState.isProposalShown()) return '';
    // Payment lifts only the second condition. If the seller has to complete the proposal, this
    // text appears even after payment.
    if (needsSellerToCompleteProposal() || (needsSellerToContinue() && !isPaid()))
      return SELLER_MUST_COMPLETE_TEXT;
    // Only a customer who has neither agreed nor paid gets the longer introduction; the others see
    // just the quote id.
    return !isCustomer || isPaid() || isAgreedByCustomer()
      ? `Quote ${this.saleProgress.quoteId()}`
      : getCustomerIntroText(currentSale().product, firstIncompleteScreen(), {
          isOnHold: !!saleHold(),
          customerCreatedQuoteId:
            this.sellerService.getPartnerSession() && this.saleProgress.quoteId(),
        });
  });
  /**
   * Names a payment that was already sent. If the latest saved quote shows that the premium hasn't arrived, also warns
   * against paying twice.
   */
  readonly earlierPaymentWarning = computed(() => {
    const unconfirmedPayment = this.saleProgress.unconfirmedPayment();
    if (!unconfirmedPayment) return '';
    // Without the latest saved quote, the payment may have arrived in the meantime, so the text
    // then says only that it was sent.
    return this.summaryState.hasLatestQuote()
      ? `${describeSentPayment(unconfirmedPayment)}. ${this.doublePaymentWarning}`
      : describeSentPayment(unconfirmedPayment);
  });
  /** Why the customer has to agree again, for example because the price has changed; '' if no new consent is needed. */
  readonly newConsentReason = computed(() => {
    const agreedPrice = this.summaryState.agreedPrice();
    // Compares with undefined, not for falsiness: 0 stands for an outdated consent at an unknown
    // price and still needs a reason.
    if (agreedPrice === undefined || this.saleProgress.isPaid()) return '';
    const price = this.saleProgress.currentSale().premium();
    const changedSectionsText = formatHeadingList(this.summaryState.headingsChangedSinceConsent());
    let reason = 'There is no consent for the saved proposal';
    // An agreed price of 0 is skipped here, so nobody is told that they agreed to ₹0. With 5000
    // agreed and a premium of 5200, the reason names both amounts; with 5000 and 5000, the next
    // branch decides.
    if (agreedPrice && agreedPrice !== price) {
      reason = `${this.getCustomerNameOrYou()} agreed to ${formatRupees(agreedPrice)}. The price is now ${formatRupees(price)}`;
    } else if (this.summaryState.isConsentOutdated() || changedSectionsText)
      reason = 'The proposal has changed';
    // If "Nominee" is the only changed heading and the price is the same, this gives "The proposal
    // has changed, so consent is needed again: see Nominee". An empty heading list leaves out the
    // part from the colon.
    const text = `${reason}, so consent is needed again${changedSectionsText && `: see ${changedSectionsText}`}`;
    return this.mayHaveAgreedByLink()
      ? `${text}. If ${this.getCustomerNameOrYou()} has already agreed by link, the sale can continue from that link`
      : text;
  });
  readonly givenConsentText = computed(() => {
    const { product, value } = this.saleProgress.currentSale();
    // A verified code takes precedence over a signed form. Agreement without a code is described
    // as a signed form, and no agreement gives ''.
    if (!value().otpVerified)
      return this.saleProgress.isAgreedByCustomer() ? 'The proposal form has been signed' : '';
    const { mobile } = product.customer(value());
    return `${this.getCustomerNameOrYou()} agreed with a code sent to ${maskNumber(mobile)}`;
  });
  readonly isOnlyPaymentLeft = computed(() => {
    const {
      isAgreedByCustomer,
      saleHold,
      isProposalAccepted,
      isReferredToUnderwriter,
      canPayOnSummary,
      missingPolicyRequirement,
    } = this.saleProgress;
    const hasOtherRequirements =
      isReferredToUnderwriter() || !!saleHold() || !!missingPolicyRequirement();
    // One open requirement is enough to make this false, as is a proposal whose acceptance is
    // still unknown.
    return (
      canPayOnSummary() && isAgreedByCustomer() && !!isProposalAccepted() && !hasOtherRequirements
    );
  });
  readonly underwriterReviewText = computed(() => {
    if (!this.saleProgress.isReferredToUnderwriter()) return '';
    return this.saleProgress.isPaid()
      ? 'An underwriter will review the proposal. The policy can be issued after that'
      : 'An underwriter may have to review the proposal before the policy is issued';
  });
  /** The parts of the price and their total, shown only after the payment, when the page no longer has a price bar. */
  readonly priceLines = computed((): readonly PriceLine[] => {
    const { premium, product, value } = this.saleProgress.currentSale();
    // The total is the premium of the sale, not a sum of the lines above it. A product without
    // `priceLines` shows the total alone.
    return [...(product.priceLines?.(value()) ?? []), { label: 'Total', amount: premium() }];
  });
  readonly instalmentsText = computed(() => {
    const { product, value } = this.saleProgress.currentSale();
    return describeInstalments(product, value());
  });
  /** Tells customers that the KYC check can wait until they have agreed and paid. Empty for sellers. */
  readonly kycCanWaitHint = getTextForUser('You can also do this later. ', '');
  /**
   * The cheque hint wins if both apply, so the request for an e-mail address isn't shown then.
   */
  readonly paymentOptionsHint = computed(() => {
    if (this.saleProgress.allowsChequeGivenBeforeHold())
      return 'You can still enter a cheque that you received earlier';
    return this.saleProgress.screenToAddEmail()
      ? 'To send a payment link, add an e-mail address'
      : '';
  });
  readonly continueButtonNote = computed(() => {
    const {
      saleHold,
      isProposalAccepted,
      isPaid,
      missingFinalDocumentsMessage,
      canPayOnSummary,
      currentSale,
      nextStep,
      missingPolicyRequirement,
    } = this.saleProgress;
    // Relies on `nextStep` being 'hold' only while `saleHold` has a value; otherwise reading
    // `shortReason` would throw.
    if (nextStep() === 'hold') return saleHold()!.shortReason;
    const isIdle = !currentSale().busyText(); // `isProposalAccepted` is false while the proposal is being sent
    // The strict comparison leaves out an undefined result, so the note appears only after a
    // definite false.
    if (['pay', 'offline'].includes(nextStep()) && isProposalAccepted() === false && isIdle) {
      return NOT_ACCEPTED_TEXT;
    }
    const missingText =
      missingPolicyRequirement() && `Still missing: ${missingPolicyRequirement()}`;
    // Ends here for every sale that can be paid on the summary, so the notes below about documents
    // and collecting agents can't appear beside a payment button.
    if (canPayOnSummary()) return nextStep() === 'pay' ? missingText : '';
    if (missingFinalDocumentsMessage()) return missingFinalDocumentsMessage();
    // After payment, a missing requirement replaces "Nothing is missing" at the 'finish' step. At
    // 'agree' the note is "Consent is still missing", whatever else is open.
    if (isPaid()) return (nextStep() === 'finish' && missingText) || NOTES_WHEN_PAID[nextStep()]!;
    return currentSale().isBankUser() ? 'You pay at the bank' : 'Your agent collects the payment';
  });
  readonly continueButtonLabel = computed(() => {
    const { needsConsentBeforeOfflinePayment, isCustomer, isPaid, nextStep, linkToRequiredChange } =
      this.saleProgress;
    if (nextStep() === 'hold') return linkToRequiredChange()?.label ?? ACTION_LABELS.hold;
    if (nextStep() === 'finish' && isPaid()) return 'See the receipt';
    // Must come before the lookup by step, which would otherwise name the payment although the
    // consent comes first.
    if (needsConsentBeforeOfflinePayment()) return ACTION_LABELS.agree;
    return nextStep() === 'agree' && isCustomer ? 'Agree by code' : ACTION_LABELS[nextStep()];
  });

  /**
   * The initializers above may use `saleProgress` only inside computed callbacks, which run when
   * first read. A direct read could happen before this parameter is assigned.
   */
  constructor(private readonly saleProgress: SaleProgress<R>) {}

  /**
   * Whether the customer may have agreed by link since the last change of the proposal. The back end doesn't say when a
   * consent was given.
   */
  private mayHaveAgreedByLink(): boolean {
    const { isCustomer, currentSale } = this.saleProgress;
    const wasLinkSent = currentSale().value().sendLinkToCustomer === 'Yes';
    return wasLinkSent && !isCustomer && this.summaryState.isConsentOutdated();
  }

  /**
   * "You" is capitalized because it starts a sentence. The one use in mid-sentence, in
   * `newConsentReason`, depends on `mayHaveAgreedByLink`, which is false for customers, so a first
   * name appears there.
   */
  private getCustomerNameOrYou(): string {
    const { product, value } = this.saleProgress.currentSale();
    return this.saleProgress.isCustomer ? 'You' : product.customer(value()).firstName;
  }
}
