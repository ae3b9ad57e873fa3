/*
 * Builds the proposal requests for the quote summary, from the sale's record or from a quote that
 * was read back from the back end. `getDomvelaProposalFields` returns only the fields that depend
 * on the purpose of the call, while the two functions below it return whole requests and share
 * their basic fields. Whether a bank approves the proposal itself affects both the link and the
 * request to view the proposal.
 */
import { SEND_LINK_FIELDS, SEND_FORM_FIELDS } from '../../../common/record/proposal-request';
import { NO_LINK_FIELDS } from '../../../common/summary/submission.service';
import { ProposalCall } from '../../../common/summary/summary-settings';
import { getPolicyPrice } from '../../shared/home.model';
import { Domvela } from '../domvela.model';
import { findProposerCkycNumber, SavedQuote } from '../domvela-replies';
import { DomvelaProposal } from '../domvela.service';
import { needsBankApproval } from '../quote.rules';

export function getDomvelaProposalFields(
  record: Domvela,
  requestPurpose: ProposalCall,
): Partial<DomvelaProposal> {
  const { auth, otpVerified, quoteId: uniqueId } = record;
  const isBankProposal = needsBankApproval(record);
  if (requestPurpose === 'getconsent') {
    return {
      uniqueId,
      isOfflinePaymentDone: undefined,
      viewProposal: 'Yes',
      ...(isBankProposal ? NO_LINK_FIELDS : SEND_LINK_FIELDS),
    };
  }
  // Applies to calls for any purpose except 'getconsent'. `viewProposal` is missing only if a bank
  // approves the proposal and the customer hasn't verified the code, because spreading `false`
  // adds no field.
  return {
    authenticationData: undefined,
    authenticationDetails: auth,
    uniqueId,
    isOTPVerified: otpVerified ? 'Yes' : 'No',
    isOfflinePaymentDone: undefined,
    ...((otpVerified || !isBankProposal) && { viewProposal: 'Yes' }),
    ...NO_LINK_FIELDS,
  };
}

/**
 * A quote without a price counts as a premium of 0, and a missing quote number becomes ''. The
 * same number goes out as both `quoteId` and `uniqueId`.
 */
function getCommonProposalFields({ proposer, quoteId = '', ...record }: SavedQuote) {
  const premium = getPolicyPrice(record)?.premium ?? 0;
  return { premium, quoteId, uniqueId: quoteId, emailId: proposer.email };
}

/** Creates a request that asks whether the saved proposal is approved, without changing it. */
export function createApprovalCheckRequest(
  savedQuote: SavedQuote,
  record: Domvela,
): DomvelaProposal {
  // The premium, number and e-mail address come from the saved quote, but the credentials come
  // from the record of the current sale.
  return {
    ...getCommonProposalFields(savedQuote),
    authenticationDetails: record.auth,
    cKycNumber: findProposerCkycNumber(savedQuote, record),
    isOTPVerified: 'Yes',
    sendMail: 'No',
    viewProposal: 'Yes',
  };
}

/**
 * `SEND_FORM_FIELDS` is spread last, so its values win over fields of the same name above it.
 */
export function createProposalFormRequest(record: Domvela, isCustomer: boolean): DomvelaProposal {
  return {
    ...getCommonProposalFields(record),
    authenticationData: record.auth,
    isOTPVerified: isCustomer ? 'Yes' : 'Not',
    referralStatus: record.referalStatus,
    ...SEND_FORM_FIELDS,
  };
}
