import { takeHealthPremium, takeHealthProposal } from '../shared/health-price';
import { HealthPremium, SavedHealthProposal } from '../shared/health-replies';
import { missingOfPeople, resumeAt, summaryLacks } from '../shared/unfinished';
import { DEVAZU_HEALTH } from './devazu-questions';
import { DevazuPolicyModel, withTopUp } from './devazu.model';

/** Takes a new price into the record. While the top-up is chosen, the prices there include it. */
export function takePremium(record: DevazuPolicyModel, premium: HealthPremium): void {
  const quotes = premium.quotes.map((quote) => withTopUp(record, quote));
  takeHealthPremium(record, { ...premium, quotes });
  record.vtuQuoteId = premium.vtuQuoteId ?? record.vtuQuoteId;
}

export function takeSavedProposal(record: DevazuPolicyModel, saved: SavedHealthProposal): void {
  takeHealthProposal(record, { ...saved, quote: withTopUp(record, saved.quote) });
}

/** `fromTheStart`: family and plan can still be chosen anew. */
export function firstUnfinishedScreen(
  record: DevazuPolicyModel,
  fromTheStart: boolean,
  health = DEVAZU_HEALTH,
): string {
  return resumeAt(record, startOf(fromTheStart), missingOfPeople(health));
}

export function missingScreen(
  record: DevazuPolicyModel,
  fromTheStart: boolean,
  health = DEVAZU_HEALTH,
): string {
  return summaryLacks(record, startOf(fromTheStart), missingOfPeople(health));
}

function startOf(fromTheStart: boolean): string {
  return fromTheStart ? 'devazu-premium-form' : 'insurer-details';
}
