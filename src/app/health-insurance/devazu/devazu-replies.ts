import { accepted, Outcome } from '../../common/backend/outcome';
import { yesNo } from '../../common/backend/reply-values';
import { HealthQuoteReply, readHealthQuote, SavedQuote } from '../shared/saved-quote-replies';
import { DevazuPolicyModel, withTopUp } from './devazu.model';

export type SavedQuoteReply = HealthQuoteReply &
  Partial<Pick<DevazuPolicyModel, 'isVTUOpted' | 'vtuQuoteId'>>;

/** A saved quote may hold a top-up that was sold along. */
export function readSavedQuote(reply: SavedQuoteReply): Outcome<SavedQuote<DevazuPolicyModel>> {
  const outcome = readHealthQuote<DevazuPolicyModel>(reply);
  if (!outcome.ok) return outcome;
  const { agent, parts } = outcome.value;
  const { vtuQuoteId } = reply;
  const isVTUOpted = yesNo(reply.isVTUOpted);
  return accepted({
    agent,
    parts: {
      ...parts,
      isVTUOpted,
      ...(vtuQuoteId && { vtuQuoteId }),
      premiumQuoteDetails: parts.premiumQuoteDetails.map((quote) =>
        withTopUp({ isVTUOpted }, quote),
      ),
    },
  });
}
