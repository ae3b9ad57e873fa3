import { GProposal } from '../../../common/common.model';
import { isAgentIdOfPartner } from '../../../common/session/partners';
import { BANK_AGENT } from '../../../common/summary/submission.service';
import { ProposalCall } from '../../../common/summary/summary-settings';
import { DevazuPolicyModel } from '../devazu.model';

/**
 * Returns the fields that Devazu adds to a request about the proposal. The back end expects the bank Ruvivo as the
 * agent in requests for the customer's consent, except for quotes of the bank Ostrel.
 */
export function getDevazuProposalFields(
  { authenticationData, referralStatus }: DevazuPolicyModel,
  requestPurpose: ProposalCall,
): Partial<GProposal> {
  const needsRuvivoAsAgent =
    requestPurpose === 'getconsent' && !isAgentIdOfPartner('ostrel', authenticationData?.agentId);
  return {
    authenticationData: needsRuvivoAsAgent ? BANK_AGENT : authenticationData,
    referralStatus,
  };
}
