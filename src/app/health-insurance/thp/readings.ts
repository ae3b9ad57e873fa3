import { normalizeText } from '../../common/product/describe';
import { InsuredDetailsData } from '../shared/health.model';

/** A reading that tells how severe a condition is. `value`: the band chosen for it. */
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
  /** With the last question: how severe each condition is. */
  medicalQuestionSubQuestions?: Reading[];
}

type BandLabels = readonly [one: string, two: string, three: string];

/** Texts and their spelling are the back end's. */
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

/** What people say they have, and the readings that tell how severe it is: by their place. */
export const CONDITIONS = [
  { name: 'Asthma', readings: [0] },
  { name: 'High blood pressure', readings: [1, 2] },
  { name: 'High cholesterol', readings: [3] },
  { name: 'Diabetes', readings: [4] },
] as const;

type InsuredWithAnswers = InsuredDetailsData & { MedicalQuestionAndAnswer?: RecordedAnswer[] };

interface RecordWithInsured {
  insuredDetailsData: readonly InsuredWithAnswers[];
}

/** Empty unless the person has one of these conditions. */
export function readingsOf({
  MedicalQuestionAndAnswer: answers = [],
}: InsuredWithAnswers): Reading[] {
  const lastAnswer = answers[5];
  return lastAnswer?.answer === 'Yes' ? (lastAnswer.medicalQuestionSubQuestions ?? []) : [];
}

/** Other channels may have taken only one reading of the two of a blood pressure. */
export function hasCondition(readings: readonly Reading[], indexes: readonly number[]): boolean {
  return indexes.some((index) => readings[index]?.answer === 'Yes');
}

/** The conditions of a person, by name. */
export function conditionNames(person: InsuredWithAnswers): string[] {
  const readings = readingsOf(person);
  return CONDITIONS.filter(({ readings: indexes }) => hasCondition(readings, indexes)).map(
    ({ name }) => name,
  );
}

/**
 * How severe a condition is isn't known in full: it came back without it, with only one of the two readings of a blood
 * pressure, or without any.
 */
function hasIncompleteReadings(person: InsuredWithAnswers): boolean {
  const readings = readingsOf(person);
  if (person.MedicalQuestionAndAnswer?.[5]?.answer === 'Yes' && !readings.length) return true;
  return CONDITIONS.some(
    ({ readings: indexes }) =>
      hasCondition(readings, indexes) &&
      indexes.some((index) => readings[index]?.answer !== 'Yes' || !readings[index].value),
  );
}

/**
 * Nobody tells how severe an illness is: a saved quote may keep it to itself. But where all readings say "No", none was given
 * yet.
 */
export function omitsBands(people: readonly InsuredWithAnswers[]): boolean {
  return people
    .map(readingsOf)
    .filter(({ length }) => length)
    .every(
      (readings) =>
        readings.some(({ answer }) => answer === 'Yes') && !readings.some(({ value }) => value),
    );
}

/**
 * Whether a record is complete enough to be saved: not every saved quote tells how severe an illness is, and without that
 * the price would fall.
 */
export function hasCompleteReadings({ insuredDetailsData: people }: RecordWithInsured): boolean {
  return !people.some(hasIncompleteReadings);
}

/** What a saved quote leaves out of the readings, as the same person has told it here. */
export function withPreviousBands<P extends InsuredWithAnswers>(
  person: P,
  peopleBefore: readonly P[],
): P {
  if (!hasIncompleteReadings(person)) return person;
  const personBefore = peopleBefore.find((candidate) =>
    IDENTITY_FIELDS.every(
      (field) => normalizeText(candidate[field]) === normalizeText(person[field]),
    ),
  );
  const readingsBefore = personBefore ? readingsOf(personBefore) : [];
  const readings = readingsOf(person);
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

export function hasConditions({ insuredDetailsData }: RecordWithInsured): boolean {
  return insuredDetailsData.some((person) => conditionNames(person).length > 0);
}
