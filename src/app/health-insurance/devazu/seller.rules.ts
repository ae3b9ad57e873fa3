import { environment } from '../../../environments/environment';
import { assignKnownFields } from '../../common/assign-to';
import { isAgentIdOfPartner } from '../../common/session/partners';
import { DevazuPolicyModel } from './devazu.model';

const {
  ruvivo: ruvivoMark,
  ostrel: ostrelMark,
  pointOfSale: pointOfSaleMark,
} = environment.agentMarks;
/** The campaign under which the banks Ruvivo and Ostrel sell. */
const BANK_CAMPAIGN = { userType: 'ruvivoUser', campaignCode: 'ABZ1' };

function isBankAgent(agentId?: string): boolean {
  return isAgentIdOfPartner('ruvivo', agentId) || isAgentIdOfPartner('ostrel', agentId);
}

/**
 * Writes into the record which bank sells the quote, if any. The agent ids of each bank contain a fixed text, such as
 * "OSTREL".
 */
export function setSalesChannel(
  record: DevazuPolicyModel,
  agentId = '',
  isNewQuote: boolean,
): void {
  if (isNewQuote) {
    assignKnownFields(record, { userType: 'ravododUser', ruvivoDetails: {}, ostrelDetails: {} });
    if (isBankAgent(agentId)) assignKnownFields(record, BANK_CAMPAIGN, { isdirectCustomer: 'No' });
  }
  if (agentId.includes(pointOfSaleMark)) return;
  if (agentId.includes(ruvivoMark)) assignKnownFields(record, BANK_CAMPAIGN);
  else if (agentId.includes(ostrelMark))
    assignKnownFields(record, BANK_CAMPAIGN, { userType: 'ostrelUser' });
}
