import { accepted, Outcome } from '../../common/backend/outcome';
import { reading, textIn, yesNo } from '../../common/backend/reply-values';
import { HealthQuoteReply, readHealthQuote, SavedQuote } from '../shared/saved-quote-replies';
import { DevazuPolicyModel, withTopUp } from './devazu.model';

export interface SavedQuoteReply extends HealthQuoteReply {
  isVTUOpted?: string | null;
  vtuQuoteId?: string | null;
}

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
      calculatePremiumData: reading(parts.calculatePremiumData, textIn, 'vtuSumInsured'),
      premiumQuoteDetails: parts.premiumQuoteDetails.map((quote) =>
        withTopUp({ isVTUOpted }, quote),
      ),
    },
  });
}
