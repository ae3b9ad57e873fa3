import { environment } from '../../../environments/environment';
import { QuoteRow } from '../../common/common.model';
import { HomePolicyDetails } from './hemavara.model';

/**
 * The back end gives no price without a customer. Until somebody is named it gets these instead.
 * They travel in requests only: a record never holds them, so nothing can be sent to them.
 */
const NOBODY = {
  firstName: 'Customer',
  mobileNumber: 1111111111,
  email: environment.PLACEHOLDER_EMAIL,
};

export function withPlaceholders(record: HomePolicyDetails): HomePolicyDetails {
  const { firstName, mobileNumber, email } = record.proposer;
  const proposer = {
    ...record.proposer,
    firstName: firstName || NOBODY.firstName,
    mobileNumber: mobileNumber || NOBODY.mobileNumber,
    email: email || NOBODY.email,
  };
  return { ...record, proposer: proposer as HomePolicyDetails['proposer'] };
}

/** For a saved record, which comes back as it was sent. */
export function withoutPlaceholders(record: HomePolicyDetails): HomePolicyDetails {
  const proposer = { ...record.proposer };
  for (const field of ['firstName', 'mobileNumber', 'email'] as const) {
    if (isNobody(field, proposer[field])) delete proposer[field];
  }
  return { ...record, proposer };
}

/** For a quote that the search has found. */
export function withoutContact(quote: QuoteRow): QuoteRow {
  const { proposerEmailId: email, proposerMobileNo: mobile } = quote;
  return {
    ...quote,
    proposerEmailId: isNobody('email', email) ? '' : email,
    proposerMobileNo: isNobody('mobileNumber', mobile) ? '' : mobile,
  };
}

function isNobody(field: keyof typeof NOBODY, entry?: string): boolean {
  return String(entry) === String(NOBODY[field]);
}
