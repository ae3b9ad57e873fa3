import { addDays } from 'date-fns';
import { toDate } from '../../common/fields/dates';
import { ageProblem } from '../../common/people/ages';
import { BANKS_EDITION } from '../../health/banks-edition';
import { answersOf } from './insured.rules';

const entry = (answer: 'Yes' | 'No', ...who: string[]) => ({ answer, who, amounts: {} });

it('takes along the “Yes” of whoever leaves the family, and leaves it to nobody else', () => {
  const before = {
    alcohol: entry('Yes', 'Spouse'),
    smoking: entry('Yes', 'Self', 'Spouse'),
    narcotics: entry('Yes'), // whose it is was not told yet
  };
  expect(answersOf([{ id: 'Self', name: 'Self' }], before)).toEqual({
    alcohol: entry('No'),
    smoking: entry('Yes', 'Self'),
    narcotics: entry('Yes'),
  });
});

it.each([
  ['Self', '15/06/1961', '15/06/2026'],
  ['Son', '15/06/2001', '15/06/2026'],
  ['Self', '28/02/1963', '28/02/2028'], // the next day is 29 February
  ['Self', '29/02/1964', '01/03/2029'],
])('takes %s, born on %s, until the birthday on %s', (relation, birthDate, birthday) => {
  const problemOn = (day: Date) =>
    ageProblem(BANKS_EDITION.people!.ageLimits!(relation), birthDate, day);
  expect(problemOn(toDate(birthday))).toBe('');
  expect(problemOn(addDays(toDate(birthday), 1))).toContain('can join until');
});
