import { raiseFlags } from '../../common/backend/replies';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { PremiumQuoteDetails } from '../shared/health.model';
import { DevazuPolicyModel } from './devazu.model';

/** The price of the top-up in a quote, or 0: it is the only sum insured that has a price. */
export function topUpPremium({ vtuSumInsuredPremiums }: PremiumQuoteDetails): number {
  return Object.values(vtuSumInsuredPremiums ?? {}).find((premium) => premium) ?? 0;
}

/** Takes a new price into the record. While the top-up is chosen, the prices there include it. */
export function takePremium(record: DevazuPolicyModel, premium: HealthPremium): void {
  const [oneYear] = premium.quotes;
  record.quoteId = premium.quoteId;
  record.premiumQuoteDetails = premium.quotes.map((quote) => withTopUp(record, quote));
  record.referalReason = premium.referalReason ?? record.referalReason;
  record.vtuQuoteId = premium.vtuQuoteId ?? record.vtuQuoteId;
  record.calculatePremiumData.policyStartDate = oneYear.policyStartDate;
  record.calculatePremiumData.policyExpiryDate = oneYear.policyExpiryDate;
  raiseFlags(record, premium.flags);
}

/** Takes the answer to the saved proposer into the record: one quote, for the chosen period. */
export function takeSavedProposal(record: DevazuPolicyModel, saved: SavedHealthProposal): void {
  record.quoteId = saved.quoteId;
  record.premiumQuoteDetails = [withTopUp(record, saved.quote)];
  record.referralStatus = saved.referralStatus;
  raiseFlags(record, saved.flags);
}

export function withTopUp(
  { isVTUOpted }: Pick<DevazuPolicyModel, 'isVTUOpted'>,
  quote: PremiumQuoteDetails,
): PremiumQuoteDetails {
  const topUp = isVTUOpted === 'Yes' ? topUpPremium(quote) : 0;
  return { ...quote, finalPremium: Math.round((quote.finalPremium + topUp) * 100) / 100 };
}
