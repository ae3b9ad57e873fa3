import { environment } from '../../../environments/environment';
import { Placeholders, withPlaceholders } from '../../common/backend/request-body';
import { HomeProposer } from '../shared/home.model';
import { homeToSend } from '../shared/home-request';
import type { HomePolicyDetails } from './hemavara.model';
import { sellsForLender } from './seller.rules';

const PLANS = { product: 'Hemavara', building: 'HV01FHM', contents: 'HV01FDP' };

export const NOBODY: Placeholders<HomeProposer> = {
  firstName: 'Customer',
  mobileNumber: Number(environment.PLACEHOLDER_MOBILE),
  email: environment.PLACEHOLDER_EMAIL,
};

/** What only banks tell. The first request has a place for it; later, that would erase what others may have told. */
const UNTOLD = { ruvivoDetails: {}, bankinfo: {}, zozezaDetails: {} };

export function asSent(record: HomePolicyDetails): HomePolicyDetails {
  const sent = homeToSend(record, PLANS);
  const { homeProduct } = sent;
  const agent = sellsForLender(record) && { agentId: record.auth?.agentId };
  return {
    ...(!record.quoteId && UNTOLD),
    ...sent,
    isLoanApplicable: record.isLoanApplicable ?? false,
    homeProduct: {
      ...homeProduct,
      homeShield: homeProduct.homeShield && { ...homeProduct.homeShield, ...agent },
    },
    proposer: withPlaceholders(record.proposer, NOBODY),
  };
}
