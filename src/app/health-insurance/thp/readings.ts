import { normalizeForComparison } from '../../common/product/describe';
import { InsuredDetailsData } from '../shared/health.model';

/** A health reading, such as blood pressure. `value`: the chosen range, which shows how severe the condition is. */
export interface Reading {
  answer: string;
  criteria: string;
  healthCondition: string;
  question: string;
  questionNumber: string;
  value: string;
  optionOne: string;
  optionTwo: string;
  optionThree: string;
}

export interface RecordedAnswer {
  answer: string;
  question: string;
  questionNumber: string;
  /** How severe each condition is. Only the answer to the last question has this field. */
  medicalQuestionSubQuestions?: Reading[];
}

type BandLabels = readonly [one: string, two: string, three: string];

/** The texts have to match those of the back end, including spelling mistakes. */
function defineReading(
  healthCondition: string,
  criteria: string,
  question: string,
  [optionOne, optionTwo, optionThree]: BandLabels,
): Omit<Reading, 'questionNumber'> {
  const options = { optionOne, optionTwo, optionThree };
  return { answer: 'No', criteria, healthCondition, question, value: '', ...options };
}

const MEASUREMENT_TEXT =
  '(Latest Average Blood Pressure reading taken in the morning through any Blood pressure Monitoring Machine at Home)';

const READING_DEFINITIONS = [
  defineReading(
    'Asthma',
    'Asthma (Number of episodes per month)',
    'Asthma (Number of Attacks of Breathlessness/Shortness of Breath per Month)',
    ['Below 6', '7 to 12', '13 and above'],
  ),
  defineReading(
    'Blood Pressure - Diastolic',
    'Blood Pressure -Diastolic(mmhg)(Lower Value)',
    `Blood Pressure -Diastolic ${MEASUREMENT_TEXT}`,
    ['Below 100', '101 to 120', '121 and above'],
  ),
  defineReading(
    'Blood Pressure - Systolic',
    'Blood presure -Systolic(mmhg)(Higher Value)',
    `Blood Pressure -Systolic${MEASUREMENT_TEXT}`,
    ['Below 160', '161 to 180', '181 and above'],
  ),
  defineReading(
    'Cholesterol',
    'Cholesterol(mg/dl)',
    'Cholesterol (Your latest total Serum cholesterol levels found in your blood)',
    ['Below 300', '301 to 400', '401 and above'],
  ),
  defineReading(
    'Diabetes',
    'Diabetes-(Hba1c)',
    'Diabetes (Your Latest HBA1C Value taken in the last one year)',
    ['Below 8%', '8.1% to 10%', '10.1% and above'],
  ),
];

export function newReadings(): Reading[] {
  return READING_DEFINITIONS.map((definition, index) => ({
    ...definition,
    questionNumber: String(index + 1),
  }));
}

/** The conditions that people can choose, with the indexes of their readings in `newReadings`. */
export const HEALTH_CONDITIONS = [
  { name: 'Asthma', readingIndexes: [0] },
  { name: 'High blood pressure', readingIndexes: [1, 2] },
  { name: 'High cholesterol', readingIndexes: [3] },
  { name: 'Diabetes', readingIndexes: [4] },
] as const;

type InsuredWithAnswers = InsuredDetailsData & { MedicalQuestionAndAnswer?: RecordedAnswer[] };

interface RecordWithInsured {
  insuredDetailsData: readonly InsuredWithAnswers[];
}

export function getMedicalReadings({
  MedicalQuestionAndAnswer: answers = [],
}: InsuredWithAnswers): Reading[] {
  const lastAnswer = answers[5];
  return lastAnswer?.answer === 'Yes' ? (lastAnswer.medicalQuestionSubQuestions ?? []) : [];
}

/**
 * Whether a person has a condition. `readingIndexes`: the condition's readings. One "Yes" is enough, because a quote
 * from another app can have only one of the two readings for blood pressure.
 */
export function hasCondition(
  readings: readonly Reading[],
  readingIndexes: readonly number[],
): boolean {
  return readingIndexes.some((index) => readings[index]?.answer === 'Yes');
}

export function conditionNames(person: InsuredWithAnswers): string[] {
  const readings = getMedicalReadings(person);
  return HEALTH_CONDITIONS.filter(({ readingIndexes: indexes }) =>
    hasCondition(readings, indexes),
  ).map(({ name }) => name);
}

/** Saved quotes can omit all readings, their values, or one of the two readings for blood pressure. */
function hasIncompleteReadings(person: InsuredWithAnswers): boolean {
  const readings = getMedicalReadings(person);
  if (person.MedicalQuestionAndAnswer?.[5]?.answer === 'Yes' && !readings.length) return true;
  return HEALTH_CONDITIONS.some(
    ({ readingIndexes: indexes }) =>
      hasCondition(readings, indexes) &&
      indexes.some((index) => readings[index]?.answer !== 'Yes' || !readings[index].value),
  );
}

/**
 * Whether a saved quote has the people's conditions, but not how severe they are. False if all readings of a person are
 * "No", because the user then still has to choose the person's conditions.
 */
export function lackHealthReadingValues(people: readonly InsuredWithAnswers[]): boolean {
  return people
    .map(getMedicalReadings)
    .filter(({ length }) => length)
    .every(
      (readings) =>
        readings.some(({ answer }) => answer === 'Yes') && !readings.some(({ value }) => value),
    );
}

/** Whether the record has all health readings. If not, it must not be saved, because the price would be too low. */
export function hasCompleteReadings({ insuredDetailsData: people }: RecordWithInsured): boolean {
  return !people.some(hasIncompleteReadings);
}

/** Returns a person from a saved quote, with missing readings copied from the same person in `peopleBefore`. */
export function withPreviousReadings<P extends InsuredWithAnswers>(
  person: P,
  peopleBefore: readonly P[],
): P {
  if (!hasIncompleteReadings(person)) return person;
  const personBefore = peopleBefore.find((candidate) =>
    IDENTITY_FIELDS.every(
      (field) => normalizeForComparison(candidate[field]) === normalizeForComparison(person[field]),
    ),
  );
  const readingsBefore = personBefore ? getMedicalReadings(personBefore) : [];
  const readings = getMedicalReadings(person);
  const answers = structuredClone(person.MedicalQuestionAndAnswer!);
  answers[5].medicalQuestionSubQuestions = readings.length
    ? readings.map((reading, index) =>
        reading.answer === 'Yes' && !reading.value
          ? { ...reading, value: readingsBefore[index]?.value ?? '' }
          : reading,
      )
    : readingsBefore;
  return { ...person, MedicalQuestionAndAnswer: answers };
}

const IDENTITY_FIELDS = ['relationshipWithProposer', 'firstName', 'dateOfBirth'] as const;

export function hasPersonWithHealthCondition({ insuredDetailsData }: RecordWithInsured): boolean {
  return insuredDetailsData.some((person) => conditionNames(person).length > 0);
}
