import { AgeLimits } from '../../common/people/ages';
import { Family } from '../../common/people/family.rules';
import { CLOSEST_FAMILY, floaterProblemMessage } from '../shared/family';

/** Who can be insured together. */
export interface FamilyRules {
  relations: readonly string[];
  maxChildren: number;
  eldestAges?: AgeLimits;
  /** Why these can't be insured together; '' when they can. */
  problemText(family: Family, coverage?: string): string;
}

export const FAMILY_RULES: FamilyRules = {
  relations: [...CLOSEST_FAMILY, 'Others'],
  maxChildren: 4,
  problemText: (family, coverage) => floaterProblemMessage(family, /in Law|Others/, coverage),
};
