import { takeHealthPremium, takeHealthProposal } from '../shared/health-price';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { DevazuPolicyModel, withTopUp } from './devazu.model';

/** Takes a new price into the record. While the top-up is chosen, the prices there include it. */
export function takePrice(record: DevazuPolicyModel, premium: HealthPremium): void {
  const quotes = premium.quotes.map((quote) => withTopUp(record, quote));
  takeHealthPremium(record, { ...premium, quotes });
  record.vtuQuoteId = premium.vtuQuoteId ?? record.vtuQuoteId;
}

export function takeSavedProposal(record: DevazuPolicyModel, saved: SavedHealthProposal): void {
  takeHealthProposal(record, { ...saved, quote: withTopUp(record, saved.quote) });
}
