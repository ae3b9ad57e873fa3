import { Answer, need, Refusal, refusing } from '../core';
import { AuthenticationBlock, authorise } from '../users';
import { Product, Quote } from './quote';
import { isConsented, isPrice, quoteOf } from './store';

/** The agent's block and the e-mail address have other names in other products. */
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
  /** What it needs besides what all products do. */
  needs?: (keyof Proposal)[];
  /** Says yes with the code "S-001", and no with "E-001". */
  reply(code: string, message: string): object;
}

/** Answers a proposal, each product in its own words. */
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

/** One request reports a bank's payment, sends the customer a link, or hands the proposal in. */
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
