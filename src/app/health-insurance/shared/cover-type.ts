import { Family } from '../../common/people/family.rules';
import { isChild, relationInWords } from '../../common/people/relations';

/** With a floater the family shares one sum insured. */
export const FLOATER = 'Family Floater';
export const INDIVIDUAL = 'Individual';

const COUPLES = [
  ['Self', 'Spouse'],
  ['Father', 'Mother'],
  ['Father in Law', 'Mother in Law'],
];

/** Who can't be insured together; '' when all can. `childless`: with whom children don't share a sum insured. */
export function familyProblem(family: Family, childless: RegExp, coverage = FLOATER): string {
  const [first, ...others] = family.filter((relation) => !isChild(relation));
  const hasChildren = family.some(isChild);
  if (!first) return hasChildren ? 'Choose at least one adult' : '';
  if (coverage !== FLOATER) return '';
  const apart = `or choose the cover type “${INDIVIDUAL}”`;
  const couple = COUPLES.find((one) => one.includes(first)) ?? [first];
  const odd = others.find((relation) => !couple.includes(relation));
  if (odd) {
    const [one, other] = [first, odd].map((relation) => relationInWords(relation).toLowerCase());
    return `A family floater is for one couple: leave out ${one} or ${other}, ${apart}`;
  }
  return hasChildren && childless.test(first)
    ? `No children can be insured along with ${relationInWords(first).toLowerCase()}: leave them out, ${apart}`
    : '';
}
