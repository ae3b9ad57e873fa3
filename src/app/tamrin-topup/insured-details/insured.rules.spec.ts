import { subDays, subYears } from 'date-fns';
import { toText } from '../../common/fields/dates';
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
  ['Self', 65],
  ['Son', 25],
])('takes %s until the birthday with %i years, that day included', (relation, years) => {
  const today = new Date();
  const problemOn = (birth: Date) =>
    ageProblem(BANKS_EDITION.people!.ageLimits!(relation), toText(birth), today);
  const birthday = subYears(today, years);
  expect(problemOn(birthday)).toBe('');
  expect(problemOn(subDays(birthday, 1))).toContain('can join until');
});
