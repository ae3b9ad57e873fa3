import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { isYes, toYesNo } from '../../common/backend/reply-values';
import { withConsistentAnswers } from '../../common/medical/answer-fields';
import { getAnswerAndTickFields } from '../shared/health-questions';
import { HealthQuoteReply, readSavedHealthQuote, SavedQuote } from '../shared/saved-quote-replies';
import {
  DevazuInsured,
  DevazuPolicyModel,
  getTopUpPremium,
  withChosenTopUpPremium,
} from './devazu.model';

export type SavedQuoteReply = HealthQuoteReply &
  Partial<Pick<DevazuPolicyModel, 'isVTUOpted' | 'vtuQuoteId'>>;

const TOP_UP_ANSWER_FIELDS = [
  getAnswerAndTickFields('vtuMedicalQuestionOne'),
  getAnswerAndTickFields('vtuMedicalQuestionTwo'),
];

/**
 * Reads a saved quote. Some replies don't say whether the top-up was chosen. It was chosen if they have both its sum
 * insured and its price. With a price alone, it was only offered.
 */
export function readSavedDevazuQuote(
  reply: SavedQuoteReply,
): Outcome<SavedQuote<DevazuPolicyModel>> {
  const outcome = readSavedHealthQuote<DevazuPolicyModel>(reply);
  if (!outcome.ok) return outcome;
  const { agent, parts } = outcome.value;
  const { vtuQuoteId } = reply;
  const isVTUOpted = reply.isVTUOpted
    ? toYesNo(reply.isVTUOpted)
    : Number(parts.calculatePremiumData.vtuSumInsured) > 0 &&
      parts.premiumQuoteDetails.some(getTopUpPremium) &&
      'Yes';
  const insuredPeople = parts.insuredDetailsData?.map((insured) =>
    withConsistentAnswers(
      isVTUOpted === 'No' ? withoutDefaultTopUpAnswers(insured) : insured,
      TOP_UP_ANSWER_FIELDS,
    ),
  );
  return acceptedOutcome({
    agent,
    parts: {
      ...parts,
      ...(insuredPeople && { insuredDetailsData: insuredPeople }),
      // The reply can omit the campaign code, which is the same for the banks Ruvivo and Ostrel.
      ...(/^(ruvivo|ostrel)User$/.test(parts.userType ?? '') && {
        campaignCode: parts.campaignCode ?? 'ABZ1',
      }),
      ...(isVTUOpted && { isVTUOpted }),
      ...(vtuQuoteId && { vtuQuoteId }),
      premiumQuoteDetails: parts.premiumQuoteDetails.map((quote) =>
        withChosenTopUpPremium({ isVTUOpted: isVTUOpted || 'No' }, quote),
      ),
    },
  });
}

/**
 * Removes each "No" to the top-up's questions. It may be only a default, because requests without a top-up always send
 * "No".
 */
function withoutDefaultTopUpAnswers(member: DevazuInsured): DevazuInsured {
  const cleanedMember = { ...member };
  for (const { answer, tick } of TOP_UP_ANSWER_FIELDS) {
    if (isYes(member[answer]) || isYes(member[tick])) continue;
    delete cleanedMember[answer];
    delete cleanedMember[tick];
  }
  return cleanedMember;
}
