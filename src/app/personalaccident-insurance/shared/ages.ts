import { AgeLimits } from '../../common/people/ages';
import { isChild } from '../../common/people/relations';

const ADULT: AgeLimits = {
  fromYears: 18,
  toBirthday: 71,
  hint: '18 to 71 years old',
  tooYoung: 'An adult must be at least 18 years old',
  tooOld: 'An adult can be at most 71 years old',
};
const CHILD: AgeLimits = {
  fromDays: 91,
  toBirthday: 26,
  hint: '91 days to 26 years old',
  tooYoung: 'A child must be at least 91 days old',
  tooOld: 'A child can be at most 26 years old',
};

/** Who can be insured, birthdays included. */
export function agesOf(relation: string): AgeLimits {
  return isChild(relation) ? CHILD : ADULT;
}
