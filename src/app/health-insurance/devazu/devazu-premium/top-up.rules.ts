import { Cover } from '../../../common/quote/priced-choice';
import { coverSwitch } from '../../shared/covers';
import { DevazuPolicyModel, topUpPremium } from '../devazu.model';

export const EXISTING_DISEASES: Cover<DevazuPolicyModel> = coverSwitch(
  'vtuOptionalCoveragePEDOpted',
  'Existing diseases',
);

/** Whoever adds it is still to be asked its two questions, also when all others are answered. */
export function addTopUp(record: DevazuPolicyModel, sum: string): void {
  if (record.isVTUOpted !== 'Yes') {
    for (const member of record.insuredDetailsData) {
      if (member.vtuMedicalQuestionOne !== 'Yes') member.vtuMedicalQuestionOne = '';
      if (member.vtuMedicalQuestionTwo !== 'Yes') member.vtuMedicalQuestionTwo = '';
    }
  }
  bringBackTopUp(record, sum);
}

export function bringBackTopUp(record: DevazuPolicyModel, sum: string): void {
  record.isVTUOpted = 'Yes';
  record.calculatePremiumData.vtuSumInsured = sum;
}

/** Its price is known and comes off at once, without asking the back end. */
export function dropTopUp(record: DevazuPolicyModel): void {
  if (record.isVTUOpted !== 'Yes') return;
  record.isVTUOpted = 'No';
  EXISTING_DISEASES.turn(record, false);
  record.calculatePremiumData.vtuSumInsured = '';
  for (const quote of record.premiumQuoteDetails) {
    quote.finalPremium = Math.round((quote.finalPremium - topUpPremium(quote)) * 100) / 100;
    delete quote.vtuSumInsuredPremiums;
  }
}
