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
 * Writes into the record who sells the quote. In a new quote, a bank's agent id is recognised in upper or lower case.
 * In a saved quote, only an id in capitals changes the record.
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
