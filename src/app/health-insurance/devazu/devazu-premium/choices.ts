import { PricedChoice, Term } from '../../../common/quote/priced-choice';
import { coversIn, DevazuPolicyModel, PLANS, SUMS_INSURED } from '../devazu.model';
import { buysOneYear, choosePlan, paysInParts, terms } from './premium.rules';
import { addTopUp } from './top-up.rules';

type ChoiceField = 'planType' | 'sumInsured' | 'periodOfInsurance' | 'installmentTerm';

/** A choice that is one field of the record. */
function choice<O>(
  field: ChoiceField,
  options: (record: DevazuPolicyModel) => readonly O[],
): PricedChoice<DevazuPolicyModel, O> {
  return {
    options,
    of: ({ calculatePremiumData }) => calculatePremiumData[field] ?? '',
    choose: ({ calculatePremiumData }, option) => {
      calculatePremiumData[field] = option;
    },
  };
}

export const PLAN: PricedChoice<DevazuPolicyModel> = {
  ...choice('planType', () => PLANS),
  choose: (record, plan) => {
    const before = coversIn(record);
    choosePlan(record, plan);
    const kept = coversIn(record);
    const dropped = before.filter((cover) => !kept.includes(cover));
    return dropped.length ? [`Switched off with the other plan: ${dropped.join(', ')}`] : [];
  },
};
export const SUM = choice('sumInsured', () => SUMS_INSURED);
export const TERM: PricedChoice<DevazuPolicyModel, Term> = choice('periodOfInsurance', terms);

/**
 * How many payments a year. Paying in parts can rule out the longer term and the top-up: back at one
 * payment, both are as they were.
 */
export function payments(): PricedChoice<DevazuPolicyModel> {
  const payments = choice('installmentTerm', () => ['1', '2', '4', '12']);
  let dropped = { years: '', topUp: '' };
  return {
    ...payments,
    choose: (record, option) => {
      const { calculatePremiumData: data, isVTUOpted } = record;
      if (!paysInParts(record)) {
        const topUp = isVTUOpted === 'Yes' ? String(data.vtuSumInsured) : '';
        dropped = { years: data.periodOfInsurance ?? '', topUp };
      } else if (option === '1') {
        if (dropped.years && buysOneYear(record)) data.periodOfInsurance = dropped.years;
        if (dropped.topUp) addTopUp(record, dropped.topUp);
      }
      payments.choose(record, option);
    },
  };
}
