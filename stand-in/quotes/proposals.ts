import { Answer, need, Refusal, refusing } from '../core';
import { AuthenticationBlock, authorise } from '../users';
import { Product, Quote } from './quote';
import { isConsented, isPrice, quoteOf } from './store';

/**
 * A request that submits a proposal, sends the customer a link, or reports a payment at a bank. The
 * agent's data and the e-mail address are in different fields, depending on the product.
 */
export interface Proposal {
  quoteId: string;
  premium: number;
  authenticationData?: AuthenticationBlock;
  authenticationDetails?: AuthenticationBlock;
  auth?: AuthenticationBlock;
  authData?: AuthenticationBlock;
  emailId?: string;
  strEmail?: string;
  isOTPVerified?: string;
  referralStatus?: string;
  sendLinktoCustomer?: string;
  sendProposerForm?: string;
  offline?: string;
  ruvivoPayment?: string;
}

interface Wording {
  block(sent: Proposal): AuthenticationBlock | undefined;
  /** Required fields, in addition to those that all products require. */
  needs?: (keyof Proposal)[];
  /** Returns the reply. `code` is "S-001" if the request succeeds, and "E-001" if it is refused. */
  reply(code: string, message: string): object;
}

export function proposalCall<R>(
  product: Product<R>,
  { block, needs = [], reply }: Wording,
): Answer<Proposal> {
  return refusing(
    ({ message }) => reply('E-001', message),
    ({ body }) => {
      need(body, 'quoteId', 'premium', body.strEmail ? 'strEmail' : 'emailId', ...needs);
      handIn(quoteOf(body.quoteId, product), block(body), body);
      return reply('S-001', 'Quote Approved,Proceed Buy Policy');
    },
  );
}

/** Processes a request that submits a proposal, sends a link, or reports a payment at a bank. */
export function handIn<R>(
  quote: Quote<R>,
  block: AuthenticationBlock | undefined,
  proposal: Proposal,
): void {
  authorise(block);
  if (!isPrice(proposal.premium, quote.due, ...quote.otherPrices)) {
    throw new Refusal('The premium has changed. Please calculate it again');
  }
  if (proposal.ruvivoPayment === 'Yes') {
    if (!quote.paid) throw new Refusal('No payment has been recorded for this quote');
    return;
  }
  const link = proposal.sendLinktoCustomer?.toLowerCase();
  if (link === 'yes' && proposal.offline !== 'Yes') {
    quote.linkSent = true;
    return;
  }

  quote.product.checkComplete(quote.record);
  if (proposal.offline === 'Yes') {
    Object.assign(quote, { linkSent: true, offline: 'Yes', ruvivoOffline: 'Yes' });
    return;
  }
  if (quote.referral !== 'STP') {
    throw new Refusal('An underwriter has to look at this proposal. We will call the customer');
  }
  if (isConsented(quote)) {
    quote.accepted = true;
  } else if (link === undefined && quote.product.acceptsWithConsent?.(quote.record)) {
    quote.isAhead = true;
  } else {
    throw new Refusal('The customer has not consented to this proposal yet');
  }
}
