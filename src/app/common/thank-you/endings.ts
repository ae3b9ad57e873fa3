import { QuoteRow } from '../common.model';
import { formatRupees } from '../fields/money';
import { SaleEnd } from '../product/sale-end';

export type EndingAction =
  'download' | 'check' | 'document' | 'proposal' | 'payAgain' | 'newSale' | 'close';

/** How a sale ended, in words for the seller and the customer. */
export interface SaleEnding {
  title: string;
  text: string;
  /** What most people want to do next comes first. */
  actions: readonly EndingAction[];
  /** What the amount is; without it none is shown. */
  amountLabel?: 'Paid' | 'Price';
  /** There is nothing to celebrate yet. */
  isUncertain?: true;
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
  isUncertain: true,
};

/** The payment page says that it has the premium: nobody is asked to pay once more. */
const REPORTED_PAID_ENDING: SaleEnding = {
  ...UNCONFIRMED_ENDING,
  text: 'The payment page says that the premium has been paid. Check again in a few minutes.',
  actions: ['check', 'newSale', 'proposal'],
};

/**
 * For whoever may not ask the back end about the quote. `canOpenProposal`: the way back to the proposal is offered.
 */
export function uncheckedEnding(canOpenProposal: boolean): SaleEnding {
  const instruction = canOpenProposal ? 'Open the proposal' : 'Open the link to the proposal';
  return {
    title: "We can't check the payment status here",
    text: `${instruction} to see whether the payment has arrived.`,
    actions: ['proposal', 'newSale'],
    amountLabel: 'Price',
    isUncertain: true,
  };
}

function paidEnding(
  isQuoteFound: boolean,
  { missingPolicyDocument, hasExternalPolicies, startDate }: EndingContext,
): SaleEnding {
  // Until that is answered, the policy may be waiting for a document: nobody should close the page.
  const isPolicyStateKnown = isQuoteFound && missingPolicyDocument !== undefined;
  const defaultActions: EndingAction[] = isPolicyStateKnown
    ? ['newSale', 'close', 'proposal']
    : ['check', 'newSale', 'proposal'];
  const texts = [
    hasExternalPolicies && startDate && `The requested start date is ${startDate}.`,
    'The policy will be issued when everything has been checked.',
    hasExternalPolicies && 'You will not find the policy in this app.',
  ];
  return {
    title: 'The premium has been paid',
    text: missingPolicyDocument
      ? `The policy will be issued when we have received the ${missingPolicyDocument}.`
      : texts.filter(Boolean).join(' '),
    actions: missingPolicyDocument ? ['document', 'newSale'] : defaultActions,
    amountLabel: 'Paid',
  };
}

/** Any other status comes from the payment page. */
export function isSaleEnd(status: string | undefined): status is SaleEnd {
  return !!status && Object.hasOwn(ENDINGS, status);
}

/** The payment page says that it has the premium. */
export function isReportedPaid(status = ''): boolean {
  return status.toLowerCase() === 'success';
}

/** Whether nothing is told, and nothing offered, before the back end has said how the quote stands. */
export function needsPaymentCheck(status: string | undefined): boolean {
  return !isSaleEnd(status) || status === 'quotefinalize';
}

interface EndingContext {
  /** As far as this browser knows, for when no answer comes */
  isPaid?: boolean;
  /** When the back end has said once more that it is unpaid: "15:43" */
  recheckedAt?: string;
  /** The document for which a paid proposal waits; undefined when nobody knows */
  missingPolicyDocument?: string;
  /** How much less than the premium was paid offline */
  missingAmount?: number;
  hasExternalPolicies?: true;
  /** When the cover begins. Where policies are found in this app: only if that lies ahead */
  startDate?: string;
  /** Before the link went out: it is to pay with then. */
  hasAgreed?: boolean;
}

/** What the back end knows about the quote counts more than what the address says. */
export function findSaleEnding(
  status: string | undefined,
  quote: QuoteRow | undefined,
  getCoveredText: () => string,
  context: EndingContext = {},
): SaleEnding {
  const { isPaid, recheckedAt, missingAmount = 0, startDate, hasAgreed = false } = context;
  if (quote?.issued) {
    return {
      title: `${getCoveredText()} is covered${startDate ? ` from ${startDate}` : ''}`,
      text: 'The policy is ready.',
      actions: ['download', 'newSale', 'proposal'],
      amountLabel: 'Paid',
    };
  }
  if (quote ? quote.isPaymentDone === 'Yes' : isPaid) {
    return paidEnding(!!quote, context);
  }
  if (status === 'preofflinepayment' && hasAgreed) return LINK_SENT_ENDING;
  if (!isSaleEnd(status)) {
    const ending = isReportedPaid(status) ? REPORTED_PAID_ENDING : UNCONFIRMED_ENDING;
    return recheckedAt ? { ...ending, title: `Still not confirmed as of ${recheckedAt}` } : ending;
  }
  if (status !== 'offlinepayment' || missingAmount <= 0) return ENDINGS[status];
  return {
    ...ENDINGS[status],
    text: `The payment is ${formatRupees(missingAmount)} less than the premium. The policy will be issued when the full premium has arrived.`,
  };
}
