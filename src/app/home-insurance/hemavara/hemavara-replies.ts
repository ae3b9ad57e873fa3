import { accepted, Outcome } from '../../common/backend/outcome';
import { entriesIn, FLAGS, reading, textIn, yesNo } from '../../common/backend/reply-values';
import { withoutPlaceholders } from '../../common/backend/request-body';
import { HomeReply, readHomeProduct, refusal } from '../shared/home-replies';
import { HomePolicyDetails } from './hemavara.model';
import { NOBODY } from './hemavara-request';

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
