import {
  applyHealthPremium,
  applyHealthProposal,
  updatePolicyDates,
  withZoneUpdate,
} from '../shared/health-price';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { applySavedQuote } from '../shared/saved-quote-replies';
import { assignWellnessToPeople } from '../shared/wellness';
import { DevazuPolicyModel, withTopUpPremium } from './devazu.model';

/** Takes a new price into the record. While the top-up is chosen, the prices there include it. */
export function applyPrice(record: DevazuPolicyModel, premium: HealthPremium): void {
  const prices = premium.prices.map((quote) => withTopUpPremium(record, quote));
  applyHealthPremium(record, { ...premium, prices });
  updatePolicyDates(record);
  record.vtuQuoteId = premium.vtuQuoteId ?? record.vtuQuoteId;
}

/**
 * For the screens after the plan: zone and top-up stay those of its price, and a policy that begins on the same day as
 * before ends as before, too.
 */
export function applyLaterPrice(record: DevazuPolicyModel, premium: HealthPremium): void {
  const { calculatePremiumData: premiumData, premiumQuoteDetails } = record;
  const { policyExpiryDate, policyStartDate } = premiumData;
  // Where nobody fitted the eldest, there has been no price before.
  if (!premiumQuoteDetails.length) withZoneUpdate(applyPrice)(record, premium);
  else applyPrice(record, { ...premium, referalReason: undefined, vtuQuoteId: undefined });
  if (policyExpiryDate && premiumData.policyStartDate === policyStartDate) {
    premiumData.policyExpiryDate = policyExpiryDate;
  }
}

export function applySavedProposal(
  record: DevazuPolicyModel,
  savedProposal: SavedHealthProposal,
): void {
  applyHealthProposal(record, {
    ...savedProposal,
    quote: withTopUpPremium(record, savedProposal.quote),
  });
}

/**
 * Takes a saved quote as `applyQuote` does. If another user has just added the top-up, a "No" from before that is no answer to its
 * questions, so it is removed.
 * `sellsTopUp`: it can be added.
 */
export function withTopUpAnswerUpdate(
  applyQuote: typeof applySavedQuote<DevazuPolicyModel>,
  { sellsTopUp } = { sellsTopUp: true },
): typeof applyQuote {
  return (record, savedQuote, sellerService) => {
    const { isVTUOpted, quoteId } = record;
    applyQuote(record, savedQuote, sellerService);
    assignWellnessToPeople(record);
    if (record.quoteId !== quoteId) return sellsTopUp ? setDefaultTopUpAnswers(record) : undefined;
    if (isVTUOpted === 'Yes' || record.isVTUOpted !== 'Yes') return;
    savedQuote.parts.insuredDetailsData?.forEach((savedMember, index) => {
      const member = record.insuredDetailsData[index];
      for (const field of ['vtuMedicalQuestionOne', 'vtuMedicalQuestionTwo'] as const) {
        if (!savedMember[field] && member[field] !== 'Yes') delete member[field];
      }
    });
  };
}

/** As in a new quote: without a top-up, there is nothing to answer. So whoever adds one is seen to open a gap. */
function setDefaultTopUpAnswers({ insuredDetailsData, isVTUOpted }: DevazuPolicyModel): void {
  if (isVTUOpted === 'Yes') return;
  for (const member of insuredDetailsData) {
    member.vtuMedicalQuestionOne ??= 'No';
    member.vtuMedicalQuestionTwo ??= 'No';
  }
}
