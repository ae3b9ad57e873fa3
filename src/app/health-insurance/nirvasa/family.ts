/*
 * Sets who can be insured with Nirvasa and at what age.
 */
import { ADULT_AGE_LIMITS, AgeLimits, ANY_AGE } from '../../common/people/ages';
import { isChild } from '../../common/people/relations';
import { CLOSEST_FAMILY } from '../shared/family';

/**
 * 'Self' can't be selected because the proposer is always included. The number in `hint` must
 * match `maxChildren`.
 */
export const FAMILY_RULES = {
  hint: 'The proposer is always insured. You can add up to 10 children',
  relations: CLOSEST_FAMILY.filter((relation) => relation !== 'Self'),
  maxChildren: 10,
};

export function getAgeLimits(relation: string): AgeLimits {
  return isChild(relation) ? ANY_AGE : ADULT_AGE_LIMITS;
}
