import { Family } from '../../common/people/family.rules';
import { CLOSEST_FAMILY, getFloaterErrorText } from '../shared/family';

export const FAMILY_RULES = {
  relations: [...CLOSEST_FAMILY, 'Others'],
  maxChildren: 4,
  eldestAgeLimits: {
    minAgeInYears: 18,
    maxAgeInYears: 65,
    hint: '18 to 65 years old',
    tooYoungText: 'Eldest member Date of Birth should be between 18 and 65 Years',
  },
  /** Returns why these people can't be insured together, or '' if they can. */
  findFamilyProblem: (family: Family, coverage?: string) =>
    getFloaterErrorText(family, /Father|Mother|Others/, coverage),
};
