import { GProposal } from '../../../common/common.model';
import { isAgentOf } from '../../../common/session/partners';
import { BANK, LEFT_OPEN } from '../../../common/summary/submission.service';
import { ProposalCall } from '../../../common/summary/summary-settings';
import { hasAgreed } from '../../../common/summary/summary.rules';
import { DevazuPolicyModel } from '../devazu.model';

/**
 * What a proposal says beside the usual, by what the back end is asked to do with it. Ostrel sells in
 * Ruvivo's edition too, but in its own name.
 */
export function proposalOf(
  record: DevazuPolicyModel,
  call: ProposalCall,
  isRuvivoEdition: boolean,
): Partial<GProposal> {
  const { authenticationData, referralStatus } = record;
  if (isAgentOf('ostrel', authenticationData?.agentId)) {
    return { authenticationData, referralStatus };
  }
  // What Ruvivo hands in goes to the customer, as long as the consent is missing.
  const isLeftOpen = call === 'sendLink' && isRuvivoEdition && !hasAgreed(record);
  return {
    authenticationData: call === 'getconsent' || isLeftOpen ? BANK : authenticationData,
    referralStatus,
    ...(isLeftOpen && LEFT_OPEN),
  };
}
