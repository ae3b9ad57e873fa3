import {
  takeHealthPremium,
  takeHealthProposal,
  updatePolicyDates,
  withZoneUpdate,
} from '../shared/health-price';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { takeSavedQuote } from '../shared/saved-quote-replies';
import { assignPolicyWellness } from '../shared/wellness';
import { DevazuPolicyModel, withTopUpPremium } from './devazu.model';

/** Takes a new price into the record. While the top-up is chosen, the prices there include it. */
export function takePrice(record: DevazuPolicyModel, premium: HealthPremium): void {
  const prices = premium.prices.map((quote) => withTopUpPremium(record, quote));
  takeHealthPremium(record, { ...premium, prices });
  updatePolicyDates(record);
  record.vtuQuoteId = premium.vtuQuoteId ?? record.vtuQuoteId;
}

/**
 * For the screens after the plan: zone and top-up stay those of its price, and a policy that begins on the same day as
 * before ends as before, too.
 */
export function takeLaterPrice(record: DevazuPolicyModel, premium: HealthPremium): void {
  const { calculatePremiumData: data, premiumQuoteDetails } = record;
  const { policyExpiryDate, policyStartDate } = data;
  // Where nobody fitted the eldest, there has been no price before.
  if (!premiumQuoteDetails.length) withZoneUpdate(takePrice)(record, premium);
  else takePrice(record, { ...premium, referalReason: undefined, vtuQuoteId: undefined });
  if (policyExpiryDate && data.policyStartDate === policyStartDate) {
    data.policyExpiryDate = policyExpiryDate;
  }
}

export function takeSavedProposal(record: DevazuPolicyModel, saved: SavedHealthProposal): void {
  takeHealthProposal(record, { ...saved, quote: withTopUpPremium(record, saved.quote) });
}

/**
 * Takes a saved quote as `take` does. If another user has just added the top-up, a "No" from before that is no answer to its
 * questions, so it is removed.
 * `sellsTopUp`: it can be added.
 */
export function takeQuoteWithTopUp(
  take: typeof takeSavedQuote<DevazuPolicyModel>,
  { sellsTopUp } = { sellsTopUp: true },
): typeof take {
  return (record, quote, seller) => {
    const { isVTUOpted, quoteId } = record;
    take(record, quote, seller);
    assignPolicyWellness(record);
    if (record.quoteId !== quoteId) return sellsTopUp ? setDefaultTopUpAnswers(record) : undefined;
    if (isVTUOpted === 'Yes' || record.isVTUOpted !== 'Yes') return;
    quote.parts.insuredDetailsData?.forEach((savedMember, at) => {
      const member = record.insuredDetailsData[at];
      for (const name of ['vtuMedicalQuestionOne', 'vtuMedicalQuestionTwo'] as const) {
        if (!savedMember[name] && member[name] !== 'Yes') delete member[name];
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
