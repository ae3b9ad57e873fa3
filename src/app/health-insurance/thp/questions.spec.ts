import {
  AnswerEntries,
  hasIllnessName,
  lacksIllness,
  newIllness,
  withAnswers,
} from '../../common/medical/medical.rules';
import { newTesselInsured, newTesselPolicy, TesselInsured, ThpPolicyModel } from './thp.model';
import { ANSWER_FIELDS, updateIllnessRows, updateRequiredCovers, TESSEL_HEALTH } from './questions';
import { CONDITIONS, conditionNames, newReadings } from './readings';

function entered(yes: readonly string[], before = newTesselInsured('Self')) {
  const record = newTesselPolicy();
  record.insuredDetailsData = [before];
  const answers = Object.fromEntries(
    ANSWER_FIELDS.map((name) => [name, { yes: yes.includes(name) }]),
  );
  TESSEL_HEALTH.applyAnswers(
    record,
    TESSEL_HEALTH.people(record).map((person) => ({ ...person, answers })),
  );
  return record;
}

const [, second, third, , , last] = ANSWER_FIELDS;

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
  ['stay with their answer', [second, last], ['Diabetes'], false],
  ['leave with it, and another "Yes" is still to be explained', [second], [], true],
])('readings, and the illness named after them, %s', (_, yes, illnesses, isOpen) => {
  const record = entered(yes, diabetic());
  const [person] = record.insuredDetailsData;
  expect(person.additionMedicalDetails!.map((one) => one.nameOfIllness)).toEqual(illnesses);
  const people = TESSEL_HEALTH.people(record);
  expect(lacksIllness(TESSEL_HEALTH.sections(record), people)).toBe(isOpen);
});

it.each([
  ['added', 'Diabetes', [['Asthma', 'Diabetes']], ['Diabetes 2020', 'Asthma ']],
  ['exchanged', 'Diabetes', [['Asthma', 'High cholesterol']], ['Asthma, High cholesterol ']],
  ['exchanged that somebody calls otherwise', 'Sugar', [['Asthma']], ['Sugar 2020', 'Asthma ']],
  ['taken back', 'Diabetes, Asthma', [['Asthma', 'Diabetes'], ['Asthma']], ['Asthma 2020']],
])('a condition is %s, and none gets the date of another', (_, name, told, rows) => {
  const person = diabetic();
  person.additionMedicalDetails![0].nameOfIllness = name;
  for (const conditions of told) tell(person, conditions);
  expect(
    person.additionMedicalDetails!.map((one) => `${one.nameOfIllness} ${one.yearOfDiagnosis}`),
  ).toEqual(rows);
});

it.each([
  ['the conditions, which have their names', [], [], [last], ['Diabetes']],
  ['them and an operation', [], [], [third, last], ['Diabetes', '']],
  [
    'them beside an earlier illness',
    [second],
    ['Migraine'],
    [second, last],
    ['Migraine', 'Diabetes'],
  ],
  [
    'both beside an earlier one',
    [second],
    ['Migraine'],
    [second, third, last],
    ['Migraine', 'Diabetes', ''],
  ],
  [
    'what there is room for: the readings tell of the conditions',
    [second],
    ['Migraine', 'Gout', 'Ulcer'],
    [second, third, last],
    ['Migraine', 'Gout', 'Ulcer', ''],
  ],
])('asks for %s', (_, before, known, yes, rows) => {
  const record = entered(before);
  const [person] = record.insuredDetailsData;
  person.additionMedicalDetails = known.map((name) => ({ ...newIllness(), nameOfIllness: name }));
  const names = () => person.additionMedicalDetails!.map((one) => one.nameOfIllness);
  answer(record, yes);
  tell(person, ['Diabetes']);
  expect(names()).toEqual(rows);

  // Whoever needs no row for the operation removes it, and isn't asked again.
  person.additionMedicalDetails = person.additionMedicalDetails.filter(hasIllnessName);
  answer(record, yes);
  tell(person, ['Diabetes']);
  expect(names()).toEqual(rows.filter(Boolean));
});

/** On the screen of the health questions. */
function answer(record: ThpPolicyModel, yes: readonly string[]): void {
  const entries = ANSWER_FIELDS.map((name) => [
    name,
    { answer: yes.includes(name) ? 'Yes' : 'No', who: ['Self'], amounts: {} },
  ]);
  const people = TESSEL_HEALTH.people(record).map((one) =>
    withAnswers(one, TESSEL_HEALTH.sections(record), Object.fromEntries(entries) as AnswerEntries),
  );
  TESSEL_HEALTH.applyIllnesses(record, people);
  TESSEL_HEALTH.applyAnswers(record, people);
}

/** On the screen after it. */
function tell(person: TesselInsured, conditions: readonly string[]): void {
  const before = conditionNames(person);
  const readings = newReadings();
  for (const { name, readings: places } of CONDITIONS) {
    for (const at of places) readings[at].answer = conditions.includes(name) ? 'Yes' : 'No';
  }
  person.MedicalQuestionAndAnswer![5].medicalQuestionSubQuestions = readings;
  updateIllnessRows(person, before);
}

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
  updateRequiredCovers(record, known);
  const { isAbcdCoverageSelected, isHealthNWellnessBenefitCoverageSelected } = data;
  expect([isAbcdCoverageSelected, isHealthNWellnessBenefitCoverageSelected]).toEqual(covers);
});

it('asks since when somebody has an illness that the readings have named', () => {
  const person = diabetic();
  const lacks = () =>
    TESSEL_HEALTH.firstIncompleteScreen!({
      ...newTesselPolicy(),
      insuredDetailsData: [SELF, person],
    });
  expect(lacks()).toBe('');
  Object.assign(person.additionMedicalDetails![0], { monthOfDiagnosis: '', yearOfDiagnosis: '' });
  expect(lacks()).toBe('additional-medical');
});
