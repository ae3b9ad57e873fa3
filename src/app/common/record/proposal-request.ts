import { GProposal } from '../common.model';
import { agentIn } from '../product/product';
import { OpenRecord } from './open-record';

/** What every request says that asks for a quote to be taken on. */
export function proposalRequest<R extends object>({
  premium,
  product,
  value,
}: OpenRecord<R>): GProposal {
  return {
    authenticationData: agentIn(product, value()),
    premium: premium(),
    quoteId: product.quoteId(value()),
    emailId: product.customer(value()).email,
    isOTPVerified: 'Not',
  };
}

/** What has a link sent to the customer. */
export const SEND_LINK = {
  referralStatus: 'STP',
  sendLinktoCustomer: 'Yes',
  sendProposerForm: 'No',
} as const satisfies Partial<GProposal>;

/** What has the proposal form sent to the customer, and no link. */
export const SEND_FORM = {
  sendLinktoCustomer: 'NO',
  sendProposerForm: 'Yes',
} as const satisfies Partial<GProposal>;

/** Asks for a link with which the customer finishes the proposal. */
export function linkRequest<R extends object>(record: OpenRecord<R>): GProposal {
  return { ...proposalRequest(record), ...SEND_LINK };
}
