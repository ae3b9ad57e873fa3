/*
 * Builds a choice that reads and writes one field of the record's price data.
 */
import { Choice } from '../../../common/quote/premium-settings';
import { DevazuPolicyModel } from '../devazu.model';

type ChoiceField = 'planType' | 'sumInsured' | 'periodOfInsurance' | 'installmentTerm';

/** A choice that is one field of the record. */
export function choice<O>(field: ChoiceField, options: readonly O[]): Choice<DevazuPolicyModel, O> {
  return {
    options,
    // An unset field reads as an empty string, so callers never get `undefined`.
    of: ({ calculatePremiumData }) => calculatePremiumData[field] ?? '',
    choose: ({ calculatePremiumData }, option) => {
      calculatePremiumData[field] = option;
    },
  };
}
