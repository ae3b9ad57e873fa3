import { ADULT, AgeLimits } from '../common/people/ages';
import { CHILDREN, isChild } from '../common/people/relations';

/** Who can be insured together, as a first form has it. */
export interface FamilyRules {
  hint: string;
  /** Who is there from the start, and stays. */
  always: readonly string[];
  /** Who can join them. */
  relations: readonly string[];
  /** Those of whom there can be several. */
  counted: readonly string[];
  maxChildren: number;
  maxPeople: number;
  /** Addresses of Ruvivo's staff will do, too. */
  takesStaff?: true;
}

const ONE_EACH = ['Spouse', 'Father', 'Mother', 'Father in Law', 'Mother in Law'];
const OTHERS = [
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

export const FAMILY: FamilyRules = {
  hint: 'The proposer is always insured. You can add up to 10 children',
  always: ['Self'],
  relations: [...ONE_EACH, ...CHILDREN, ...OTHERS, 'Employer', 'Legal Guardian'],
  counted: CHILDREN,
  maxChildren: 10,
  maxPeople: Infinity,
};

/** For groups such as the people of a company, also without the proposer. */
export const GROUP: FamilyRules = {
  hint: 'Up to 99 people',
  always: [],
  relations: ['Self', ...ONE_EACH, ...CHILDREN, ...OTHERS],
  counted: [...CHILDREN, ...OTHERS],
  maxChildren: Infinity,
  maxPeople: 99,
  takesStaff: true,
};

const CHILD: AgeLimits = {
  fromDays: 90,
  hint: '90 days or older',
  tooYoung: 'Children must be at least 90 days old',
};

/** Who can be of any generation. */
const OF_ANY_AGE = ['Brother', 'Sister', 'Niece', 'Nephew', 'Granddaughter', 'Grandson'];

export function ageLimits(relation: string): AgeLimits {
  return isChild(relation) || OF_ANY_AGE.includes(relation) ? CHILD : ADULT;
}
