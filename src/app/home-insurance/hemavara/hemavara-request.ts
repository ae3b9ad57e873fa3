import { environment } from '../../../environments/environment';
import { Placeholders, addPlaceholders } from '../../common/backend/request-body';
import { HomeProposer } from '../shared/home.model';
import { toHomeRequest } from '../shared/home-request';
import type { HomePolicyDetails } from './hemavara.model';
import { isSoldByRuvivoOrZozeza } from './seller.rules';

const PLAN_NAMES = { product: 'Hemavara', building: 'HV01FHM', contents: 'HV01FDP' };

export const PROPOSER_PLACEHOLDERS: Placeholders<HomeProposer> = {
  firstName: 'Customer',
  mobileNumber: Number(environment.PLACEHOLDER_MOBILE),
  email: environment.PLACEHOLDER_EMAIL,
};

/**
 * Whether the record of a saved quote has only the bank details about the agent, because the reply omitted the rest.
 * Sending this incomplete list would erase the rest at the back end.
 */
function hasIncompleteSavedBankDetails({ bankinfo, quoteId }: HomePolicyDetails): boolean {
  const detailNames = bankinfo?.bankDetails?.map((row) => row.propertyName) ?? [];
  return !!quoteId && detailNames.includes('Agent Code') && !detailNames.includes('Account Number');
}

/** Empty bank details for a quote's first request. In later requests, they would erase the saved details. */
const EMPTY_BANK_DETAILS = { ruvivoDetails: {}, bankinfo: {}, zozezaDetails: {} };

export function toHemavaraRequest(record: HomePolicyDetails): HomePolicyDetails {
  const homeRequest = toHomeRequest(record, PLAN_NAMES);
  const { homeProduct } = homeRequest;
  const agentField = isSoldByRuvivoOrZozeza(record) && { agentId: record.auth?.agentId };
  return {
    ...(!record.quoteId && EMPTY_BANK_DETAILS),
    ...homeRequest,
    ...(hasIncompleteSavedBankDetails(record) && { bankinfo: undefined }),
    isLoanApplicable: record.isLoanApplicable ?? false,
    homeProduct: {
      ...homeProduct,
      homeShield: homeProduct.homeShield && { ...homeProduct.homeShield, ...agentField },
    },
    proposer: addPlaceholders(record.proposer, PROPOSER_PLACEHOLDERS),
  };
}
