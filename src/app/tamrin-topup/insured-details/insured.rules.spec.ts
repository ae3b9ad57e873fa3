import { addDays } from 'date-fns';
import { toDate } from '../../common/fields/dates';
import { ageProblem } from '../../common/people/ages';
import { peopleForm } from '../../common/proposal/insured-person.form';
import { ageLimits } from '../../health/family';
import { newBankInsured, newBankPolicy } from '../../health/health.model';
import { BANK_HEALTH } from '../../health/questions';
import { answersOf, enterInsured, joinedIn, stampEmployee } from './insured.rules';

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

it('enters a "Yes" with the person whom it was about, by the names that the form has for them', () => {
  const person = (relationshipWithProposer: string, dateOfBirth: string) => ({
    ...{ relationshipWithProposer, dateOfBirth, firstName: 'Kabir', lastName: 'Mehta' },
  });
  const record = newBankPolicy();
  stampEmployee(record);
  enterInsured(record, {
    family: ['Self', 'Son', 'Son'],
    people: {
      Self: person('Self', '14/03/1978'),
      Son: person('Son', '21/06/2012'),
      'Son 2': person('Son', '21/06/2014'),
    },
    answers: { medicalQuestionOne: entry('Yes', 'Son 2') },
    place: { city: 'Pune', state: 'Maharashtra' },
    panNumber: '',
  });
  const answers = record.insuredDetailsData.map((one) => one.medicalDetails?.medicalQuestionOne);
  expect(answers).toEqual(['No', 'No', 'Yes']);
});

it('knows who has joined a family that has answered, by the names in the form', () => {
  const record = newBankPolicy();
  stampEmployee(record);
  const family = ['Self', 'Son'].map(newBankInsured);
  const form = (members: typeof family) => peopleForm(members, { asks: [], ageLimits });
  record.insuredDetailsData = family;
  expect(joinedIn(record, form(family))).toEqual([]);
  BANK_HEALTH.enterAnswers(record, BANK_HEALTH.people(record));
  const isha = { ...newBankInsured('Daughter'), firstName: 'Isha' };
  expect(joinedIn(record, form([...family, isha]))).toMatchObject([{ name: 'Isha' }]);
});

it.each([
  ['Self', '15/06/1961', '15/06/2026'],
  ['Son', '15/06/2001', '15/06/2026'],
  ['Self', '28/02/1963', '28/02/2028'], // the next day is 29 February
  ['Self', '29/02/1964', '01/03/2029'],
])('takes %s, born on %s, until the birthday on %s', (relation, birthDate, birthday) => {
  const problemOn = (day: Date) => ageProblem(ageLimits(relation), birthDate, day);
  expect(problemOn(toDate(birthday))).toBe('');
  expect(problemOn(addDays(toDate(birthday), 1))).toContain('can join until');
});
