import { environment } from '../../../environments/environment';
import {
  Placeholders,
  withoutPlaceholders,
  withPlaceholders,
} from '../../common/backend/request-body';
import { QuoteRow } from '../../common/common.model';
import { isSelf } from '../../common/record/who';
import { DevududModel, Proposer, studiesIn, TravellerDetail } from './devudud.model';

const NOBODY: Placeholders<Proposer> = {
  firstName: 'Customer',
  lastName: 'Customer',
  mobileNumber: environment.PLACEHOLDER_MOBILE,
  email: environment.PLACEHOLDER_EMAIL,
};
/** Other channels ask for a price without a birth date. */
const SOMEBODY: Placeholders<TravellerDetail> = {
  firstName: 'Customer',
  lastName: 'Customer',
  dateofBirth: '01/01/2000',
};
const IN_LIST: Placeholders<QuoteRow> = {
  proposerName: 'Customer Customer',
  proposerMobileNo: environment.PLACEHOLDER_MOBILE,
  proposerEmailId: environment.PLACEHOLDER_EMAIL,
};
/** Stands for the state as long as nobody knows it. */
const STATE = 'Telangana';

/** Where the buyer lives, as far as the back end knows: its taxes are part of the price. */
export function stateIn({ proposer }: Pick<DevududModel, 'proposer'>): string {
  return proposer.state || STATE;
}

/** The record as it travels. The back end wants the insurer's own agent named; the key tells who sells. */
export function asSent(record: DevududModel): DevududModel {
  const { authenticationDetails, proposer, travellerDetails } = record;
  return {
    ...record,
    authenticationDetails: { ...authenticationDetails, agentId: environment.OWN_AGENT_CODE },
    proposer: { ...withPlaceholders(proposer, NOBODY), state: stateIn(record) },
    travellerDetails: travellerDetails.map((one, at) => ({
      ...(at ? one : withPlaceholders(one, SOMEBODY)),
      isSelfTraveller: isSelf(one) ? 'Yes' : 'No',
      student: at ? {} : studiesIn(record),
    })),
  };
}

/** The state may only stand in for another one: then it is looked up again. */
export function knownProposer(proposer: Proposer): Proposer {
  const { city, state } = proposer;
  const isKnown = city && state !== STATE;
  return { ...withoutPlaceholders(proposer, NOBODY), state: isKnown ? state : '' };
}

export function knownTraveller(traveller: TravellerDetail): TravellerDetail {
  const isNamed = traveller.firstName !== SOMEBODY.firstName; // then it may be the real date
  return isNamed ? traveller : withoutPlaceholders(traveller, SOMEBODY);
}

export function knownRow(row: QuoteRow): QuoteRow {
  return withoutPlaceholders(row, IN_LIST);
}
