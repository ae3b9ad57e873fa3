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

/** Until somebody is named, there may be no proposer in it. */
export type SavedPolicy = Omit<HomePolicyDetails, 'proposer'> &
  Partial<Pick<HomePolicyDetails, 'proposer'>>;

/** The saved record comes back as it was sent, with its prices. */
export function readSavedPolicy(reply: HomeReply<SavedPolicy>): Outcome<SavedPolicy> {
  if (!reply.data) return refusal(reply);
  const { proposer, ...record } = entriesIn(reply.data);
  return accepted({
    ...reading(record, yesNo, ...FLAGS, ...MORE_FLAGS),
    homeProduct: readHomeProduct(record.homeProduct),
    ...(proposer && {
      proposer: withoutPlaceholders(reading(proposer, textIn, 'mobileNumber'), NOBODY),
    }),
  });
}
