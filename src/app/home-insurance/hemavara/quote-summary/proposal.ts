import { GProposal } from '../../../common/common.model';
import { SEND_LINK } from '../../../common/record/proposal-request';
import { NO_LINK_FIELDS } from '../../../common/summary/submission.service';
import { ProposalCall } from '../../../common/summary/summary-settings';
import { HomePolicyDetails } from '../hemavara.model';
import { isDecidedByBank } from '../seller.rules';

/** Additional fields of a proposal, by what the back end is asked to do with it. */
export function extraProposalFields(
  record: HomePolicyDetails,
  call: ProposalCall,
): Partial<GProposal> {
  const { isOfflinePaymentDone, referalStatus } = record;
  if (call === 'sendProposalForm') {
    return { isOfflinePaymentDone, referralStatus: referalStatus };
  }
  if (isDecidedByBank(record) && call !== 'sendLink') return NO_LINK_FIELDS;
  return call === 'getconsent' ? SEND_LINK : {};
}
