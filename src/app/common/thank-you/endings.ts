import { QuoteRow } from '../common.model';
import { rupees } from '../fields/money';
import { SaleEnd } from '../record/ended-sale';

export type EndAction =
  'download' | 'check' | 'document' | 'proposal' | 'payAgain' | 'newSale' | 'close';

/** How a sale ended, in words for the seller and the customer. */
export interface Ending {
  title: string;
  text: string;
  /** What most people want to do next comes first. */
  next: readonly EndAction[];
  /** What the amount is; without it none is shown. */
  amount?: 'Paid' | 'Price';
  /** There is nothing to celebrate yet. */
  isUncertain?: true;
}

const LINK_SENT: Ending = {
  title: 'The link is on its way',
  text: 'The link can be used to complete the proposal and pay the premium.',
  next: ['newSale', 'proposal'],
};

const ENDINGS: Readonly<Record<SaleEnd, Ending>> = {
  preQuoteSendLinkToCustomer: LINK_SENT,
  sendLinktoCustomer: LINK_SENT,
  sendLinkFromSearchScreen: LINK_SENT,
  preofflinepayment: {
    title: 'We have asked the customer to agree',
    text: 'You can continue the sale when the customer has agreed.',
    next: ['newSale', 'proposal'],
    amount: 'Price',
  },
  afterotp: {
    title: 'Thank you for your consent',
    text: 'The premium can now be paid offline, or online from the proposal.',
    next: ['proposal', 'newSale'],
    amount: 'Price',
  },
  offlinepayment: {
    title: 'The offline payment has been recorded',
    text: 'The policy will be issued when the payment has arrived.',
    next: ['newSale', 'proposal'],
    amount: 'Price',
  },
  quotefinalize: {
    title: 'We have everything we need',
    text: 'The policy will be issued when everything has been checked.',
    next: ['newSale', 'proposal'],
  },
};

const UNCONFIRMED: Ending = {
  title: 'The payment has not been confirmed',
  text: 'If the money has left the account, check again in a few minutes before you pay again.',
  next: ['check', 'payAgain', 'newSale'],
  amount: 'Price',
  isUncertain: true,
};

/** The payment page says that it has the premium: nobody is asked to pay once more. */
const ONLY_REPORTED: Ending = {
  ...UNCONFIRMED,
  text: 'The payment page says that the premium has been paid. Check again in a few minutes.',
  next: ['check', 'newSale', 'proposal'],
};

/**
 * For whoever may not ask the back end about the quote. `isOpen`: the way back to the proposal is offered.
 */
export function unasked(isOpen: boolean): Ending {
  const open = isOpen ? 'Open the proposal' : 'Open the link to the proposal';
  return {
    title: "We can't check the payment status here",
    text: `${open} to see whether the payment has arrived.`,
    next: ['proposal', 'newSale'],
    amount: 'Price',
    isUncertain: true,
  };
}

function paid(isFound: boolean, { lacks, policiesElsewhere, startDate }: Circumstances): Ending {
  // Until that is answered, the policy may be waiting for a document: nobody should close the page.
  const isAnswered = isFound && lacks !== undefined;
  const done: EndAction[] = isAnswered
    ? ['newSale', 'close', 'proposal']
    : ['check', 'newSale', 'proposal'];
  const texts = [
    policiesElsewhere && startDate && `The requested start date is ${startDate}.`,
    'The policy will be issued when everything has been checked.',
    policiesElsewhere && 'You will not find the policy in this app.',
  ];
  return {
    title: 'The premium has been paid',
    text: lacks
      ? `The policy will be issued when we have received the ${lacks}.`
      : texts.filter(Boolean).join(' '),
    next: lacks ? ['document', 'newSale'] : done,
    amount: 'Paid',
  };
}

/** Any other status comes from the payment page. */
export function isOwnEnd(status: string | undefined): status is SaleEnd {
  return !!status && Object.hasOwn(ENDINGS, status);
}

/** The payment page says that it has the premium. */
export function isReportedPaid(status = ''): boolean {
  return status.toLowerCase() === 'success';
}

/** Whether nothing is told, and nothing offered, before the back end has said how the quote stands. */
export function isAboutPayment(status: string | undefined): boolean {
  return !isOwnEnd(status) || status === 'quotefinalize';
}

interface Circumstances {
  /** As far as this browser knows, for when no answer comes */
  isPaid?: boolean;
  /** When the back end has said once more that it is unpaid: "15:43" */
  answeredAgain?: string;
  /** The document for which a paid proposal waits; undefined when nobody knows */
  lacks?: string;
  /** How much less than the premium was paid offline */
  missing?: number;
  policiesElsewhere?: true;
  /** When the cover begins. Where policies are found in this app: only if that lies ahead */
  startDate?: string;
  /** Before the link went out: it is to pay with then. */
  hasAgreed?: boolean;
}

/** What the back end knows about the quote counts more than what the address says. */
export function endingOf(
  status: string | undefined,
  quote: QuoteRow | undefined,
  covered: () => string,
  circumstances: Circumstances = {},
): Ending {
  const { isPaid, answeredAgain, missing = 0, startDate, hasAgreed = false } = circumstances;
  if (quote?.issued) {
    return {
      title: `${covered()} is covered${startDate ? ` from ${startDate}` : ''}`,
      text: 'The policy is ready.',
      next: ['download', 'newSale', 'proposal'],
      amount: 'Paid',
    };
  }
  if (quote ? quote.isPaymentDone === 'Yes' : isPaid) {
    return paid(!!quote, circumstances);
  }
  if (status === 'preofflinepayment' && hasAgreed) return LINK_SENT;
  if (!isOwnEnd(status)) {
    const ending = isReportedPaid(status) ? ONLY_REPORTED : UNCONFIRMED;
    return answeredAgain
      ? { ...ending, title: `Still not confirmed as of ${answeredAgain}` }
      : ending;
  }
  if (status !== 'offlinepayment' || missing <= 0) return ENDINGS[status];
  return {
    ...ENDINGS[status],
    text: `The payment is ${rupees(missing)} less than the premium. The policy will be issued when the full premium has arrived.`,
  };
}
