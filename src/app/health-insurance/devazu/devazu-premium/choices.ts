import { PricedChoice } from '../../../common/quote/priced-choice';
import {
  choiceOf,
  paymentsChoice,
  paysInParts,
  planChoice,
  SUMS_INSURED,
} from '../../shared/price-choices';
import { COVERS } from '../covers';
import { DevazuPolicyModel } from '../devazu.model';
import { bringBackTopUp, EXISTING_DISEASES } from './top-up.rules';

export const PLAN = planChoice(COVERS);
export const SUM: PricedChoice<DevazuPolicyModel, number> = choiceOf('sumInsured', SUMS_INSURED);

/** Paying in parts also rules out the top-up: back at one payment, it is as it was. */
export function payments(): PricedChoice<DevazuPolicyModel> {
  const payments = paymentsChoice();
  let topUp = '';
  let withDiseases = false;
  return {
    ...payments,
    choose: (record, option) => {
      const { calculatePremiumData: data, isVTUOpted } = record;
      if (!paysInParts(record)) {
        topUp = isVTUOpted === 'Yes' ? String(data.vtuSumInsured) : '';
        withDiseases = EXISTING_DISEASES.isOn(record);
      } else if (option === '1' && topUp) {
        bringBackTopUp(record, topUp);
        EXISTING_DISEASES.turn(record, withDiseases);
      }
      payments.choose(record, option);
    },
  };
}
