import { AgeLimits } from '../../common/people/ages';
import { Family } from '../../common/people/family.rules';
import { FLOATER } from '../shared/cover-type';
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
  // Nobody shares a cover alone, so that a grown child can have one, too.
  problem: (family, coverage) =>
    family.length > 1 && coverage === FLOATER ? familyProblem(family, /in Law|Others/) : '',
};
