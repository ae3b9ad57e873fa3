import { environment } from '../../../environments/environment';
import { assignTo } from '../../common/assign-to';
import { isAgentOf } from '../../common/session/partners';
import { DevazuPolicyModel } from './devazu.model';

const { ruvivo, ostrel, pointOfSale } = environment.agentMarks;
/** Both banks sell under the same campaign. */
const BANK_CAMPAIGN = { userType: 'ruvivoUser', campaignCode: 'ABZ1' };

function isBankAgent(agentId?: string): boolean {
  return isAgentOf('ruvivo', agentId) || isAgentOf('ostrel', agentId);
}

/**
 * Marks a quote with who sells it. A new quote of a bank is known by the agent's id in either letter
 * case. What follows holds for new and saved ones, and only for an id in capitals.
 */
export function setSalesChannel(
  record: DevazuPolicyModel,
  agentId = '',
  isNewQuote: boolean,
): void {
  if (isNewQuote) {
    assignTo(record, { userType: 'ravododUser', ruvivoDetails: {}, ostrelDetails: {} });
    if (isBankAgent(agentId)) assignTo(record, BANK_CAMPAIGN, { isdirectCustomer: 'No' });
  }
  if (agentId.includes(pointOfSale)) return;
  if (agentId.includes(ruvivo)) assignTo(record, BANK_CAMPAIGN);
  else if (agentId.includes(ostrel)) assignTo(record, BANK_CAMPAIGN, { userType: 'ostrelUser' });
}
