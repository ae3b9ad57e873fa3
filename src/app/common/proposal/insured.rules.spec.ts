import { peopleOf } from '../people/relations';
import {
  ageProblem,
  bodyMeasures,
  Covered,
  coverProblem,
  eldestProblems,
  enterInsured,
  entriesOf,
  Insured,
} from './insured.rules';

const TODAY = new Date(2026, 5, 15);

const member = (changes: Partial<Insured & Covered>): Insured & Partial<Covered> => ({
  relationshipWithProposer: 'Self',
  firstName: 'Asha',
  lastName: 'Rao',
  dateOfBirth: '14/03/1978',
  gender: 'Female',
  ...changes,
});

it.each([
  ['5', '7', '70', 170, '24'],
  ['5', '10', '70', 178, '22'],
  ['6', '3', '90', 191, '25'],
  ['2', '1', '12', 64, '29'],
  ['5', '3', '64', 160, '25'],
])('%s ft %s in and %s kg are %i cm with an index of %s', (feet, inches, weight, height, bmi) => {
  expect(bodyMeasures(feet, inches, weight)).toEqual({ height, bmi });
});

it.each([
  ['an adult who turns 18 today', false, '15/06/2008', ''],
  ['an adult who turns 18 tomorrow', false, '16/06/2008', 'at least 18'],
  ['a child of 91 days', true, '16/03/2026', ''],
  ['a child of 90 days', true, '17/03/2026', 'at least 91 days'],
  ['a child the day before turning 26', true, '16/06/2000', ''],
  ['a child of 26', true, '15/06/2000', 'at most 25'],
  ['a date that is half typed', true, '15/06', ''],
])('judges the age of %s', (_, child, birthDate, problem) => {
  expect(ageProblem(child, birthDate, TODAY)).toContain(problem);
  expect(!ageProblem(child, birthDate, TODAY)).toBe(!problem);
});

it.each([
  ['the eldest and a younger one', ['14/03/1978', '02/11/1981'], ''],
  ['somebody older', ['14/03/1978', '13/03/1978', '01/01/1970'], 'B dob is greater than Elder'],
  [
    'only younger ones',
    ['15/03/1978'],
    'Elder Member Dob does not match with any of the insureds.',
  ],
])('checks %s against the birth date that the price is for', (_, births, problem) => {
  const members = births.map((dateOfBirth, i) => member({ firstName: 'abc'[i], dateOfBirth }));
  expect(eldestProblems(members, '14/03/1978')[0] ?? '').toContain(problem);
});

it.each([
  ['', 0, 'please select date of birth before selection of addon cover'],
  ['16/06/2008', 0, 'Minimum 18 years to be allowed to obtain HealthCover'],
  ['15/06/2008', 2, 'only 2 persons are allowed to obtain addon covers'],
  ['15/06/2008', 1, ''],
])('lets somebody born on "%s" take the cover beside %i others: "%s"', (birth, taken, problem) => {
  expect(coverProblem(birth, taken, TODAY)).toBe(problem);
});

it('calls people by their first name, or by relation, and never two alike', () => {
  const family = [
    ['Self', 'Ravi'],
    ['Son', ''],
    ['Son', ''],
    ['Father', 'Ravi '],
    ['Nice', 'Uma'],
  ].map(([relationshipWithProposer, firstName]) => ({ relationshipWithProposer, firstName }));
  expect(peopleOf(family)).toEqual([
    { id: 'Self', name: 'Ravi (Self)' },
    { id: 'Son', name: 'Son' },
    { id: 'Son 2', name: 'Son 2' },
    { id: 'Father', name: 'Ravi (Father)' },
    { id: 'Niece', name: 'Uma' },
  ]);
});

it.each([
  ['', '.'],
  ['.', ' '],
  [' Rao ', 'Rao'],
])('stores the last name "%s" as "%s"', (typed, stored) => {
  const asha = member({ lastName: typed });
  enterInsured(asha, entriesOf(asha, 0));
  expect(asha.lastName).toBe(stored);
});

it.each([
  ['the first person', 0, '', '14/03/1978'],
  ['a person without a name', 1, '', ''],
  ['a person with a name', 1, 'Asha', '14/03/1978'],
])('shows the birth date of %s only when it is known', (_, at, firstName, shown) => {
  expect(entriesOf(member({ firstName }), at).dateOfBirth).toBe(shown);
});

it('gives the wellness cover only to somebody of age, in products that have it', () => {
  const covered = (dateOfBirth: string, hasWellness: boolean) => {
    const son = member({ relationshipWithProposer: 'Son', dateOfBirth });
    enterInsured(
      son,
      { ...entriesOf(son, 1), wellness: true, mobileNumber: '9822014321' },
      hasWellness,
    );
    return [son.isHealthNWellnessBenefitCoverageSelected, son.mobileNumber, son.insuredType];
  };
  expect(covered('01/01/2003', true)).toEqual(['Yes', '9822014321', 'Child']);
  expect(covered('01/01/2020', true)).toEqual(['No', '', 'Child']);
  expect(covered('01/01/2003', false)).toEqual([undefined, undefined, 'Child']);
});
