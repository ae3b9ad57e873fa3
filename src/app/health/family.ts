/*
 * Defines who can be insured together in the banks' edition and at what ages, with one set of
 * limits for the eldest member and others chosen for each person by relation.
 */
import { AgeLimits } from '../common/people/ages';
import { isChild } from '../common/people/relations';
import { FamilyRules } from '../health-insurance/varel-topup/family';

export const FAMILY_RULES: FamilyRules = {
  relations: ['Self', 'Spouse', 'Son', 'Daughter'],
  maxChildren: 2,
  eldestAgeLimits: {
    minAgeInYears: 18,
    maxAgeInYears: 64,
    hint: '18 to 64 years old',
    tooYoungText: 'Eldest member Date of Birth should be between 18 and 65 Years',
  },
  // An empty family gives no problem text. For example, Son alone is refused, but Spouse with Son
  // passes.
  findFamilyProblem: (family) => {
    const hasAdult = family.includes('Self') || family.includes('Spouse');
    return !family.length || hasAdult ? '' : 'Choose at least one adult';
  },
};

/**
 * Someone a day before their 65th birthday is still 64 in whole years, so this bound matches
 * `maxAgeInYears: 64` above.
 */
const ADULT_AGE_LIMITS: AgeLimits = {
  minAgeInYears: 18,
  acceptedUntilBirthday: 65,
  hint: '18 to 64 years old',
  tooYoungText: 'Adults must be at least 18 years old',
  tooOldText: 'Adults can join until their 65th birthday',
};
const CHILD_AGE_LIMITS: AgeLimits = {
  minAgeInDays: 91,
  acceptedUntilBirthday: 25,
  hint: '91 days to 25 years old',
  tooYoungText: 'Children must be at least 91 days old',
  tooOldText: 'Children can join until their 25th birthday',
};

/**
 * A relation that `isChild` doesn't recognise gets the adult limits.
 */
export function getAgeLimits(relation: string): AgeLimits {
  return isChild(relation) ? CHILD_AGE_LIMITS : ADULT_AGE_LIMITS;
}
