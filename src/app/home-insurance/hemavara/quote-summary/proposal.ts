/*
 * Chooses the extra proposal fields by the purpose of the request and by whether the bank must
 * approve the sale.
 */
import { GProposal } from '../../../common/common.model';
import { SEND_LINK_FIELDS } from '../../../common/record/proposal-request';
import { NO_LINK_FIELDS } from '../../../common/summary/submission.service';
import { ProposalCall } from '../../../common/summary/summary-settings';
import { HomePolicyDetails } from '../hemavara.model';
import { needsBankApproval } from '../seller.rules';

export function getHemavaraProposalFields(
  record: HomePolicyDetails,
  requestPurpose: ProposalCall,
): Partial<GProposal> {
  const { isOfflinePaymentDone, referalStatus } = record;
  if (requestPurpose === 'sendProposalForm') {
    return { isOfflinePaymentDone, referralStatus: referalStatus };
  }
  // Comes before the consent case, so a sale that needs the bank's approval asks for no consent
  // link. `sendLink` is exempt, as these fields would stop its link.
  if (needsBankApproval(record) && requestPurpose !== 'sendLink') return NO_LINK_FIELDS;
  return requestPurpose === 'getconsent' ? SEND_LINK_FIELDS : {};
}
