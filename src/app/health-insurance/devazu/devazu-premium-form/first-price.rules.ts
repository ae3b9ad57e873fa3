import { environment } from '../../../../environments/environment';
import { PremiumFormEntries } from '../../../common/quote/premium-form.component';
import { isAgentOf } from '../../../common/session/partners';
import { enterFamily } from '../../shared/first-price';
import { CLOSEST_FAMILY } from '../../shared/health.model';
import { choosePlan } from '../../shared/price-choices';
import { offersTopUp } from '../../shared/sold-along';
import { dropTopUp } from '../devazu-premium/top-up.rules';
import { DevazuPolicyModel, newDevazuInsured } from '../devazu.model';

export const RELATIONS = [
  ...CLOSEST_FAMILY,
  'Brother',
  'Sister',
  'Brother in Law',
  'Sister in Law',
  'Uncle',
  'Aunt',
  'Grandfather',
  'Grandmother',
  'Granddaughter',
  'Grandson',
  'Nephew',
  'Nice',
  'Son-In-Law',
  'Daughter-In-Law',
];

const { ruvivo, ostrel, pointOfSale } = environment.agentMarks;
/** Both banks sell under the same campaign. */
const BANK_QUOTE = { userType: 'ruvivoUser', campaignCode: 'ABZ1' };

function sellsForBank(agentId?: string): boolean {
  return isAgentOf('ruvivo', agentId) || isAgentOf('ostrel', agentId);
}

/**
 * Marks a quote with who sells it. A new quote of a bank is known by the agent's id in either letter
 * case. What follows holds for new and saved ones, and only for an id in capitals.
 */
export function stampSeller(record: DevazuPolicyModel, agentId = '', isNew: boolean): void {
  if (isNew) {
    Object.assign(record, { userType: 'ravododUser', ruvivoDetails: {}, ostrelDetails: {} });
    if (sellsForBank(agentId)) Object.assign(record, BANK_QUOTE, { isdirectCustomer: 'No' });
  }
  if (agentId.includes(pointOfSale)) return;
  if (agentId.includes(ruvivo)) Object.assign(record, BANK_QUOTE);
  else if (agentId.includes(ostrel)) Object.assign(record, BANK_QUOTE, { userType: 'ostrelUser' });
}

export function enter(
  record: DevazuPolicyModel,
  entries: PremiumFormEntries,
  newMember = newDevazuInsured,
): void {
  const { plan, sumInsured } = entries;
  const data = record.calculatePremiumData;
  enterFamily(record, entries, newMember);
  if (plan !== data.planType) choosePlan(record, plan);
  const isOtherSum = sumInsured !== String(data.sumInsured);
  data.sumInsured = sumInsured;
  if (isOtherSum || !offersTopUp(record, new Date())) dropTopUp(record);
}
