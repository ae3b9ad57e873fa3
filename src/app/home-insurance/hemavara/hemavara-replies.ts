import { environment } from '../../../environments/environment';
import { accepted, Outcome } from '../../common/backend/outcome';
import { entriesIn, FLAGS, reading, textIn, yesNo } from '../../common/backend/reply-values';
import { Placeholders, withoutPlaceholders } from '../../common/backend/request-body';
import { HomeProposer } from '../shared/home.model';
import { HomeReply, readHomeProduct, refusal } from '../shared/home-replies';
import { HomePolicyDetails } from './hemavara.model';

export const NOBODY: Placeholders<HomeProposer> = {
  firstName: 'Customer',
  mobileNumber: 1111111111,
  email: environment.PLACEHOLDER_EMAIL,
};

const MORE_FLAGS = [
  'eKYCVerified',
  'isOfflinePaymentDone',
  'offline',
  'offlineConsent',
  'ruvivoOffline',
  'submitproposaltoOperations',
] as const;

/** The saved record comes back whole. */
export function readSavedPolicy(reply: HomeReply<HomePolicyDetails>): Outcome<HomePolicyDetails> {
  if (!reply.data) return refusal(reply);
  const record = reading(entriesIn(reply.data), yesNo, ...FLAGS, ...MORE_FLAGS);
  const proposer = reading(record.proposer, textIn, 'mobileNumber');
  return accepted({
    ...record,
    homeProduct: readHomeProduct(record.homeProduct),
    proposer: withoutPlaceholders(proposer, NOBODY),
  });
}
