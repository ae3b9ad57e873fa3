import { DevazuPolicyModel, topUpPremium } from '../devazu.model';

export function addTopUp(record: DevazuPolicyModel, sum: string): void {
  record.isVTUOpted = 'Yes';
  record.calculatePremiumData.vtuSumInsured = sum;
}

/** Its price is known and comes off at once, without asking the back end. */
export function dropTopUp(record: DevazuPolicyModel): void {
  if (record.isVTUOpted !== 'Yes') return;
  record.isVTUOpted = 'No';
  record.calculatePremiumData.vtuSumInsured = '';
  for (const quote of record.premiumQuoteDetails) {
    quote.finalPremium = Math.round((quote.finalPremium - topUpPremium(quote)) * 100) / 100;
    delete quote.vtuSumInsuredPremiums;
  }
}
