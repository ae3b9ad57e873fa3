import { environment } from '../../../environments/environment';
import {
  addPlaceholders,
  Placeholders,
  removePlaceholders,
} from '../../common/backend/request-body';
import { QuoteRow } from '../../common/common.model';
import { isProposer } from '../../common/record-people/people';
import { DevududModel, getCurrentStudentDetails, Proposer, TravellerDetail } from './devudud.model';

const PROPOSER_PLACEHOLDERS: Placeholders<Proposer> = {
  firstName: 'Customer',
  lastName: 'Customer',
  mobileNumber: environment.PLACEHOLDER_MOBILE,
  email: environment.PLACEHOLDER_EMAIL,
};
/**
 * Sent if the first traveller's details are unknown. This app's first form asks for the birth date, so only quotes from
 * other sales channels need this one.
 */
const TRAVELLER_PLACEHOLDERS: Placeholders<TravellerDetail> = {
  firstName: 'Customer',
  lastName: 'Customer',
  dateofBirth: '01/01/2000',
};
const QUOTE_ROW_PLACEHOLDERS: Placeholders<QuoteRow> = {
  proposerName: 'Customer Customer',
  proposerMobileNo: environment.PLACEHOLDER_MOBILE,
  proposerEmailId: environment.PLACEHOLDER_EMAIL,
};
/** Sent as the proposer's state until the real one is known. */
const DEFAULT_STATE = 'Telangana';

export function getStateForTaxes({ proposer }: Pick<DevududModel, 'proposer'>): string {
  return proposer.state || DEFAULT_STATE;
}

/** Requests always have the insurer's own agent ID. The API key identifies the seller. */
export function toDevududRequest(record: DevududModel): DevududModel {
  const { authenticationDetails, proposer, travellerDetails } = record;
  return {
    ...record,
    authenticationDetails: { ...authenticationDetails, agentId: environment.OWN_AGENT_CODE },
    proposer: {
      ...addPlaceholders(proposer, PROPOSER_PLACEHOLDERS),
      state: getStateForTaxes(record),
    },
    travellerDetails: travellerDetails.map((traveller, index) => ({
      ...(index ? traveller : addPlaceholders(traveller, TRAVELLER_PLACEHOLDERS)),
      isSelfTraveller: isProposer(traveller) ? 'Yes' : 'No',
      student: index ? {} : getCurrentStudentDetails(record),
    })),
  };
}

/** The default state is removed, so that the real one is looked up by city. */
export function withoutPlaceholdersAndDefaultState(proposer: Proposer): Proposer {
  const { city, state } = proposer;
  const isStateKnown = city && state !== DEFAULT_STATE;
  return {
    ...removePlaceholders(proposer, PROPOSER_PLACEHOLDERS),
    state: isStateKnown ? state : '',
  };
}

export function withoutTravellerPlaceholders(traveller: TravellerDetail): TravellerDetail {
  const hasRealName = traveller.firstName !== TRAVELLER_PLACEHOLDERS.firstName; // then 01/01/2000 may be the real birth date
  return hasRealName ? traveller : removePlaceholders(traveller, TRAVELLER_PLACEHOLDERS);
}

export function withoutQuoteRowPlaceholders(row: QuoteRow): QuoteRow {
  return removePlaceholders(row, QUOTE_ROW_PLACEHOLDERS);
}
