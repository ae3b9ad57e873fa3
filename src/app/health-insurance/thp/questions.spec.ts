/*
 * Checks how the answers to the health questions change a person's readings, illnesses and
 * required covers. `recordWithAnswers` and `diabetic` build the starting data, while `answer` and
 * `submitConditions` imitate two screens that follow each other. The latter two change the record
 * or person they get, so a second call continues from the result of the first.
 */
import {
  AnswerEntries,
  hasIllnessName,
  lacksIllnessDetails,
  newIllness,
  withAnswers,
} from '../../common/medical/medical.rules';
import { newTesselInsured, newTesselRecord, TesselInsured, ThpPolicyModel } from './thp.model';
import { ANSWER_FIELDS, updateIllnessRows, updateRequiredCovers, TESSEL_HEALTH } from './questions';
import { HEALTH_CONDITIONS, conditionNames, newReadings } from './readings';

/**
 * `before` is the person as they were before the new answers, so a test can pass somebody who
 * already has readings and illnesses.
 */
function recordWithAnswers(yes: readonly string[], before = newTesselInsured('Self')) {
  const record = newTesselRecord();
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

/**
 * `last` is the question about asthma, blood pressure, cholesterol and diabetes. `second` and
 * `third` stand for the five before it, where a "Yes" calls for an illness that the user enters.
 */
const [, second, third, , , last] = ANSWER_FIELDS;

/** A person with diabetes, which is also the first illness. */
function diabetic(): TesselInsured {
  const [person] = recordWithAnswers([second, last]).insuredDetailsData;
  // Index 4 is the reading for diabetes, and index 5 below is the sixth answer. Readings count
  // only while that answer is "Yes", so `last` has to be among the answers above.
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
  ['are removed with it, and another "Yes" still needs an illness', [second], [], true],
])('readings, and the illness named after them, %s', (_, yes, illnesses, isOpen) => {
  // With `[second]`, the last answer becomes "No" and the rebuilt answers have no readings. The
  // row "Diabetes" then loses its name and is dropped, which leaves the "Yes" to the second
  // question without an illness.
  const record = recordWithAnswers(yes, diabetic());
  const [person] = record.insuredDetailsData;
  expect(person.additionMedicalDetails!.map((one) => one.nameOfIllness)).toEqual(illnesses);
  const people = TESSEL_HEALTH.people(record);
  expect(lacksIllnessDetails(TESSEL_HEALTH.sections(record), people)).toBe(isOpen);
});

// The expected texts join name and year, so "Asthma " with a space at the end has no year. In the
// last case, the first submission adds no row because "Diabetes, Asthma" names both conditions.
// The second shortens that row to "Asthma" and keeps 2020.
it.each([
  ['added', 'Diabetes', [['Asthma', 'Diabetes']], ['Diabetes 2020', 'Asthma ']],
  ['exchanged', 'Diabetes', [['Asthma', 'High cholesterol']], ['Asthma, High cholesterol ']],
  [
    'exchanged, while its illness has another name',
    'Sugar',
    [['Asthma']],
    ['Sugar 2020', 'Asthma '],
  ],
  ['removed again', 'Diabetes, Asthma', [['Asthma', 'Diabetes'], ['Asthma']], ['Asthma 2020']],
])(
  'when a condition is %s, no illness gets the date of another',
  (_, name, chosenConditions, rows) => {
    const person = diabetic();
    person.additionMedicalDetails![0].nameOfIllness = name;
    for (const conditions of chosenConditions) submitConditions(person, conditions);
    expect(
      person.additionMedicalDetails!.map((one) => `${one.nameOfIllness} ${one.yearOfDiagnosis}`),
    ).toEqual(rows);
  },
);

// An empty name is the row that a "Yes" before the last question keeps open. In the last case,
// three named rows and this one already reach `MAX_ILLNESSES`, so "Diabetes" gets no row.
it.each([
  ['the conditions, by their names', [], [], [last], ['Diabetes']],
  ['the conditions and an operation', [], [], [third, last], ['Diabetes', '']],
  [
    'the conditions after an earlier illness',
    [second],
    ['Migraine'],
    [second, last],
    ['Migraine', 'Diabetes'],
  ],
  [
    'the conditions and an operation after an earlier illness',
    [second],
    ['Migraine'],
    [second, third, last],
    ['Migraine', 'Diabetes', ''],
  ],
  [
    'only the operation if there is no more room, because the readings have the conditions',
    [second],
    ['Migraine', 'Gout', 'Ulcer'],
    [second, third, last],
    ['Migraine', 'Gout', 'Ulcer', ''],
  ],
])('adds rows for %s', (_, before, known, yes, rows) => {
  const record = recordWithAnswers(before);
  const [person] = record.insuredDetailsData;
  person.additionMedicalDetails = known.map((name) => ({ ...newIllness(), nameOfIllness: name }));
  const names = () => person.additionMedicalDetails!.map((one) => one.nameOfIllness);
  answer(record, yes);
  submitConditions(person, ['Diabetes']);
  expect(names()).toEqual(rows);

  // A user who doesn't need the row for the operation removes it, and isn't asked again.
  person.additionMedicalDetails = person.additionMedicalDetails.filter(hasIllnessName);
  answer(record, yes);
  submitConditions(person, ['Diabetes']);
  expect(names()).toEqual(rows.filter(Boolean));
});

/** Submits the screen with the health questions. */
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

/** Submits the next screen, which asks for the conditions. */
function submitConditions(person: TesselInsured, conditions: readonly string[]): void {
  // Has to be read before the readings are replaced. Otherwise, new conditions would pass for
  // earlier ones and get no row if the person already has a named illness.
  const before = conditionNames(person);
  const readings = newReadings();
  for (const { name, readingIndexes: places } of HEALTH_CONDITIONS) {
    for (const at of places) readings[at].answer = conditions.includes(name) ? 'Yes' : 'No';
  }
  person.MedicalQuestionAndAnswer![5].medicalQuestionSubQuestions = readings;
  updateIllnessRows(person, before);
}

const SELF = newTesselInsured('Self');

it.each([
  ['are removed with the last person who has it', [SELF, diabetic()], [SELF], ['No', 'No']],
  ['are added with the first person who has it', [SELF], [SELF, diabetic()], ['Yes', 'Yes']],
  ['can be chosen freely if nobody has it', [SELF, SELF], [SELF], ['Yes', 'No']],
])('covers that diabetes needs %s', (_, before, now, covers) => {
  const [known, record] = [before, now].map((insuredDetailsData) => ({
    ...newTesselRecord(),
    insuredDetailsData,
  }));
  const data = record.calculatePremiumData;
  // Starts with "Yes", so that "No" in the first case proves a change, and "Yes" in the last case
  // proves that the user's choice was left alone.
  data.isAbcdCoverageSelected = 'Yes';
  updateRequiredCovers(record, known);
  const { isAbcdCoverageSelected, isHealthNWellnessBenefitCoverageSelected } = data;
  expect([isAbcdCoverageSelected, isHealthNWellnessBenefitCoverageSelected]).toEqual(covers);
});

it('asks for the date of an illness that only the readings have named', () => {
  const person = diabetic();
  const lacks = () =>
    TESSEL_HEALTH.findFirstIncompleteScreen!({
      ...newTesselRecord(),
      insuredDetailsData: [SELF, person],
    });
  expect(lacks()).toBe('');
  // The readings are still complete, so the missing year leads to the screen for illnesses and not
  // to "subquestions".
  Object.assign(person.additionMedicalDetails![0], { monthOfDiagnosis: '', yearOfDiagnosis: '' });
  expect(lacks()).toBe('additional-medical');
});
