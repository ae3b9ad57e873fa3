/*
 * Holds the age limits of insured people and decides whether a family may share one sum insured.
 * The check groups adults into couples, accepts one couple with or without children, and words
 * each refusal so that it names both ways out: removing people or switching to individual cover.
 */
import { ADULT_AGE_LIMITS, AgeLimits } from '../../common/people/ages';
import { Family } from '../../common/people/family.rules';
import { formatRelation, isChild } from '../../common/people/relations';
import { FLOATER, INDIVIDUAL } from './cover-type';

/** Relationships to the proposer that most health products insure. */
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

/**
 * The texts repeat the numbers, so change them together.
 */
const CHILD_AGE_LIMITS: AgeLimits = {
  minAgeInDays: 91,
  maxAgeInYears: 25,
  hint: 'Up to 25 years old',
  tooYoungText: 'Children must be at least 91 days old',
  tooOldText: 'Children must be 25 or younger to be covered',
};

export function getAgeLimits(relation: string): AgeLimits {
  return isChild(relation) ? CHILD_AGE_LIMITS : ADULT_AGE_LIMITS;
}

const COUPLES = [
  ['Self', 'Spouse'],
  ['Father', 'Mother'],
  ['Father in Law', 'Mother in Law'],
];

/**
 * Returns why this family can't share one sum insured, or '' if it can. `relationsIncompatibleWithChildren`:
 * relationships of adults who can't share a sum insured with children.
 */
export function getFloaterErrorText(
  family: Family,
  relationsIncompatibleWithChildren: RegExp,
  coverType?: string,
): string {
  // Products without a cover type pass undefined and so get no error.
  if (family.length < 2 || coverType !== FLOATER) return '';
  const alternativeText = `or choose the cover type “${INDIVIDUAL}”`;
  const adults = family.filter((relation) => !isChild(relation));
  const [firstAdult] = adults;
  if (!firstAdult) return `Choose at least one adult, ${alternativeText}`;
  // The first adult decides which couple the others must belong to. For Self, Spouse and Mother,
  // that is Self and Spouse, and Mother becomes `otherAdult`.
  const couple = getRelationAndPartner(firstAdult);
  const otherAdult = adults.find((relation) => !couple.includes(relation));
  if (otherAdult) {
    // Keeps only partners who are in the family: Mother's group is just Mother if Father isn't
    // insured.
    const couplesText = formatAdultsToRemove(
      [couple, getRelationAndPartner(otherAdult)].map((eitherCouple) =>
        adults.filter((adult) => eitherCouple.includes(adult)),
      ),
    );
    return `A family floater covers only one couple. Remove ${couplesText}, ${alternativeText}`;
  }
  // Only the first adult is tested, so the pattern has to match either partner of a couple. It
  // must not have the g flag, with which `test` would remember its position between calls.
  return family.some(isChild) && relationsIncompatibleWithChildren.test(firstAdult)
    ? `Children can’t be insured together with ${formatRelation(firstAdult).toLowerCase()}. Remove the children, ${alternativeText}`
    : '';
}

/**
 * Somebody outside COUPLES forms a group alone and can't share a floater with any other adult.
 */
function getRelationAndPartner(relation: string): readonly string[] {
  return COUPLES.find((couple) => couple.includes(relation)) ?? [relation];
}

/** Joins the couples with "or", for example "mother, or self and spouse". */
function formatAdultsToRemove(adultGroups: Family[]): string {
  // Puts the smaller group first. `sort` reorders the array it is given, which the caller has just
  // built for this call.
  const groupTexts = adultGroups
    .sort((group, otherGroup) => group.length - otherGroup.length)
    .map((group) => group.map((relation) => formatRelation(relation).toLowerCase()).join(' and '));
  // The comma keeps “or” apart from the “and” within a couple. Two single people need none: “self
  // or mother”.
  return groupTexts.join(adultGroups.some(({ length }) => length > 1) ? ', or ' : ' or ');
}
