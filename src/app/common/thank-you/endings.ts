import { QuoteRow } from '../common.model';
import { formatRupees } from '../fields/money';
import { SaleEnd } from '../product/sale-end';

export type EndingAction =
  'download' | 'check' | 'document' | 'proposal' | 'payAgain' | 'newSale' | 'close';

/** The texts and buttons of the thank-you page for one outcome of a sale. */
export interface SaleEnding {
  title: string;
  text: string;
  /** The first button is highlighted. */
  actions: readonly EndingAction[];
  /** By default, no amount is shown. */
  amountLabel?: 'Paid' | 'Price';
  /** Set if it is unclear whether the premium is paid. The thank-you page then leaves out its illustration. */
  isPaymentUncertain?: true;
}

const LINK_SENT_ENDING: SaleEnding = {
  title: 'The link is on its way',
  text: 'The link can be used to complete the proposal and pay the premium.',
  actions: ['newSale', 'proposal'],
};

const ENDINGS: Readonly<Record<SaleEnd, SaleEnding>> = {
  preQuoteSendLinkToCustomer: LINK_SENT_ENDING,
  sendLinktoCustomer: LINK_SENT_ENDING,
  sendLinkFromSearchScreen: LINK_SENT_ENDING,
  preofflinepayment: {
    title: 'We have asked the customer to agree',
    text: 'You can continue the sale when the customer has agreed.',
    actions: ['newSale', 'proposal'],
    amountLabel: 'Price',
  },
  afterotp: {
    title: 'Thank you for your consent',
    text: 'The premium can now be paid offline, or online from the proposal.',
    actions: ['proposal', 'newSale'],
    amountLabel: 'Price',
  },
  offlinepayment: {
    title: 'The offline payment has been recorded',
    text: 'The policy will be issued when the payment has arrived.',
    actions: ['newSale', 'proposal'],
    amountLabel: 'Price',
  },
  quotefinalize: {
    title: 'We have everything we need',
    text: 'The policy will be issued when everything has been checked.',
    actions: ['newSale', 'proposal'],
  },
};

const UNCONFIRMED_ENDING: SaleEnding = {
  title: 'The payment has not been confirmed',
  text: 'If the money has left the account, check again in a few minutes before you pay again.',
  actions: ['check', 'payAgain', 'newSale'],
  amountLabel: 'Price',
  isPaymentUncertain: true,
};

/**
 * Shown if the payment page has reported the payment, but the back end hasn't confirmed it. Offers no button to pay
 * again, so that nobody pays twice.
 */
const REPORTED_PAID_ENDING: SaleEnding = {
  ...UNCONFIRMED_ENDING,
  text: 'The payment page says that the premium has been paid. Check again in a few minutes.',
  actions: ['check', 'newSale', 'proposal'],
};

/**
 * Returns what the thank-you page shows if the app can't ask the back end about the payment. `canOpenProposal` says
 * whether the page has a button that opens the proposal.
 */
export function createUncheckedPaymentEnding(canOpenProposal: boolean): SaleEnding {
  const instruction = canOpenProposal ? 'Open the proposal' : 'Open the link to the proposal';
  return {
    title: "We can't check the payment status here",
    text: `${instruction} to see whether the payment has arrived.`,
    actions: ['proposal', 'newSale'],
    amountLabel: 'Price',
    isPaymentUncertain: true,
  };
}

function createPaidEnding(
  isQuoteFound: boolean,
  { missingPolicyDocument, arePoliciesIssuedElsewhere, startDate }: EndingContext,
): SaleEnding {
  // While the app doesn't know whether the policy still needs a document, the page offers to check again.
  const isPolicyStateKnown = isQuoteFound && missingPolicyDocument !== undefined;
  const defaultActions: EndingAction[] = isPolicyStateKnown
    ? ['newSale', 'close', 'proposal']
    : ['check', 'newSale', 'proposal'];
  const policyTexts = [
    arePoliciesIssuedElsewhere && startDate && `The requested start date is ${startDate}.`,
    'The policy will be issued when everything has been checked.',
    arePoliciesIssuedElsewhere && 'You will not find the policy in this app.',
  ];
  return {
    title: 'The premium has been paid',
    text: missingPolicyDocument
      ? `The policy will be issued when we have received the ${missingPolicyDocument}.`
      : policyTexts.filter(Boolean).join(' '),
    actions: missingPolicyDocument ? ['document', 'newSale'] : defaultActions,
    amountLabel: 'Paid',
  };
}

/**
 * Whether this app has set the status in the thank-you page's URL. Other statuses, such as "success", come from the
 * payment page.
 */
export function isSaleEndStatus(status: string | undefined): status is SaleEnd {
  return !!status && Object.hasOwn(ENDINGS, status);
}

export function isPaymentSuccessStatus(status = ''): boolean {
  return status.toLowerCase() === 'success';
}

/** Whether the page has to ask the back end about the payment before it can say how the sale has ended. */
export function needsPaymentCheck(status: string | undefined): boolean {
  return !isSaleEndStatus(status) || status === 'quotefinalize';
}

interface EndingContext {
  /** Whether the premium is paid according to the record. Used if the back end doesn't reply. */
  isPaid?: boolean;
  /** When the user last clicked "Check again": "15:43" */
  paymentRecheckedAt?: string;
  /**
   * The document that the policy still needs, such as "address proof". '' if none is missing, undefined if that is
   * unknown.
   */
  missingPolicyDocument?: string;
  /** The part of the premium that the offline payment didn't cover. */
  missingAmount?: number;
  arePoliciesIssuedElsewhere?: true;
  /** The start date of the cover, or '' if the page doesn't show it. */
  startDate?: string;
  /** Whether the customer had already agreed when the link was sent. The link is then only for the payment. */
  hasAgreed?: boolean;
}

/**
 * Returns what the thank-you page shows. The `quote` from the back end takes precedence over the `status` in the URL.
 */
export function createSaleEnding(
  status: string | undefined,
  quote: QuoteRow | undefined,
  getCoveredText: () => string,
  endingContext: EndingContext = {},
): SaleEnding {
  const {
    isPaid,
    paymentRecheckedAt,
    missingAmount = 0,
    startDate,
    hasAgreed = false,
  } = endingContext;
  if (quote?.issued) {
    return {
      title: `${getCoveredText()} is covered${startDate ? ` from ${startDate}` : ''}`,
      text: 'The policy is ready.',
      actions: ['download', 'newSale', 'proposal'],
      amountLabel: 'Paid',
    };
  }
  if (quote ? quote.isPaymentDone === 'Yes' : isPaid) {
    return createPaidEnding(!!quote, endingContext);
  }
  if (status === 'preofflinepayment' && hasAgreed) return LINK_SENT_ENDING;
  if (!isSaleEndStatus(status)) {
    const ending = isPaymentSuccessStatus(status) ? REPORTED_PAID_ENDING : UNCONFIRMED_ENDING;
    return paymentRecheckedAt
      ? { ...ending, title: `Still not confirmed as of ${paymentRecheckedAt}` }
      : ending;
  }
  if (status !== 'offlinepayment' || missingAmount <= 0) return ENDINGS[status];
  return {
    ...ENDINGS[status],
    text: `The payment is ${formatRupees(missingAmount)} less than the premium. The policy will be issued when the full premium has arrived.`,
  };
}
