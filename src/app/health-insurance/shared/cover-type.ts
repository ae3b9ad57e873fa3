import { Family } from '../../common/people/family.rules';
import { isChild, relationInWords } from '../../common/people/relations';
import { HealthPolicyRecord } from './health.model';

/** With a floater the family shares one sum insured. */
export const FLOATER = 'Family Floater';
export const INDIVIDUAL = 'Individual';

/** A health policy, as far as it tells what is insured. Not every product knows the last two. */
export type Insuring = Pick<HealthPolicyRecord, 'insuredDetailsData'> & {
  calculatePremiumData: HealthPolicyRecord['calculatePremiumData'] & {
    coverageType?: string;
    deductibleAmount?: string;
  };
};

/** For whom the sum insured is. There is nothing to tell of one person's, nor where nobody knows it. */
export function whoseSum({ calculatePremiumData, insuredDetailsData }: Insuring): string {
  const { coverageType } = calculatePremiumData;
  if (!coverageType || insuredDetailsData.length < 2) return '';
  return coverageType === INDIVIDUAL ? 'for each person' : 'for the whole family';
}

/** Beside the sum, while it is chosen. */
export function sumHint(record: Insuring): string {
  return ['The most that is paid out in a year', whoseSum(record)].filter(Boolean).join(', ');
}

const COUPLES = [
  ['Self', 'Spouse'],
  ['Father', 'Mother'],
  ['Father in Law', 'Mother in Law'],
];

/** Who can't be insured together; '' when all can. `childless`: those who share no sum with children. */
export function familyProblem(family: Family, childless: RegExp, coverage = FLOATER): string {
  const adults = family.filter((relation) => !isChild(relation));
  const [first] = adults;
  const hasChildren = family.some(isChild);
  if (!first) return hasChildren ? 'Choose at least one adult' : '';
  if (coverage !== FLOATER) return '';
  const apart = `or choose the cover type “${INDIVIDUAL}”`;
  const couple = coupleOf(first);
  const odd = adults.find((relation) => !couple.includes(relation));
  if (odd) {
    const either = eitherOf(
      [couple, coupleOf(odd)].map((one) => adults.filter((adult) => one.includes(adult))),
    );
    return `A family floater is for one couple: leave out ${either}, ${apart}`;
  }
  return hasChildren && childless.test(first)
    ? `No children can be insured along with ${relationInWords(first).toLowerCase()}: leave them out, ${apart}`
    : '';
}

function coupleOf(relation: string): readonly string[] {
  return COUPLES.find((one) => one.includes(relation)) ?? [relation];
}

/** "self or mother"; "mother, or self and spouse" */
function eitherOf(couples: Family[]): string {
  const inWords = couples
    .sort((one, other) => one.length - other.length)
    .map((couple) => couple.map((one) => relationInWords(one).toLowerCase()).join(' and '));
  return inWords.join(couples.some(({ length }) => length > 1) ? ', or ' : ' or ');
}
