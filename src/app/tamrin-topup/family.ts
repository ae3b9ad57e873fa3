import { Family } from '../common/people/family.rules';
import { FAMILY as AT_BANKS } from '../health/family';

/** Who can be insured together. Their ages are those of all banks. */
export const FAMILY = {
  ...AT_BANKS,
  hint: 'Up to 2 children. Parents can’t be covered',
  problem: (family: Family) => {
    const isAlone = family.length > 1 && !family.includes('Self') && family[0] === 'Spouse';
    return (
      AT_BANKS.problem(family) || (isAlone ? 'Children can be covered only together with you' : '')
    );
  },
};
