import {
  applyChosenTermDates,
  applyHealthPremium,
  applySavedHealthProposal,
  withReferralReasonReset,
} from '../shared/health-price';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { applySavedQuote } from '../shared/saved-quote-replies';
import { assignUnassignedWellnessBenefit } from '../shared/wellness';
import { DevazuPolicyModel, withChosenTopUpPremium } from './devazu.model';

export function applyPrice(record: DevazuPolicyModel, premium: HealthPremium): void {
  const prices = premium.prices.map((quote) => withChosenTopUpPremium(record, quote));
  applyHealthPremium(record, { ...premium, prices });
  applyChosenTermDates(record);
  record.vtuQuoteId = premium.vtuQuoteId ?? record.vtuQuoteId;
}

/**
 * Writes new prices into the record after a change on a screen that follows the price screen. Keeps the zone, the
 * top-up's quote id and, if the start date hasn't changed, the policy's end date.
 */
export function applyPriceAfterPriceScreen(
  record: DevazuPolicyModel,
  premium: HealthPremium,
): void {
  const { calculatePremiumData: premiumData, premiumQuoteDetails } = record;
  const { policyExpiryDate, policyStartDate } = premiumData;
  // Usually, the record has prices from the price screen. That screen is skipped while a person's date of birth
  // contradicts the eldest member's. The first prices then come from a later screen, and also set the zone.
  if (!premiumQuoteDetails.length) withReferralReasonReset(applyPrice)(record, premium);
  else applyPrice(record, { ...premium, referalReason: undefined, vtuQuoteId: undefined });
  if (policyExpiryDate && premiumData.policyStartDate === policyStartDate) {
    premiumData.policyExpiryDate = policyExpiryDate;
  }
}

export function applySavedProposal(
  record: DevazuPolicyModel,
  savedProposal: SavedHealthProposal,
): void {
  applySavedHealthProposal(record, {
    ...savedProposal,
    quote: withChosenTopUpPremium(record, savedProposal.quote),
  });
}

/**
 * Returns a function that writes a saved quote into the record, and then updates the wellness benefit and the default
 * answers for the top-up. If another user has added the top-up, its questions lose their default "No" and are asked.
 */
export function withWellnessAndTopUpDefaults(
  applyQuote: typeof applySavedQuote<DevazuPolicyModel>,
  { sellsTopUp } = { sellsTopUp: true },
): typeof applyQuote {
  return (record, savedQuote, sellerService) => {
    const { isVTUOpted, quoteId } = record;
    applyQuote(record, savedQuote, sellerService);
    assignUnassignedWellnessBenefit(record);
    if (record.quoteId !== quoteId)
      return sellsTopUp ? setUnchosenTopUpDefaults(record) : undefined;
    if (isVTUOpted === 'Yes' || record.isVTUOpted !== 'Yes') return;
    savedQuote.parts.insuredDetailsData?.forEach((savedMember, index) => {
      const member = record.insuredDetailsData[index];
      for (const field of ['vtuMedicalQuestionOne', 'vtuMedicalQuestionTwo'] as const) {
        if (!savedMember[field] && member[field] !== 'Yes') delete member[field];
      }
    });
  };
}

/**
 * Sets missing answers to the top-up's questions to "No", as in a new quote. If the user adds the top-up later, these
 * defaults are cleared, so that the questions are asked.
 */
function setUnchosenTopUpDefaults({ insuredDetailsData, isVTUOpted }: DevazuPolicyModel): void {
  if (isVTUOpted === 'Yes') return;
  for (const member of insuredDetailsData) {
    member.vtuMedicalQuestionOne ??= 'No';
    member.vtuMedicalQuestionTwo ??= 'No';
  }
}
