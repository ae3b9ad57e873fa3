/*
 * Defines the choices of plan, sum insured and payments a year for the price screen. The payments
 * choice remembers a removed top-up, so it is created by a function and not shared as a constant.
 */
import { PricedChoice } from '../../../common/quote/priced-choice';
import {
  createChoiceForField,
  createPaymentsPerYearChoice,
  createPlanChoice,
  paysInInstalments,
  SUMS_INSURED,
} from '../../shared/price-choices';
import { COVERS } from '../covers';
import { DevazuPolicyModel } from '../devazu.model';
import { EXISTING_DISEASES, restoreTopUp } from './top-up.rules';

export const PLAN_CHOICE = createPlanChoice(COVERS);
export const SUM_INSURED_CHOICE: PricedChoice<DevazuPolicyModel, number> = createChoiceForField(
  'sumInsured',
  SUMS_INSURED,
);

/**
 * Returns the choice between one payment a year and instalments. Choosing instalments removes the top-up, and choosing
 * one payment again restores it.
 */
export function createPaymentsChoiceRestoringTopUp(): PricedChoice<DevazuPolicyModel> {
  const baseChoice = createPaymentsPerYearChoice();
  // Kept in this closure and not in the record, so a new choice starts without it.
  let previousTopUpSum = '';
  let hadDiseasesCover = false;
  return {
    ...baseChoice,
    choose: (record, paymentsPerYear) => {
      const { calculatePremiumData: premiumData, isVTUOpted } = record;
      // From 1 to 4 payments the top-up is saved, from 4 to 12 it is left alone, and from 12 to 1
      // it is restored.
      if (!paysInInstalments(record)) {
        previousTopUpSum = isVTUOpted === 'Yes' ? String(premiumData.vtuSumInsured) : '';
        hadDiseasesCover = EXISTING_DISEASES.isOn(record);
      } else if (paymentsPerYear === '1' && previousTopUpSum) {
        restoreTopUp(record, previousTopUpSum);
        EXISTING_DISEASES.setOn(record, hadDiseasesCover);
      }
      // Comes last, because the checks above need the previous number of payments.
      baseChoice.choose(record, paymentsPerYear);
    },
  };
}
