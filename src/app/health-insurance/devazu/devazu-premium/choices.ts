import { PricedChoice } from '../../../common/quote/priced-choice';
import {
  choiceForField,
  paymentsChoice,
  paysInParts,
  planChoice,
  SUMS_INSURED,
} from '../../shared/price-choices';
import { COVERS } from '../covers';
import { DevazuPolicyModel } from '../devazu.model';
import { EXISTING_DISEASES, setTopUp } from './top-up.rules';

export const PLAN_CHOICE = planChoice(COVERS);
export const SUM_CHOICE: PricedChoice<DevazuPolicyModel, number> = choiceForField(
  'sumInsured',
  SUMS_INSURED,
);

/** Paying in parts also rules out the top-up: back at one payment, it is as it was. */
export function paymentsChoiceWithTopUp(): PricedChoice<DevazuPolicyModel> {
  const choice = paymentsChoice();
  let topUpBefore = '';
  let hadDiseases = false;
  return {
    ...choice,
    choose: (record, option) => {
      const { calculatePremiumData: data, isVTUOpted } = record;
      if (!paysInParts(record)) {
        topUpBefore = isVTUOpted === 'Yes' ? String(data.vtuSumInsured) : '';
        hadDiseases = EXISTING_DISEASES.isOn(record);
      } else if (option === '1' && topUpBefore) {
        setTopUp(record, topUpBefore);
        EXISTING_DISEASES.setOn(record, hadDiseases);
      }
      choice.choose(record, option);
    },
  };
}
