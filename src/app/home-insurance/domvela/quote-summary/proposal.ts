import { BY_LINK, HAND_IN } from '../../../common/record/proposal-request';
import { LEFT_OPEN } from '../../../common/summary/submission.service';
import { ProposalCall } from '../../../common/summary/summary-settings';
import { pricedPart } from '../../shared/home.model';
import { Domvela } from '../domvela.model';
import { ckycNoOf, SavedQuote } from '../domvela-replies';
import { DomvelaProposal } from '../domvela.service';
import { isForBank } from '../quote.rules';

/** What a proposal says beside the usual, by what the back end is asked to do with it. */
export function proposalOf(record: Domvela, call: ProposalCall): Partial<DomvelaProposal> {
  const { auth, otpVerified, quoteId: uniqueId } = record;
  const isBank = isForBank(record);
  if (call === 'getconsent') {
    return {
      uniqueId,
      isOfflinePaymentDone: undefined,
      viewProposal: 'Yes',
      ...(isBank ? LEFT_OPEN : BY_LINK),
    };
  }
  return {
    authenticationData: undefined,
    authenticationDetails: auth,
    uniqueId,
    isOTPVerified: otpVerified ? 'Yes' : 'No',
    isOfflinePaymentDone: undefined,
    // Of a form signed for a bank, the bank has its own view.
    ...((otpVerified || !isBank) && { viewProposal: 'Yes' }),
    ...LEFT_OPEN,
  };
}

function named({ proposer, quoteId = '', ...record }: SavedQuote) {
  const premium = pricedPart(record)?.premium ?? 0;
  return { premium, quoteId, uniqueId: quoteId, emailId: proposer.email };
}

/** Asks whether the proposal may go on as it is saved, in the name of whoever sells the `record`. It changes nothing. */
export function approvalCheck(saved: SavedQuote, record: Domvela): DomvelaProposal {
  return {
    ...named(saved),
    authenticationDetails: record.auth,
    cKycNumber: ckycNoOf(saved, record),
    isOTPVerified: 'Yes',
    sendMail: 'No',
    viewProposal: 'Yes',
  };
}

/** The customer gets the proposal form. */
export function formRequest(record: Domvela, isCustomer: boolean): DomvelaProposal {
  return {
    ...named(record),
    authenticationData: record.auth,
    isOTPVerified: isCustomer ? 'Yes' : 'Not',
    referralStatus: record.referalStatus,
    ...HAND_IN,
  };
}
