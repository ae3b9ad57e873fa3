import { AgeLimits } from '../../common/people/ages';
import { Family } from '../../common/people/family.rules';
import { CLOSEST_FAMILY, familyProblem } from '../shared/family';

/** Who can be insured together. */
export interface FamilyRules {
  relations: readonly string[];
  maxChildren: number;
  eldestAges?: AgeLimits;
  /** Why these can't be insured together; '' when they can. */
  problem(family: Family, coverage?: string): string;
}

export const FAMILY: FamilyRules = {
  relations: [...CLOSEST_FAMILY, 'Others'],
  maxChildren: 4,
  problem: (family, coverage) => familyProblem(family, /in Law|Others/, coverage),
};
