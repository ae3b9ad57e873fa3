import { GProposal } from '../common.model';
import { getRecordAgent } from '../product/product';
import { CurrentSale } from './current-sale';

/** Returns the fields that all requests to submit a proposal have in common. */
export function createBaseProposalRequest<R extends object>({
  premium,
  product,
  value,
}: CurrentSale<R>): GProposal {
  return {
    authenticationData: getRecordAgent(product, value()),
    premium: premium(),
    quoteId: product.quoteId(value()),
    emailId: product.customer(value()).email,
    isOTPVerified: 'Not',
  };
}

/** Request fields that make the back end send the customer a link. */
export const SEND_LINK_FIELDS = {
  referralStatus: 'STP',
  sendLinktoCustomer: 'Yes',
  sendProposerForm: 'No',
} as const satisfies Partial<GProposal>;

/** Request fields that make the back end send the customer the proposal form instead of a link. */
export const SEND_FORM_FIELDS = {
  sendLinktoCustomer: 'NO',
  sendProposerForm: 'Yes',
} as const satisfies Partial<GProposal>;

export function createProposalLinkRequest<R extends object>(
  currentSale: CurrentSale<R>,
): GProposal {
  return { ...createBaseProposalRequest(currentSale), ...SEND_LINK_FIELDS };
}
