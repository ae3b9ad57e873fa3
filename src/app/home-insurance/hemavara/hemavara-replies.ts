import { accepted, Outcome } from '../../common/backend/outcome';
import { withoutPlaceholders } from '../../common/backend/request-body';
import { withOwnEmptyLines } from '../shared/home-address';
import { HomeReply, progressIn, readHomeProduct, refusal } from '../shared/home-replies';
import { HomePolicyDetails } from './hemavara.model';
import { NOBODY } from './hemavara-request';

/** Until somebody is named, there may be no proposer in it. */
export type SavedPolicy = Omit<HomePolicyDetails, 'proposer'> &
  Partial<Pick<HomePolicyDetails, 'proposer'>>;

/** The saved record comes back as it was sent, with its prices, but may not repeat its number. */
export function readSavedPolicy(
  reply: HomeReply<SavedPolicy>,
  { quoteId }: { quoteId?: string } = {},
): Outcome<SavedPolicy> {
  if (!reply.data?.homeProduct) return refusal(reply);
  const { homeProduct, proposer } = reply.data;
  return accepted({
    ...(quoteId && { quoteId }),
    ...reply.data,
    ...progressIn(reply.data),
    homeProduct: readHomeProduct(homeProduct),
    ...(proposer && { proposer: withOwnEmptyLines(withoutPlaceholders(proposer, NOBODY)) }),
  });
}
