import { environment } from '../../../environments/environment';
import {
  Placeholders,
  withoutPlaceholders,
  withPlaceholders,
} from '../../common/backend/request-body';
import { QuoteRow } from '../../common/common.model';
import { isProposer } from '../../common/record-people/people';
import { currentStudentDetails, DevududModel, Proposer, TravellerDetail } from './devudud.model';

const PROPOSER_PLACEHOLDERS: Placeholders<Proposer> = {
  firstName: 'Customer',
  lastName: 'Customer',
  mobileNumber: environment.PLACEHOLDER_MOBILE,
  email: environment.PLACEHOLDER_EMAIL,
};
/** Other channels ask for a price without a birth date. */
const TRAVELLER_PLACEHOLDERS: Placeholders<TravellerDetail> = {
  firstName: 'Customer',
  lastName: 'Customer',
  dateofBirth: '01/01/2000',
};
const ROW_PLACEHOLDERS: Placeholders<QuoteRow> = {
  proposerName: 'Customer Customer',
  proposerMobileNo: environment.PLACEHOLDER_MOBILE,
  proposerEmailId: environment.PLACEHOLDER_EMAIL,
};
/** Stands for the state as long as nobody knows it. */
const DEFAULT_STATE = 'Telangana';

/** Where the buyer lives, as far as the back end knows: its taxes are part of the price. */
export function stateForTaxes({ proposer }: Pick<DevududModel, 'proposer'>): string {
  return proposer.state || DEFAULT_STATE;
}

/** The record as it travels. The back end wants the insurer's own agent named; the key tells who sells. */
export function toRequest(record: DevududModel): DevududModel {
  const { authenticationDetails, proposer, travellerDetails } = record;
  return {
    ...record,
    authenticationDetails: { ...authenticationDetails, agentId: environment.OWN_AGENT_CODE },
    proposer: {
      ...withPlaceholders(proposer, PROPOSER_PLACEHOLDERS),
      state: stateForTaxes(record),
    },
    travellerDetails: travellerDetails.map((traveller, index) => ({
      ...(index ? traveller : withPlaceholders(traveller, TRAVELLER_PLACEHOLDERS)),
      isSelfTraveller: isProposer(traveller) ? 'Yes' : 'No',
      student: index ? {} : currentStudentDetails(record),
    })),
  };
}

/** The state may only stand in for another one: then it is looked up again. */
export function withoutProposerPlaceholders(proposer: Proposer): Proposer {
  const { city, state } = proposer;
  const isStateKnown = city && state !== DEFAULT_STATE;
  return {
    ...withoutPlaceholders(proposer, PROPOSER_PLACEHOLDERS),
    state: isStateKnown ? state : '',
  };
}

export function withoutTravellerPlaceholders(traveller: TravellerDetail): TravellerDetail {
  const isNamed = traveller.firstName !== TRAVELLER_PLACEHOLDERS.firstName; // then it may be the real date
  return isNamed ? traveller : withoutPlaceholders(traveller, TRAVELLER_PLACEHOLDERS);
}

export function withoutRowPlaceholders(row: QuoteRow): QuoteRow {
  return withoutPlaceholders(row, ROW_PLACEHOLDERS);
}
