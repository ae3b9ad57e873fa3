/*
 * Holds who may be insured together under one Kinfold policy, and from what age. The relations and
 * head counts are plain data, whereas the age limits depend on the relation.
 */
import { ADULT_AGE_LIMITS, AgeLimits } from '../../common/people/ages';
import { isChild } from '../../common/people/relations';

export const FAMILY_RULES = {
  hint: 'At least 2 people, including up to 10 children',
  relations: [
    'Self',
    'Spouse',
    'Son',
    'Daughter',
    'Son in Law',
    'Daughter in Law',
    'Father',
    'Mother',
    'Father in Law',
    'Mother in Law',
    'Brother',
    'Sister',
    'Brother in Law',
    'Sister in Law',
    'Niece',
    'Nephew',
    'Cousin',
    'Uncle',
    'Aunt',
    'Grandfather',
    'Grandmother',
    'Granddaughter',
    'Grandson',
    'Employer',
    'Employee',
    'Legal Guardian',
    'Others',
  ],
  minPeople: 2,
  tooFew: 'Invalid no of insureds, Please select min of 2 insureds.',
  maxChildren: 10,
};

/**
 * The number and both texts state the same 90 days, so change them together.
 */
const CHILD_AGE_LIMITS: AgeLimits = {
  minAgeInDays: 90,
  hint: '90 days or older',
  tooYoungText: 'Children must be at least 90 days old',
};

/**
 * `isChild` decides, not the list above: a relation it does not count as a child gets the adult
 * limits.
 */
export function getAgeLimits(relation: string): AgeLimits {
  return isChild(relation) ? CHILD_AGE_LIMITS : ADULT_AGE_LIMITS;
}
