/*
 * Checks how health answers travel between the insured people in a record and the entries of the
 * form. The tests build a record, read it with people(), write entries back and then look at the
 * record, the request or the declared questions. Much depends on telling apart a default "No", a
 * cleared answer and a missing one, since the top-up's two questions use all three.
 */
import {
  findPeopleStillToAnswer,
  newIllness,
  questionsOf,
} from '../../common/medical/medical.rules';
import { newInsured, newMedicalDetails } from '../shared/health.model';
import { DEVAZU_HEALTH, listDeclaredHealthQuestions } from './devazu-questions';
import { DevazuInsured, newDevazuInsured, newDevazuRecord } from './devazu.model';
import { toDevazuRequest } from './devazu.product';

it('reads back every answer and illness of each person', () => {
  const record = newDevazuRecord();
  record.isVTUOpted = 'Yes';
  // Two sons show that people are matched by position, not by their relation.
  record.insuredDetailsData = ['Self', 'Son', 'Son'].map(newDevazuInsured);
  const questions = questionsOf(DEVAZU_HEALTH.sections(record));
  const peopleWithAnswers = DEVAZU_HEALTH.people(record).map((person, at) => ({
    ...person,
    answers: Object.fromEntries(
      questions.map(({ answer, amount }, i) => {
        // Gives each question a "Yes" from exactly one of the three people: question 4 goes to
        // person 1, as 4 % 3 = 1. Answers swapped between neighbouring questions or people would
        // fail the comparison.
        const yes = i % 3 === at;
        // The amounts carry the question's and the person's index, so a mix-up is visible. They
        // stay empty after a "No".
        const enteredAmount = { quantity: yes ? `${i}` : '', years: yes ? `${at}` : '' };
        return [answer, { yes, ...(amount && enteredAmount) }];
      }),
    ),
    illnesses: at ? [{ ...newIllness(), nameOfIllness: `Illness ${at}` }] : [],
  }));
  DEVAZU_HEALTH.applyAnswers(record, peopleWithAnswers);
  DEVAZU_HEALTH.applyIllnesses(record, peopleWithAnswers);
  expect(DEVAZU_HEALTH.people(record)).toEqual(peopleWithAnswers);

  record.isVTUOpted = 'No'; // the top-up's questions are no longer asked
  DEVAZU_HEALTH.applyAnswers(record, DEVAZU_HEALTH.people(record));
  // One person said "Yes" to this question above, and applyAnswers doesn't write top-up answers
  // while the top-up is off. The request must therefore report "No" regardless of that earlier
  // answer.
  const answers = toDevazuRequest(record).insuredDetailsData.map(
    (one) => one.vtuMedicalQuestionOne,
  );
  expect(answers).toEqual(['No', 'No', 'No']);
});

it('finds the person who joined a family that has answered, also with a top-up', () => {
  const record = newDevazuRecord();
  record.isVTUOpted = 'Yes';
  // A function, because each check has to read the record as it is at that moment.
  const joined = () =>
    findPeopleStillToAnswer(DEVAZU_HEALTH.people(record), DEVAZU_HEALTH.sections(record)).map(
      ({ name }) => name,
    );
  record.insuredDetailsData = ['Self', 'Spouse'].map(newDevazuInsured);
  record.insuredDetailsData[0].vtuMedicalQuestionOne = ''; // the top-up was added before the spouse
  // Nobody has answered yet, so nobody counts as having joined later, although the cleared answer
  // differs from the spouse's default "No".
  expect(joined()).toEqual([]);
  // Creates medicalDetails for both people, which marks them as having answered. The son added
  // next has none.
  DEVAZU_HEALTH.applyAnswers(record, DEVAZU_HEALTH.people(record));
  record.insuredDetailsData.push(newDevazuInsured('Son'));
  expect(joined()).toEqual(['Son']);
});

