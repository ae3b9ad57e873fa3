import { assignTo } from '../../common/assign-to';
import {
  hasIllnessName,
  HealthPart,
  MAX_ILLNESSES,
  newIllness,
} from '../../common/medical/medical.rules';
import {
  answerAndTickFields,
  createHealthPartWithoutHabits,
  illnessNamesHint,
} from '../shared/health-questions';
import {
  conditionNames,
  hasCompleteReadings,
  hasConditions,
  newReadings,
  readingsOf,
  RecordedAnswer,
} from './readings';
import { TesselInsured, ThpPolicyModel } from './thp.model';

/** The back end stores the questions with the answers, so their wording is fixed, including blanks and dashes. */
const QUESTION_TEXTS = [
  'Within the last 4 years have you consulted a doctor or healthcare professional for any symptoms, illness? (other than Preventive Health Check-up or Pre-Employment Health Check-up)',
  'Within the last 4 years have you underwent for any detailed investigation (e.g. X-ray, CT Scan, biopsy, MRI, Sonography, etc) (other than Preventive Health Check-up or Pre-Employment Health Check-up)',
  'Within the last 4 years have you been to a hospital for an operation/medical treatment, other than for COVID? ',
  'Do you take tablets and /or medicines on continuous basis to manage any disease condition or illness other than for Asthma, High Blood Pressure, High Cholesterol and Diabetes conditions and Vitamins and tonics?',
  'Have any of the person proposed to be insured ever suffered from or taken treatment, or hospitalized for or have been recommended to take investigations/medication/surgery or undergone a surgery for any of the following - Ulcer/Cyst/Cancer; Cardiac Disorder; Kidney or Urinary Tract Disorder; Disorder of muscle/bone/joint; Respiratory disorder; Digestive tract or gastrointestinal disorder; Nervous System disorder; Mental Illness or disorder, HIV or AIDS or any other illness/disease',
  'Have any of the person proposed to be insured ever suffered from or taken treatment, or hospitalized for or have been recommended to take investigations/medication for any of the following – Asthma, High Blood Pressure, High Cholesterol and Diabetes (ABCD)',
];

export const ANSWER_FIELDS = [
  'medicalQuestionOne',
  'medicalQuestionTwo',
  'medicalQuestionThree',
  'medicalQuestionFour',
  'medicalQuestionFive',
  'medicalQuestionSix',
] as const;

export function questionWithNumber(
  index: number,
): Pick<RecordedAnswer, 'question' | 'questionNumber'> {
  return { question: QUESTION_TEXTS[index], questionNumber: String(index + 1) };
}

const baseHealthPart = createHealthPartWithoutHabits({
  heading: 'Health',
  isHealth: true,
  questions: ANSWER_FIELDS.map((answer, index) => ({
    ...answerAndTickFields(answer),
    ask: QUESTION_TEXTS[index],
    hint: [
      `Question ${index + 1} of ${QUESTION_TEXTS.length}`,
      illnessNamesHint(QUESTION_TEXTS[index]),
    ]
      .filter(Boolean)
      .join('. '),
    ...(answer === 'medicalQuestionSix' && { toldElsewhere: true }),
  })),
});

export const TESSEL_HEALTH: HealthPart<ThpPolicyModel> = {
  ...baseHealthPart,
  applyAnswers: (record, people) => {
    const hasNoAnswersYet = record.insuredDetailsData.every((insured) => !insured.medicalDetails);
    baseHealthPart.applyAnswers(record, people);
    for (const person of record.insuredDetailsData) {
      const readings = readingsOf(person);
      const conditions = conditionNames(person);
      person.MedicalQuestionAndAnswer = ANSWER_FIELDS.map((field, index) => ({
        answer: person.medicalDetails![field],
        ...questionWithNumber(index),
      }));
      const lastAnswer = person.MedicalQuestionAndAnswer[5];
      if (lastAnswer.answer === 'Yes') {
        lastAnswer.medicalQuestionSubQuestions = readings.length ? readings : newReadings();
      } else updateIllnessRows(person, conditions);
    }
    // If nobody has one of these conditions, the cover for them starts switched off. The customer can still choose it
    // on a later screen.
    if (hasNoAnswersYet && !needsReadings(record))
      record.calculatePremiumData.isAbcdCoverageSelected = 'No';
  },
  firstIncompleteScreen: (record) => {
    const { insuredDetailsData: people, isFinishedAsSaved } = record;
    const lacksSeverity = !hasCompleteReadings(record) || people.some(lacksConditions);
    if (lacksSeverity && !isFinishedAsSaved) return 'subquestions';
    return people.some(lacksDiagnosisDate) ? 'additional-medical' : '';
  },
};

