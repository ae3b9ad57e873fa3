import { hasIllnessName, MAX_ILLNESSES, newIllness } from '../../../common/medical/medical.rules';
import { Cover } from '../../../common/quote/priced-choice';
import { createCoverForField } from '../../shared/covers';
import { DevazuPolicyModel, getTopUpPremium } from '../devazu.model';

export const EXISTING_DISEASES: Cover<DevazuPolicyModel> = createCoverForField(
  'vtuOptionalCoveragePEDOpted',
  'Existing diseases',
);

/**
 * Adds the top-up to the quote. Its two health questions may have a default "No", which is cleared so that the user has
 * to answer them.
 */
export function addTopUpAndClearDefaultAnswers(
  record: DevazuPolicyModel,
  sumInsured: string,
): void {
  if (record.isVTUOpted !== 'Yes') {
    for (const member of record.insuredDetailsData) {
      if (member.vtuMedicalQuestionOne !== 'Yes') member.vtuMedicalQuestionOne = '';
      if (member.vtuMedicalQuestionTwo !== 'Yes') member.vtuMedicalQuestionTwo = '';
    }
  }
  restoreTopUp(record, sumInsured);
}

export function restoreTopUp(record: DevazuPolicyModel, sumInsured: string): void {
  if (record.isVTUOpted !== 'Yes') restoreTicksAndAddEmptyIllnesses(record);
  record.isVTUOpted = 'Yes';
  record.calculatePremiumData.vtuSumInsured = sumInsured;
}

/**
 * Prepares the health answers when a removed top-up is added again. People with a "Yes" to its questions get back their
 * ticks (`…Tem`), and an empty entry for the illness that was deleted.
 */
function restoreTicksAndAddEmptyIllnesses({ insuredDetailsData }: DevazuPolicyModel): void {
  for (const member of insuredDetailsData) {
    const { vtuMedicalQuestionOne, vtuMedicalQuestionTwo, additionMedicalDetails } = member;
    if (![vtuMedicalQuestionOne, vtuMedicalQuestionTwo].includes('Yes')) continue;
    const wasIllnessRemoved = member.vtuMedicalQuestionOneTem === undefined;
    member.vtuMedicalQuestionOneTem ??= vtuMedicalQuestionOne === 'Yes';
    member.vtuMedicalQuestionTwoTem ??= vtuMedicalQuestionTwo === 'Yes';
    if (!additionMedicalDetails) continue;
    const canAddIllness =
      additionMedicalDetails.every(hasIllnessName) && additionMedicalDetails.length < MAX_ILLNESSES;
    if (!additionMedicalDetails.length || (wasIllnessRemoved && canAddIllness))
      member.additionMedicalDetails = [...additionMedicalDetails, newIllness()];
  }
}

/** Removes the top-up from the quote and from the known prices, so that no new price has to be requested. */
export function removeTopUp(record: DevazuPolicyModel): void {
  if (record.isVTUOpted !== 'Yes') return;
  record.isVTUOpted = 'No';
  EXISTING_DISEASES.setOn(record, false);
  record.calculatePremiumData.vtuSumInsured = '';
  for (const price of record.premiumQuoteDetails) {
    price.finalPremium = Math.round((price.finalPremium - getTopUpPremium(price)) * 100) / 100;
    delete price.vtuSumInsuredPremiums;
  }
}
