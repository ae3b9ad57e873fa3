import { GProposal } from '../../../common/common.model';
import { SEND_LINK } from '../../../common/record/proposal-request';
import { NO_LINK_FIELDS } from '../../../common/summary/submission.service';
import { ProposalCall } from '../../../common/summary/summary-settings';
import { HomePolicyDetails } from '../hemavara.model';
import { bankApprovesProposal } from '../seller.rules';

/** Returns the fields that only Hemavara adds to a proposal. `call`: what the back end should do with the proposal. */
export function hemavaraProposalFields(
  record: HomePolicyDetails,
  call: ProposalCall,
): Partial<GProposal> {
  const { isOfflinePaymentDone, referalStatus } = record;
  if (call === 'sendProposalForm') {
    return { isOfflinePaymentDone, referralStatus: referalStatus };
  }
  if (bankApprovesProposal(record) && call !== 'sendLink') return NO_LINK_FIELDS;
  return call === 'getconsent' ? SEND_LINK : {};
}
