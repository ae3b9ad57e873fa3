import { ADULT_AGES, AgeLimits } from '../../common/people/ages';
import { Family } from '../../common/people/family.rules';
import { isChild, relationInWords } from '../../common/people/relations';
import { FLOATER, INDIVIDUAL } from './cover-type';

/** Whom every health product insures. */
export const CLOSEST_FAMILY = [
  'Self',
  'Spouse',
  'Son',
  'Daughter',
  'Father',
  'Mother',
  'Father in Law',
  'Mother in Law',
];

const CHILD: AgeLimits = {
  fromDays: 91,
  toYears: 25,
  hint: 'Up to 25 years old',
  tooYoung: 'Children must be at least 91 days old',
  tooOld: 'Children must be 25 or younger to be covered',
};

/** As most health products have it. */
export function ageLimits(relation: string): AgeLimits {
  return isChild(relation) ? CHILD : ADULT_AGES;
}

const COUPLES = [
  ['Self', 'Spouse'],
  ['Father', 'Mother'],
  ['Father in Law', 'Mother in Law'],
];

/**
 * Who can't share a sum insured; '' when all can. Nobody shares it alone, so that a grown child can have a cover, too.
 * `childlessRelations`: those who share none with children.
 */
export function familyProblem(
  family: Family,
  childlessRelations: RegExp,
  coverage?: string,
): string {
  if (family.length < 2 || coverage !== FLOATER) return '';
  const alternative = `or choose the cover type “${INDIVIDUAL}”`;
  const adults = family.filter((relation) => !isChild(relation));
  const [firstAdult] = adults;
  if (!firstAdult) return `Choose at least one adult, ${alternative}`;
  const couple = coupleOf(firstAdult);
  const otherAdult = adults.find((relation) => !couple.includes(relation));
  if (otherAdult) {
    const eitherInWords = couplesInWords(
      [couple, coupleOf(otherAdult)].map((one) => adults.filter((adult) => one.includes(adult))),
    );
    return `A family floater covers only one couple. Remove ${eitherInWords}, ${alternative}`;
  }
  return family.some(isChild) && childlessRelations.test(firstAdult)
    ? `Children can’t be insured together with ${relationInWords(firstAdult).toLowerCase()}. Remove the children, ${alternative}`
    : '';
}

function coupleOf(relation: string): readonly string[] {
  return COUPLES.find((one) => one.includes(relation)) ?? [relation];
}

/** "self or mother"; "mother, or self and spouse" */
function couplesInWords(couples: Family[]): string {
  const inWords = couples
    .sort((one, other) => one.length - other.length)
    .map((couple) => couple.map((one) => relationInWords(one).toLowerCase()).join(' and '));
  return inWords.join(couples.some(({ length }) => length > 1) ? ', or ' : ' or ');
}
