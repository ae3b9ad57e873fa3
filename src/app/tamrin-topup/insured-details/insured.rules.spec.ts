/*
 * Checks the family and health entries of the insured-details page against a real record, without
 * rendering a page. Two tests follow people who are removed, added or re-dated, and check that
 * answers and illnesses stay with the right person. Two more check who is reported as lacking
 * health answers, and the last checks the age limits around a birthday. People are matched by ID,
 * such as `Son 21/06/2012`, so the keys and the `who` lists in the data have to agree.
 */
import { addDays } from 'date-fns';
import { parseDate } from '../../common/fields/dates';
import { newIllness } from '../../common/medical/medical.rules';
import { getAgeErrorText } from '../../common/people/ages';
import { createPeopleForm } from '../../common/proposal/insured-person.form';
import { getAgeLimits } from '../../health/family';
import { LifestyleDetails } from '../../health-insurance/shared/health.model';
import { newBankTopUpInsured, newBankTopUpRecord } from '../../health/health.model';
import { BANK_HEALTH } from '../../health/questions';
import {
  getAnswerEntriesForPeople,
  applyFamilyEntries,
  findMembersWithoutAnswers,
  collectRemovedPeople,
  markAsEmployeeSale,
} from './insured.rules';

/**
 * `who` holds person IDs. A “Yes” without any ID stands for a question whose person is still to be
 * chosen.
 */
const entry = (answer: 'Yes' | 'No', ...who: string[]) => ({ answer, who, amounts: {} });

const nobody = { relationshipWithProposer: '', firstName: '', lastName: '' };

it('removes the “Yes” of a person who leaves the family, and restores it when the person comes back', () => {
  const answerNames = ['alcohol', 'smoking', 'narcotics'];
  const sections = [{ heading: '', questions: answerNames.map((answer) => ({ ask: '', answer })) }];
  const people = { Self: nobody, Spouse: nobody };
  const before = {
    alcohol: entry('Yes', 'Spouse'),
    smoking: entry('Yes', 'Self', 'Spouse'),
    narcotics: entry('Yes'), // no person is chosen yet
  };
  // The spouse has left, so `alcohol` has nobody and becomes “No”, while `smoking` keeps only
  // Self. `narcotics` stays “Yes”, because it had no person before the removal either.
  const answers = getAnswerEntriesForPeople(sections, ['Self'], { answers: before, left: {} });
  expect(answers).toEqual({
    alcohol: entry('No'),
    smoking: entry('Yes', 'Self'),
    narcotics: entry('Yes'),
  });
  // Built from `before`, not from the reduced `answers`, because the spouse's “Yes” exists only
  // there.
  const left = collectRemovedPeople(['Self'], { answers: before, left: {}, people });
  expect(getAnswerEntriesForPeople(sections, ['Self', 'Spouse'], { answers, left })).toEqual(
    before,
  );
});

it('applies answers and illnesses to the right son after another one was removed', () => {
  const person = (relationshipWithProposer: string, dateOfBirth: string) => ({
    ...{ relationshipWithProposer, dateOfBirth, firstName: 'Kabir', lastName: 'Mehta' },
  });
  const record = newBankTopUpRecord();
  markAsEmployeeSale(record);
  // The sons differ only in birth year and illness, so a mix-up between them shows in the result.
  const known = ['2010', '2012'].map((year, at) => ({
    ...{ ...newBankTopUpInsured('Son'), ...person('Son', `21/06/${year}`) },
    additionMedicalDetails: [{ ...newIllness(), nameOfIllness: ['Asthma', 'Epilepsy'][at] }],
  }));
  // The son born in 2010 is gone. The second son keeps the ID with his old date although the form
  // now says 21/07/2012, and `Son 3` matches nobody in `known`, so he starts without illnesses.
  const entries = {
    family: ['Self', 'Son', 'Son'],
    people: {
      Self: person('Self', '14/03/1978'),
      'Son 21/06/2012': person('Son', '21/07/2012'),
      'Son 3': person('Son', '21/06/2014'),
    },
    answers: { medicalQuestionOne: entry('Yes', 'Son 21/06/2012') },
    place: { city: 'Pune', state: 'Maharashtra' },
    panNumber: '',
  };
  // Applying the same entries twice has to give the same result, although the first pass has
  // already changed the record.
  for (const press of ['refused', 'accepted']) {
    applyFamilyEntries(record, entries, known);
    const answersAndIllnesses = record.insuredDetailsData.map((one) => [
      one.medicalDetails?.medicalQuestionOne,
      one.additionMedicalDetails?.map(({ nameOfIllness }) => nameOfIllness),
    ]);
    expect(answersAndIllnesses, press).toEqual([
      ['No', []],
      ['Yes', ['Epilepsy', '']], // an empty row, because the new “Yes” can be about another illness
      ['No', []],
    ]);
  }
});

it('finds the person who joined a family that has answered, with the name from the form', () => {
  const record = newBankTopUpRecord();
  markAsEmployeeSale(record);
  const family = ['Self', 'Son'].map(newBankTopUpInsured);
  const form = (members: typeof family) =>
    createPeopleForm(members, { askedFields: [], getAgeLimits });
  record.insuredDetailsData = family;
  // Nobody has answered yet, so nobody is reported.
  expect(findMembersWithoutAnswers(record, form(family))).toEqual([]);
  BANK_HEALTH.applyAnswers(record, BANK_HEALTH.people(record));
  const isha = { ...newBankTopUpInsured('Daughter'), firstName: 'Isha' };
  expect(findMembersWithoutAnswers(record, form([...family, isha]))).toMatchObject([
    { name: 'Isha' },
  ]);
});

it('warns of the default “No” for a person for whom the saved quote has only habits', () => {
  const record = newBankTopUpRecord();
  markAsEmployeeSale(record, 'Arvind');
  // `alcohol` doesn't count as an answer here, and `smoking` alone leaves the other questions
  // open.
  const lifestyleDetails = { alcohol: 'No', smoking: 'No' } as LifestyleDetails;
  record.insuredDetailsData = [{ ...newBankTopUpInsured('Self'), lifestyleDetails }];
  const people = createPeopleForm(record.insuredDetailsData, {
    askedFields: [],
    getAgeLimits,
  });
  expect(findMembersWithoutAnswers(record, people)).toHaveLength(1);
});

// Self is accepted up to the 65th birthday and Son up to the 25th, both inclusive. Someone born on
// 29/02/1964 has that birthday on 01/03/2029, as 2029 has no 29 February.
it.each([
  ['Self', '15/06/1961', '15/06/2026'],
  ['Son', '15/06/2001', '15/06/2026'],
  ['Self', '28/02/1963', '28/02/2028'], // the next day is 29 February
  ['Self', '29/02/1964', '01/03/2029'],
])('accepts %s, born on %s, up to the birthday on %s', (relation, birthDate, birthday) => {
  const problemOn = (day: Date) => getAgeErrorText(getAgeLimits(relation), birthDate, day);
  expect(problemOn(parseDate(birthday))).toBe('');
  expect(problemOn(addDays(parseDate(birthday), 1))).toContain('can join until');
});
