import { GProposal } from '../../../common/common.model';
import { BY_LINK } from '../../../common/record/proposal-request';
import { LEFT_OPEN } from '../../../common/summary/submission.service';
import { ProposalCall } from '../../../common/summary/summary-settings';
import { HomePolicyDetails } from '../hemavara.model';
import { isForBank } from '../seller.rules';

/** What a proposal says beside the usual, by what the back end is asked to do with it. */
export function proposalOf(record: HomePolicyDetails, call: ProposalCall): Partial<GProposal> {
  const { isOfflinePaymentDone, referalStatus } = record;
  if (call === 'sendProposalForm') {
    return { isOfflinePaymentDone, referralStatus: referalStatus };
  }
  if (isForBank(record) && call !== 'sendLink') return LEFT_OPEN;
  return call === 'getconsent' ? BY_LINK : {};
}
