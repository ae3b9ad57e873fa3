import { GProposal } from '../../../common/common.model';
import { isAgentOf } from '../../../common/session/partners';
import { BANK_AGENT } from '../../../common/summary/submission.service';
import { ProposalCall } from '../../../common/summary/summary-settings';
import { DevazuPolicyModel } from '../devazu.model';

/**
 * Returns additional fields for a request. The customer's consent is requested with the agent id of the bank Ruvivo,
 * except for quotes of the bank Ostrel, which keep their own.
 */
export function proposalFieldsOf(
  { authenticationData, referralStatus }: DevazuPolicyModel,
  call: ProposalCall,
): Partial<GProposal> {
  const isInBanksName = call === 'getconsent' && !isAgentOf('ostrel', authenticationData?.agentId);
  return { authenticationData: isInBanksName ? BANK_AGENT : authenticationData, referralStatus };
}
