import { AgeLimits } from '../../common/people/ages';
import { isChild } from '../../common/people/relations';

/** Who can be insured together with the proposer, who always is. */
export const FAMILY = {
  hint: 'The proposer is always insured. Up to 4 children',
  relations: ['Spouse', 'Son', 'Daughter'],
  maxChildren: 4,
};

export const WITH_PARENTS: typeof FAMILY = {
  ...FAMILY,
  relations: [...FAMILY.relations, 'Father', 'Mother', 'Father in Law', 'Mother in Law'],
};

const ADULT: AgeLimits = {
  fromYears: 18,
  toBirthday: 71,
  hint: '18 to 71 years old',
  tooYoung: 'An adult must be at least 18 years old',
  tooOld: 'An adult can be at most 71 years old',
};
const CHILD: AgeLimits = {
  fromDays: 91,
  toBirthday: 26,
  hint: '91 days to 26 years old',
  tooYoung: 'A child must be at least 91 days old',
  tooOld: 'A child can be at most 26 years old',
};

/** Birthdays included. */
export function ageLimits(relation: string): AgeLimits {
  return isChild(relation) ? CHILD : ADULT;
}
