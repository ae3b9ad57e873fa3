import { PricedChoice, Term } from '../../../common/quote/priced-choice';
import { DevazuPolicyModel, PLANS, SUMS_INSURED } from '../devazu.model';
import { choosePlan, terms } from './premium.rules';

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
  choose: choosePlan,
};
export const SUM = choice('sumInsured', () => SUMS_INSURED);
export const TERM: PricedChoice<DevazuPolicyModel, Term> = choice('periodOfInsurance', terms);
/** A year */
export const PAYMENTS = choice('installmentTerm', () => ['1', '2', '4', '12']);
