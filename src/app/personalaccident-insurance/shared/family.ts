import { AgeLimits } from '../../common/people/ages';
import { isChild } from '../../common/people/relations';

export const FAMILY_RULES = {
  hint: 'The proposer is always insured. You can add up to 4 children',
  relations: ['Spouse', 'Son', 'Daughter'],
  maxChildren: 4,
};

export const FAMILY_WITH_PARENTS: typeof FAMILY_RULES = {
  ...FAMILY_RULES,
  relations: [...FAMILY_RULES.relations, 'Father', 'Mother', 'Father in Law', 'Mother in Law'],
};

const ADULT_AGE_LIMITS: AgeLimits = {
  minAgeInYears: 18,
  acceptedUntilBirthday: 71,
  hint: '18 to 71 years old',
  tooYoungText: 'Adults must be at least 18 years old',
  tooOldText: 'Adults must be 71 or younger to be covered',
};
const CHILD_AGE_LIMITS: AgeLimits = {
  minAgeInDays: 91,
  acceptedUntilBirthday: 26,
  hint: '91 days to 26 years old',
  tooYoungText: 'Children must be at least 91 days old',
  tooOldText: 'Children must be 26 or younger to be covered',
};

export function getAgeLimitsForRelation(relation: string): AgeLimits {
  return isChild(relation) ? CHILD_AGE_LIMITS : ADULT_AGE_LIMITS;
}
