import { accepted, Outcome } from '../../common/backend/outcome';
import { toYesNo } from '../../common/backend/reply-values';
import { withTicks } from '../../common/medical/answer-fields';
import { answerFields } from '../shared/health-questions';
import { HealthQuoteReply, readHealthQuote, SavedQuote } from '../shared/saved-quote-replies';
import { DevazuPolicyModel, topUpPremium, withTopUpPremium } from './devazu.model';

export type SavedQuoteReply = HealthQuoteReply &
  Partial<Pick<DevazuPolicyModel, 'isVTUOpted' | 'vtuQuoteId'>>;

const TOP_UP_ANSWER_FIELDS = [
  answerFields('vtuMedicalQuestionOne'),
  answerFields('vtuMedicalQuestionTwo'),
];

/** A saved quote may hold a top-up that was sold along. Some only tell its sum and price. A price alone is an offer. */
export function readSavedQuote(reply: SavedQuoteReply): Outcome<SavedQuote<DevazuPolicyModel>> {
  const outcome = readHealthQuote<DevazuPolicyModel>(reply);
  if (!outcome.ok) return outcome;
  const { agent, parts } = outcome.value;
  const people = parts.insuredDetailsData?.map((one) => withTicks(one, TOP_UP_ANSWER_FIELDS));
  const { vtuQuoteId } = reply;
  const isVTUOpted = reply.isVTUOpted
    ? toYesNo(reply.isVTUOpted)
    : Number(parts.calculatePremiumData.vtuSumInsured) > 0 &&
      parts.premiumQuoteDetails.some(topUpPremium) &&
      'Yes';
  return accepted({
    agent,
    parts: {
      ...parts,
      ...(people && { insuredDetailsData: people }),
      // Both banks sell in one campaign, which the reply needn't tell.
      ...(/^(ruvivo|ostrel)User$/.test(parts.userType ?? '') && {
        campaignCode: parts.campaignCode ?? 'ABZ1',
      }),
      ...(isVTUOpted && { isVTUOpted }),
      ...(vtuQuoteId && { vtuQuoteId }),
      premiumQuoteDetails: parts.premiumQuoteDetails.map((quote) =>
        withTopUpPremium({ isVTUOpted: isVTUOpted || 'No' }, quote),
      ),
    },
  });
}