function lacksConditions(person: TesselInsured): boolean {
  return person.medicalDetails?.medicalQuestionSix === 'Yes' && !conditionNames(person).length;
}

/**
 * Whether an illness has a name but no date. The screen for readings only adds the name, and the screen for illnesses
 * asks for the date.
 */
function lacksDiagnosisDate({ additionMedicalDetails: illnesses }: TesselInsured): boolean {
  return !!illnesses?.some((illness) => illness.nameOfIllness && !illness.yearOfDiagnosis);
}

/** Separates the conditions in the name of an illness. */
const CONDITION_SEPARATOR = ', ';

/**
 * Updates a person's illnesses after the readings have changed. New conditions are added by name, without a date,
 * and removed ones disappear. An empty row stays if another question was answered "Yes". `conditionsBefore`: the
 * conditions before the change.
 */
export function updateIllnessRows(
  person: TesselInsured,
  conditionsBefore: readonly string[],
): void {
  const conditions = conditionNames(person);
  const illnessRows = person.additionMedicalDetails?.length
    ? person.additionMedicalDetails
    : [newIllness()];
  const namedRows = illnessRows
    .filter(hasIllnessName)
    .map((row) => ({
      ...row,
      nameOfIllness: withoutFormerConditions(row.nameOfIllness, conditionsBefore, conditions),
    }))
    .filter(hasIllnessName);
  const emptyRows = hasOtherIllness(person)
    ? illnessRows.filter((row) => !hasIllnessName(row))
    : [];
  const namedConditions = namedRows.flatMap(({ nameOfIllness }) =>
    nameOfIllness.split(CONDITION_SEPARATOR),
  );
  // If an earlier condition has no row with its name, the user has renamed that row.
  const conditionsWithRow = namedRows.length ? [...conditionsBefore, ...namedConditions] : [];
  const newConditions = conditions.filter((name) => !conditionsWithRow.includes(name));
  const hasRoom = namedRows.length + emptyRows.length < MAX_ILLNESSES;
  if (newConditions.length && hasRoom)
    namedRows.push({ ...newIllness(), nameOfIllness: newConditions.join(CONDITION_SEPARATOR) });
  person.additionMedicalDetails = [...namedRows, ...emptyRows];
}

/** Removes conditions that the person no longer has from the name of an illness. Names that the user has typed stay. */
function withoutFormerConditions(
  rowName: string,
  conditionsBefore: readonly string[],
  conditions: readonly string[],
): string {
  const rowConditions = rowName.split(CONDITION_SEPARATOR);
  if (!rowConditions.every((condition) => conditionsBefore.includes(condition))) return rowName;
  return rowConditions
    .filter((condition) => conditions.includes(condition))
    .join(CONDITION_SEPARATOR);
}

export function needsReadings({ insuredDetailsData }: ThpPolicyModel): boolean {
  return insuredDetailsData.some((insured) => insured.medicalDetails?.medicalQuestionSix === 'Yes');
}

/** Whether somebody has answered "Yes" to a question that isn't about the conditions with readings. */
export function hasAnyOtherIllness({ insuredDetailsData }: ThpPolicyModel): boolean {
  return insuredDetailsData.some(hasOtherIllness);
}

function hasOtherIllness({ medicalDetails }: TesselInsured): boolean {
  return ANSWER_FIELDS.slice(0, 5).some((answer) => medicalDetails?.[answer] === 'Yes');
}

/**
 * Switches on two covers when the first person gets a condition with readings, and switches them off when nobody has
 * one any more.
 */
export function updateRequiredCovers(record: ThpPolicyModel, recordBefore: ThpPolicyModel): void {
  const isRequired = hasConditions(record);
  if (!isRequired && !hasConditions(recordBefore)) return; // then both can be chosen freely
  const coverAnswer = isRequired ? 'Yes' : 'No';
  assignTo(record.calculatePremiumData, {
    isAbcdCoverageSelected: coverAnswer,
    isHealthNWellnessBenefitCoverageSelected: coverAnswer,
  });
}
