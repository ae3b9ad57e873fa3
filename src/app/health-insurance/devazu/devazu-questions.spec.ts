import { newIllness, questionsOf, stillToAnswer } from '../../common/medical/medical.rules';
import { newMedicalDetails } from '../shared/health.model';
import { declaredAnswers, DEVAZU_HEALTH } from './devazu-questions';
import { newDevazuInsured, newDevazuPolicy } from './devazu.model';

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
  DEVAZU_HEALTH.enterAnswers(record, told);
  DEVAZU_HEALTH.enterIllnesses(record, told);
  expect(DEVAZU_HEALTH.people(record)).toEqual(told);

  record.isVTUOpted = 'No'; // its questions are asked no more
  DEVAZU_HEALTH.enterAnswers(record, DEVAZU_HEALTH.people(record));
  const answers = record.insuredDetailsData.map((member) => member.vtuMedicalQuestionOne);
  expect(answers).toEqual(['No', 'No', 'No']);
});

it('knows who has joined a family that has answered, also beside a top-up', () => {
  const record = newDevazuPolicy();
  record.isVTUOpted = 'Yes';
  const joined = () => stillToAnswer(DEVAZU_HEALTH.people(record)).map(({ name }) => name);
  record.insuredDetailsData = ['Self', 'Spouse'].map(newDevazuInsured);
  record.insuredDetailsData[0].vtuMedicalQuestionOne = ''; // the top-up came before the spouse
  expect(joined()).toEqual([]);
  DEVAZU_HEALTH.enterAnswers(record, DEVAZU_HEALTH.people(record));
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
    DEVAZU_HEALTH.enterIllnesses(record, healthy);
    DEVAZU_HEALTH.enterAnswers(record, healthy);
    const [{ additionMedicalDetails: left }] = record.insuredDetailsData;
    expect(left).toEqual(said === 'Yes' ? additionMedicalDetails : []);
    const declared = declaredAnswers(record);
    expect(declared.filter(({ who }) => who).map(({ who }) => who)).toEqual(
      said === 'Yes' ? ['Arvind'] : [],
    );
    expect(medicalDetails.medicalQuestionSeven).toBe(said);
  },
);
