import { Refusal } from './core';
import { authoriseFor, isConsented, isPrice, Quote } from './store';
import { AuthenticationBlock } from './users';

/** What all products send alike when a proposal is handed in. */
export interface Proposal {
  quoteId: string;
  premium: number;
  sendLinktoCustomer?: string;
  offline?: string;
  ruvivoPayment?: string;
}

export const APPROVED = 'Quote Approved,Proceed Buy Policy';

/** One request reports a bank's payment, sends the customer a link, or hands the proposal in. */
export function handIn(
  quote: Quote,
  block: AuthenticationBlock | undefined,
  proposal: Proposal,
): void {
  authoriseFor(quote, block);
  if (!isPrice(proposal.premium, quote.prices)) {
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

  const missing = quote.product.missing(quote.record);
  if (missing) throw new Refusal(missing);
  if (proposal.offline === 'Yes') {
    Object.assign(quote, { linkSent: true, offline: 'Yes', ruvivoOffline: 'Yes' });
    return;
  }
  if (quote.referral !== 'STP') {
    throw new Refusal('An underwriter has to look at this proposal. We will call the customer');
  }
  if (isConsented(quote)) {
    quote.accepted = true;
  } else if (link === undefined) {
    quote.linkSent = true; // what a partner bank hands in goes to the customer first
  } else {
    throw new Refusal('The customer has not consented to this proposal yet');
  }
}
