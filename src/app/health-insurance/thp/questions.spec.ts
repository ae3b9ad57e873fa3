import { newTesselInsured, newTesselPolicy, TesselInsured } from './thp.model';
import { ANSWERS, TESSEL_HEALTH } from './questions';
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
