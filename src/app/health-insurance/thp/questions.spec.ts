import { newTesselInsured, newTesselPolicy, TesselInsured } from './thp.model';
import { ANSWERS, settleCovers, TESSEL_HEALTH } from './questions';
import { newReadings } from './readings';

function entered(yes: readonly string[], before = newTesselInsured('Self')) {
  const record = newTesselPolicy();
  record.insuredDetailsData = [before];
  const answers = Object.fromEntries(ANSWERS.map((name) => [name, { yes: yes.includes(name) }]));
  TESSEL_HEALTH.enterAnswers(
    record,
    TESSEL_HEALTH.people(record).map((person) => ({ ...person, answers })),
  );
  return record;
}

const [, second, , , , last] = ANSWERS;

/** Diabetes was reported, and is the first illness. */
function diabetic(): TesselInsured {
  const [person] = entered([second, last]).insuredDetailsData;
  const readings = newReadings();
  Object.assign(readings[4], { answer: 'Yes', value: 'Below 8%' });
  person.MedicalQuestionAndAnswer![5].medicalQuestionSubQuestions = readings;
  const illness = { monthOfDiagnosis: '06', yearOfDiagnosis: '2020', medicationDetail: '' };
  person.additionMedicalDetails = [
    { ...illness, nameOfIllness: 'Diabetes', treatmentOutCome: 'Under control' },
  ];
  return person;
}

it.each([
  ['stay with their answer', [second, last], 'Diabetes'],
  ['leave with it, and another "Yes" is still to be explained', [second], ''],
])('readings, and the illness named after them, %s', (_, yes, illness) => {
  const [person] = entered(yes, diabetic()).insuredDetailsData;
  expect(person.additionMedicalDetails!.map((one) => one.nameOfIllness)).toEqual([illness]);
});

const SELF = newTesselInsured('Self');

it.each([
  ['go with the last one who has it', [SELF, diabetic()], [SELF], ['No', 'No']],
  ['come with the first one', [SELF], [SELF, diabetic()], ['Yes', 'Yes']],
  ['are chosen freely where nobody has it', [SELF, SELF], [SELF], ['Yes', 'No']],
])('covers that diabetes needs %s', (_, before, now, covers) => {
  const [known, record] = [before, now].map((insuredDetailsData) => ({
    ...newTesselPolicy(),
    insuredDetailsData,
  }));
  const data = record.calculatePremiumData;
  data.isAbcdCoverageSelected = 'Yes';
  settleCovers(record, known);
  const { isAbcdCoverageSelected, isHealthNWellnessBenefitCoverageSelected } = data;
  expect([isAbcdCoverageSelected, isHealthNWellnessBenefitCoverageSelected]).toEqual(covers);
});

it('asks since when somebody has an illness that the readings have named', () => {
  const person = diabetic();
  const lacks = () =>
    TESSEL_HEALTH.unanswered!({ ...newTesselPolicy(), insuredDetailsData: [SELF, person] });
  expect(lacks()).toBe('');
  Object.assign(person.additionMedicalDetails![0], { monthOfDiagnosis: '', yearOfDiagnosis: '' });
  expect(lacks()).toBe('additional-medical');
});
