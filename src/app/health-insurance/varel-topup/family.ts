import { AgeLimits } from '../../common/people/ages';
import { Family } from '../../common/people/family.rules';
import { CLOSEST_FAMILY, getFloaterErrorText } from '../shared/family';

export interface FamilyRules {
  relations: readonly string[];
  maxChildren: number;
  eldestAgeLimits?: AgeLimits;
  /** Returns why these people can't be insured together, or '' if they can. */
  findFamilyProblem(family: Family, coverage?: string): string;
}

export const FAMILY_RULES: FamilyRules = {
  relations: [...CLOSEST_FAMILY, 'Others'],
  maxChildren: 4,
  findFamilyProblem: (family, coverage) => getFloaterErrorText(family, /in Law|Others/, coverage),
};
