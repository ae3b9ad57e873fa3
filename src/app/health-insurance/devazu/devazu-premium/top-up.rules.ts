import { hasIllnessName, MAX_ILLNESSES, newIllness } from '../../../common/medical/medical.rules';
import { Cover } from '../../../common/quote/priced-choice';
import { createCoverForField } from '../../shared/covers';
import { DevazuPolicyModel, getTopUpPremium } from '../devazu.model';

export const EXISTING_DISEASES: Cover<DevazuPolicyModel> = createCoverForField(
  'vtuOptionalCoveragePEDOpted',
  'Existing diseases',
);

/** Adds the top-up. Clears a "No" to its two questions, so that they are asked even if all others are answered. */
export function addUnansweredTopUp(record: DevazuPolicyModel, sumInsured: string): void {
  if (record.isVTUOpted !== 'Yes') {
    for (const member of record.insuredDetailsData) {
      if (member.vtuMedicalQuestionOne !== 'Yes') member.vtuMedicalQuestionOne = '';
      if (member.vtuMedicalQuestionTwo !== 'Yes') member.vtuMedicalQuestionTwo = '';
    }
  }
  switchOnTopUp(record, sumInsured);
}

export function switchOnTopUp(record: DevazuPolicyModel, sumInsured: string): void {
  if (record.isVTUOpted !== 'Yes') addEmptyIllnesses(record);
  record.isVTUOpted = 'Yes';
  record.calculatePremiumData.vtuSumInsured = sumInsured;
}

/**
 * Adds an empty illness for each person whose illness `clearTopUpAnswers` has removed, so that the user enters it
 * again. These people had answered "Yes" to a question of the top-up before it was switched off. Also restores the
 * ticks (`…Tem`) of these answers.
 */
function addEmptyIllnesses({ insuredDetailsData }: DevazuPolicyModel): void {
  for (const member of insuredDetailsData) {
    const { vtuMedicalQuestionOne, vtuMedicalQuestionTwo, additionMedicalDetails } = member;
    if (![vtuMedicalQuestionOne, vtuMedicalQuestionTwo].includes('Yes')) continue;
    const wasIllnessRemoved = member.vtuMedicalQuestionOneTem === undefined;
    member.vtuMedicalQuestionOneTem ??= vtuMedicalQuestionOne === 'Yes';
    member.vtuMedicalQuestionTwoTem ??= vtuMedicalQuestionTwo === 'Yes';
    if (!additionMedicalDetails) continue;
    const hasRoom =
      additionMedicalDetails.every(hasIllnessName) && additionMedicalDetails.length < MAX_ILLNESSES;
    if (!additionMedicalDetails.length || (wasIllnessRemoved && hasRoom))
      member.additionMedicalDetails = [...additionMedicalDetails, newIllness()];
  }
}

/** Removes the top-up and subtracts its known price, without a request to the back end. */
export function dropTopUp(record: DevazuPolicyModel): void {
  if (record.isVTUOpted !== 'Yes') return;
  record.isVTUOpted = 'No';
  EXISTING_DISEASES.setOn(record, false);
  record.calculatePremiumData.vtuSumInsured = '';
  for (const price of record.premiumQuoteDetails) {
    price.finalPremium = Math.round((price.finalPremium - getTopUpPremium(price)) * 100) / 100;
    delete price.vtuSumInsuredPremiums;
  }
}
