import { ADULT_AGE_LIMITS, AgeLimits } from '../common/people/ages';
import { CHILD_RELATIONS, isChild } from '../common/people/relations';

export interface FamilyRules {
  hint: string;
  initialRelations: readonly string[];
  addableRelations: readonly string[];
  /** Relationships that more than one insured person can have. */
  relationsWithCounter: readonly string[];
  maxChildren: number;
  maxPeople: number;
  /** Whether a Ruvivo staff address is accepted as the customer's e-mail address. */
  acceptsStaffEmail?: true;
}

const ONE_PERSON_RELATIONS = ['Spouse', 'Father', 'Mother', 'Father in Law', 'Mother in Law'];
const OTHER_RELATIONS = [
  'Son in Law',
  'Daughter in Law',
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
  'Employee',
  'Others',
];

export const FAMILY_RULES: FamilyRules = {
  hint: 'The proposer is always insured. You can add up to 10 children',
  initialRelations: ['Self'],
  addableRelations: [
    ...ONE_PERSON_RELATIONS,
    ...CHILD_RELATIONS,
    ...OTHER_RELATIONS,
    'Employer',
    'Legal Guardian',
  ],
  relationsWithCounter: CHILD_RELATIONS,
  maxChildren: 10,
  maxPeople: Infinity,
};

/** Rules for groups, such as the employees of a company. The proposer needn't be insured. */
export const GROUP_RULES: FamilyRules = {
  hint: 'Up to 99 people',
  initialRelations: [],
  addableRelations: ['Self', ...ONE_PERSON_RELATIONS, ...CHILD_RELATIONS, ...OTHER_RELATIONS],
  relationsWithCounter: [...CHILD_RELATIONS, ...OTHER_RELATIONS],
  maxChildren: Infinity,
  maxPeople: 99,
  acceptsStaffEmail: true,
};

const CHILD_AGE_LIMITS: AgeLimits = {
  minAgeInDays: 90,
  hint: '90 days or older',
  tooYoungText: 'Children must be at least 90 days old',
};

/** Relatives who can be children or adults. They must be 90 days old, and have no maximum age. */
const CHILD_OR_ADULT_RELATIONS = [
  'Brother',
  'Sister',
  'Niece',
  'Nephew',
  'Granddaughter',
  'Grandson',
];

export function getAgeLimits(relation: string): AgeLimits {
  return isChild(relation) || CHILD_OR_ADULT_RELATIONS.includes(relation)
    ? CHILD_AGE_LIMITS
    : ADULT_AGE_LIMITS;
}
