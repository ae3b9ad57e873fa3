/*
 * Extends the bank's family rules with a hint and a check that refuses a spouse with children but
 * without the employee.
 */
import { Family } from '../common/people/family.rules';
import { FAMILY_RULES as BANK_FAMILY_RULES } from '../health/family';

export const FAMILY_RULES = {
  ...BANK_FAMILY_RULES,
  hint: 'Up to 2 children. Parents can’t be covered',
  findTamrinFamilyProblem: (family: Family) => {
    // A spouse alone passes, because the length is 1. The check expects the spouse to come first
    // in the list.
    const lacksEmployee = family.length > 1 && !family.includes('Self') && family[0] === 'Spouse';
    return (
      BANK_FAMILY_RULES.findFamilyProblem(family) ||
      (lacksEmployee ? 'Children can be covered only together with you' : '')
    );
  },
};
