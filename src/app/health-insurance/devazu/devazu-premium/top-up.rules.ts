import { ageInYears } from '../../../common/fields/dates';
import { sumsBetween } from '../../../common/fields/money';
import { DevazuPolicyModel, topUpPremium } from '../devazu.model';

export const TOP_UP_SUMS = sumsBetween(1000000, 9500000, 500000);

const OLDEST = 65;
const CLOSEST_FAMILY = [
  'Self',
  'Spouse',
  'Son',
  'Daughter',
  'Father',
  'Mother',
  'Father in Law',
  'Mother in Law',
];

export function offersTopUp(record: DevazuPolicyModel, today: Date): boolean {
  return (
    ageInYears(record.calculatePremiumData.elderMemberDob, today) <= OLDEST &&
    record.insuredDetailsData.every((person) =>
      CLOSEST_FAMILY.includes(person.relationshipWithProposer),
    )
  );
}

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
