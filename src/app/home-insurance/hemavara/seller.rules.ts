/*
 * Works out from the agent ID which company a seller belongs to, and stores the result in the
 * record. The two checks below rely on that stored `usertype`, so it must be set before they are
 * called.
 */
import { environment } from '../../../environments/environment';
import { isAgentIdOfPartner } from '../../common/session/partners';
import type { HomePolicyDetails } from './hemavara.model';

/**
 * There is no entry for `ravododUser`, so the campaign code of such a record becomes undefined.
 */
const CAMPAIGN_CODES: Record<string, string> = {
  ruvivoUser: 'ABZ1',
  ostrelUser: 'ABZ1',
  zozezaUser: 'HV05',
};

/**
 * Sets the fields that say which company the seller works for. Ruvivo's sellers at a point of sale count as the
 * insurer's own.
 */
export function setSellerTypeFields(
  record: HomePolicyDetails,
  agentId = '',
  isZozezaSeller: boolean,
): void {
  const isPointOfSaleAgent = agentId.includes(environment.agentMarks.pointOfSale);
  // A Ruvivo ID with the point-of-sale mark fails this test and is judged by the next two, so
  // `isZozezaSeller` can still make it `zozezaUser`.
  if (isAgentIdOfPartner('ruvivo', agentId) && !isPointOfSaleAgent) record.usertype = 'ruvivoUser';
  else if (isAgentIdOfPartner('ostrel', agentId)) record.usertype = 'ostrelUser';
  else record.usertype = isZozezaSeller ? 'zozezaUser' : 'ravododUser';
  record.campaignCode = CAMPAIGN_CODES[record.usertype];
  record.isdirectCustomer = record.usertype === 'ravododUser' ? 'Yes' : 'No';
}

export function isSoldByRuvivoOrZozeza({ usertype = '' }: HomePolicyDetails): boolean {
  return ['ruvivoUser', 'zozezaUser'].includes(usertype);
}

/**
 * The agent ID is checked as well, because Ruvivo's sellers at a point of sale don't get the
 * `ruvivoUser` type.
 */
export function needsBankApproval(record: HomePolicyDetails): boolean {
  return isSoldByRuvivoOrZozeza(record) || isAgentIdOfPartner('ruvivo', record.auth?.agentId);
}
