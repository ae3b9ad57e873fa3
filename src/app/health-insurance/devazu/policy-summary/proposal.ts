import { GProposal } from '../../../common/common.model';
import { isAgentOf } from '../../../common/session/partners';
import { BANK_AGENT } from '../../../common/summary/submission.service';
import { ProposalCall } from '../../../common/summary/summary-settings';
import { DevazuPolicyModel } from '../devazu.model';

/**
 * What a proposal says beside the usual, by what the back end is asked to do with it. Ostrel's customers
 * are asked for their consent in its own name.
 */
export function proposalFieldsOf(
  { authenticationData, referralStatus }: DevazuPolicyModel,
  call: ProposalCall,
): Partial<GProposal> {
  const isInBanksName = call === 'getconsent' && !isAgentOf('ostrel', authenticationData?.agentId);
  return { authenticationData: isInBanksName ? BANK_AGENT : authenticationData, referralStatus };
}