it.each(['Yes', 'No'])(
  'if the saved answer to the question that Devazu does not ask is "%s", declares it and keeps its illness only after a "Yes"',
  (savedAnswer) => {
    const record = newDevazuRecord();
    const medicalDetails = { ...newMedicalDetails(), medicalQuestionSeven: savedAnswer };
    const additionMedicalDetails = [{ ...newIllness(), nameOfIllness: 'Migraine' }];
    const arvind = { ...newDevazuInsured('Self'), firstName: 'Arvind', medicalDetails };
    record.insuredDetailsData = [{ ...arvind, additionMedicalDetails }];
    // The form has neither this question nor its illness.
    const healthy = DEVAZU_HEALTH.people(record).map((one) => ({ ...one, illnesses: [] }));
    // Passes no illnesses, as the sellers' form would. applyIllnesses then looks at the saved
    // seventh answer and takes the named illnesses from the record only if it is "Yes".
    DEVAZU_HEALTH.applyIllnesses(record, healthy);
    DEVAZU_HEALTH.applyAnswers(record, healthy);
    const [{ additionMedicalDetails: remainingIllnesses }] = record.insuredDetailsData;
    expect(remainingIllnesses).toEqual(savedAnswer === 'Yes' ? additionMedicalDetails : []);
    const declared = listDeclaredHealthQuestions(record);
    // Questions that nobody answered with "Yes" have an empty who and are left out here.
    expect(declared.filter(({ who }) => who).map(({ who }) => who)).toEqual(
      savedAnswer === 'Yes' ? ['Arvind'] : [],
    );
    // The record holds this same object, as the spreads copy only one level, so an overwritten
    // answer would show.
    expect(medicalDetails.medicalQuestionSeven).toBe(savedAnswer);
  },
);

// Only undefined counts as omitted. An empty string is a question that is still open on the form.
it.each([
  ['both if the saved quote has neither', {}, ['vtuMedicalQuestionOne', 'vtuMedicalQuestionTwo']],
  ['the one that is missing', { vtuMedicalQuestionOne: 'No' }, ['vtuMedicalQuestionTwo']],
  ['none if both are answered', { vtuMedicalQuestionOne: 'Yes', vtuMedicalQuestionTwo: 'No' }, []],
  [
    'none if the top-up was just added',
    { vtuMedicalQuestionOne: '', vtuMedicalQuestionTwo: '' },
    [],
  ],
  ['none for a person without any health answers', { medicalDetails: undefined }, []],
])('finds the top-up questions whose answers the saved quote omits: %s', (_, savedFields, open) => {
  const record = newDevazuRecord();
  // Starts from newInsured, because newDevazuInsured would fill in the top-up answers that have to
  // be missing here.
  const arvind = { ...newInsured('Self'), medicalDetails: newMedicalDetails(), ...savedFields };
  record.insuredDetailsData = [arvind as DevazuInsured, newDevazuInsured('Son')];
  expect(DEVAZU_HEALTH.missingAnswers!(record)).toEqual([]); // not asked without the top-up
  record.isVTUOpted = 'Yes';
  // The son has no medicalDetails, so he is not among the people checked.
  expect(DEVAZU_HEALTH.missingAnswers!(record)).toEqual(open);
});

it('keeps a “Yes” to a top-up question if the saved quote has no other answers', () => {
  const record = { ...newDevazuRecord(), isVTUOpted: 'Yes' as const };
  const [self, son] = ['Self', 'Son'].map(newDevazuInsured);
  // Neither person has medicalDetails, so the "Yes" alone makes the first person's top-up answers
  // count.
  record.insuredDetailsData = [{ ...self, vtuMedicalQuestionTwo: 'Yes' }, son];
  const answers = DEVAZU_HEALTH.people(record).map((one) => one.answers);
  expect(answers[0]).toMatchObject({ vtuMedicalQuestionTwo: { yes: true } });
  expect(answers[1]).toEqual({}); // a new person's “No” is only a default
});
