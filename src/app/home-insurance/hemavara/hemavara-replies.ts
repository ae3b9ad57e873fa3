import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { removePlaceholders } from '../../common/backend/request-body';
import { addMissingProposerAddressLines } from '../shared/home-address';
import {
  HomeReply,
  readSaleProgressFlags,
  readPricedHomeProduct,
  readHomeRefusal,
} from '../shared/home-replies';
import { HomePolicyDetails } from './hemavara.model';
import { PROPOSER_PLACEHOLDERS } from './hemavara-request';

/** A quote as the back end returns it, perhaps without a proposer. */
export type SavedQuote = Omit<HomePolicyDetails, 'proposer'> &
  Partial<Pick<HomePolicyDetails, 'proposer'>>;

/** Reads a saved quote. `quoteId`: the number that was requested, because the reply may omit it. */
export function readSavedHemavaraQuote(
  reply: HomeReply<SavedQuote>,
  { quoteId }: { quoteId?: string } = {},
): Outcome<SavedQuote> {
  if (!reply.data?.homeProduct) return readHomeRefusal(reply);
  const { homeProduct, proposer } = reply.data;
  return acceptedOutcome({
    ...(quoteId && { quoteId }),
    ...reply.data,
    ...readSaleProgressFlags(reply.data),
    homeProduct: readPricedHomeProduct(homeProduct),
    ...(proposer && {
      proposer: addMissingProposerAddressLines(removePlaceholders(proposer, PROPOSER_PLACEHOLDERS)),
    }),
  });
}
