import { newIllness, peopleToAnswer, questionsOf } from '../../common/medical/medical.rules';
import { newInsured, newMedicalDetails } from '../shared/health.model';
import { declaredAnswers, DEVAZU_HEALTH } from './devazu-questions';
import { DevazuInsured, newDevazuInsured, newDevazuPolicy } from './devazu.model';
import { toRequest } from './devazu.product';

it('finds every answer and illness again where it was written, for each person', () => {
  const record = newDevazuPolicy();
  record.isVTUOpted = 'Yes';
  record.insuredDetailsData = ['Self', 'Son', 'Son'].map(newDevazuInsured);
  const questions = questionsOf(DEVAZU_HEALTH.sections(record));
  const told = DEVAZU_HEALTH.people(record).map((person, at) => ({
    ...person,
    answers: Object.fromEntries(
      questions.map(({ answer, amount }, i) => {
        const yes = i % 3 === at;
        const given = { quantity: yes ? `${i}` : '', years: yes ? `${at}` : '' };
        return [answer, { yes, ...(amount && given) }];
      }),
    ),
    illnesses: at ? [{ ...newIllness(), nameOfIllness: `Illness ${at}` }] : [],
  }));
  DEVAZU_HEALTH.applyAnswers(record, told);
  DEVAZU_HEALTH.applyIllnesses(record, told);
  expect(DEVAZU_HEALTH.people(record)).toEqual(told);

  record.isVTUOpted = 'No'; // its questions are asked no more
  DEVAZU_HEALTH.applyAnswers(record, DEVAZU_HEALTH.people(record));
  const answers = toRequest(record).insuredDetailsData.map((one) => one.vtuMedicalQuestionOne);
  expect(answers).toEqual(['No', 'No', 'No']);
});

it('knows who has joined a family that has answered, also beside a top-up', () => {
  const record = newDevazuPolicy();
  record.isVTUOpted = 'Yes';
  const joined = () =>
    peopleToAnswer(DEVAZU_HEALTH.people(record), DEVAZU_HEALTH.sections(record)).map(
      ({ name }) => name,
    );
  record.insuredDetailsData = ['Self', 'Spouse'].map(newDevazuInsured);
  record.insuredDetailsData[0].vtuMedicalQuestionOne = ''; // the top-up came before the spouse
  expect(joined()).toEqual([]);
  DEVAZU_HEALTH.applyAnswers(record, DEVAZU_HEALTH.people(record));
  record.insuredDetailsData.push(newDevazuInsured('Son'));
  expect(joined()).toEqual(['Son']);
});

it.each(['Yes', 'No'])(
  'declares the question that Devazu does not ask when it says "%s", and keeps its illness',
  (said) => {
    const record = newDevazuPolicy();
    const medicalDetails = { ...newMedicalDetails(), medicalQuestionSeven: said };
    const additionMedicalDetails = [{ ...newIllness(), nameOfIllness: 'Migraine' }];
    const arvind = { ...newDevazuInsured('Self'), firstName: 'Arvind', medicalDetails };
    record.insuredDetailsData = [{ ...arvind, additionMedicalDetails }];
    // The form leaves it alone.
    const healthy = DEVAZU_HEALTH.people(record).map((one) => ({ ...one, illnesses: [] }));
    DEVAZU_HEALTH.applyIllnesses(record, healthy);
    DEVAZU_HEALTH.applyAnswers(record, healthy);
    const [{ additionMedicalDetails: left }] = record.insuredDetailsData;
    expect(left).toEqual(said === 'Yes' ? additionMedicalDetails : []);
    const declared = declaredAnswers(record);
    expect(declared.filter(({ who }) => who).map(({ who }) => who)).toEqual(
      said === 'Yes' ? ['Arvind'] : [],
    );
    expect(medicalDetails.medicalQuestionSeven).toBe(said);
  },
);

it.each([
  [
    'both where a saved quote tells neither',
    {},
    ['vtuMedicalQuestionOne', 'vtuMedicalQuestionTwo'],
  ],
  ['the one that is left out', { vtuMedicalQuestionOne: 'No' }, ['vtuMedicalQuestionTwo']],
  ['none that is told', { vtuMedicalQuestionOne: 'Yes', vtuMedicalQuestionTwo: 'No' }, []],
  [
    'none that is new, as the top-up has come just now',
    { vtuMedicalQuestionOne: '', vtuMedicalQuestionTwo: '' },
    [],
  ],
  ['all or none of whom nobody has asked anything', { medicalDetails: undefined }, []],
])('presets no “No” to the questions of a top-up that are still open: %s', (_, told, open) => {
  const record = newDevazuPolicy();
  const arvind = { ...newInsured('Self'), medicalDetails: newMedicalDetails(), ...told };
  record.insuredDetailsData = [arvind as DevazuInsured, newDevazuInsured('Son')];
  expect(DEVAZU_HEALTH.missingAnswers!(record)).toEqual([]); // nobody asks them
  record.isVTUOpted = 'Yes';
  expect(DEVAZU_HEALTH.missingAnswers!(record)).toEqual(open);
});

it('keeps a “Yes” to a question of the top-up where a saved quote tells no other answer', () => {
  const record = { ...newDevazuPolicy(), isVTUOpted: 'Yes' as const };
  const [self, son] = ['Self', 'Son'].map(newDevazuInsured);
  record.insuredDetailsData = [{ ...self, vtuMedicalQuestionTwo: 'Yes' }, son];
  const answers = DEVAZU_HEALTH.people(record).map((one) => one.answers);
  expect(answers[0]).toMatchObject({ vtuMedicalQuestionTwo: { yes: true } });
  expect(answers[1]).toEqual({}); // the “No” is only what a new person begins with
});
