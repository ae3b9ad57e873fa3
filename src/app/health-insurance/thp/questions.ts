import { assignKnownFields } from '../../common/assign-to';
import {
  hasIllnessName,
  HealthPart,
  MAX_ILLNESSES,
  newIllness,
} from '../../common/medical/medical.rules';
import {
  createHealthQuestionsWithoutHabits,
  getAnswerAndTickFields,
  getIllnessSynonymsHint,
} from '../shared/health-questions';
import {
  conditionNames,
  getMedicalReadings,
  hasCompleteReadings,
  hasPersonWithHealthCondition,
  newReadings,
  RecordedAnswer,
} from './readings';
import { TesselInsured, ThpPolicyModel } from './thp.model';

/**
 * The texts of the health questions. The back end stores them with the answers, so even spaces and dashes have to stay.
 */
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

export function getNumberedQuestion(
  index: number,
): Pick<RecordedAnswer, 'question' | 'questionNumber'> {
  return { question: QUESTION_TEXTS[index], questionNumber: String(index + 1) };
}

const baseHealthQuestions = createHealthQuestionsWithoutHabits({
  heading: 'Health',
  isHealth: true,
  questions: ANSWER_FIELDS.map((answer, index) => ({
    ...getAnswerAndTickFields(answer),
    ask: QUESTION_TEXTS[index],
    hint: [
      `Question ${index + 1} of ${QUESTION_TEXTS.length}`,
      getIllnessSynonymsHint(QUESTION_TEXTS[index]),
    ]
      .filter(Boolean)
      .join('. '),
    ...(answer === 'medicalQuestionSix' && { addsIllnessElsewhere: true }),
  })),
});

export const TESSEL_HEALTH: HealthPart<ThpPolicyModel> = {
  ...baseHealthQuestions,
  applyAnswers: (record, people) => {
    const hasNoAnswersYet = record.insuredDetailsData.every((insured) => !insured.medicalDetails);
    baseHealthQuestions.applyAnswers(record, people);
    for (const person of record.insuredDetailsData) {
      const readings = getMedicalReadings(person);
      const conditions = conditionNames(person);
      person.MedicalQuestionAndAnswer = ANSWER_FIELDS.map((field, index) => ({
        answer: person.medicalDetails![field],
        ...getNumberedQuestion(index),
      }));
      const lastAnswer = person.MedicalQuestionAndAnswer[5];
      if (lastAnswer.answer === 'Yes') {
        lastAnswer.medicalQuestionSubQuestions = readings.length ? readings : newReadings();
      } else updateIllnessRows(person, conditions);
    }
    // If nobody has asthma, high blood pressure, high cholesterol or diabetes, the ABCD cover for them is switched off
    // at first. The customer can still choose it on a later screen.
    if (hasNoAnswersYet && !needsHealthReadings(record))
      record.calculatePremiumData.isAbcdCoverageSelected = 'No';
  },
  findFirstIncompleteScreen: (record) => {
    const { insuredDetailsData: people, isFinishedAsSaved } = record;
    const lacksSeverity = !hasCompleteReadings(record) || people.some(mustChooseCondition);
    if (lacksSeverity && !isFinishedAsSaved) return 'subquestions';
    return people.some(lacksDiagnosisDate) ? 'additional-medical' : '';
  },
};

function mustChooseCondition(person: TesselInsured): boolean {
  return person.medicalDetails?.medicalQuestionSix === 'Yes' && !conditionNames(person).length;
}

/**
 * Whether an illness has no date of diagnosis. The screen for health readings adds illnesses without this date, and the
 * screen for illnesses then asks for it.
 */
function lacksDiagnosisDate({ additionMedicalDetails: illnesses }: TesselInsured): boolean {
  return !!illnesses?.some((illness) => illness.nameOfIllness && !illness.yearOfDiagnosis);
}

/** Separates conditions that share one row in the list of illnesses, as in "Asthma, Diabetes". */
const CONDITION_SEPARATOR = ', ';

/**
 * Updates a person's list of illnesses after the health readings have changed. Adds new conditions without a date of
 * diagnosis, and removes conditions that the person no longer has. Keeps empty rows only if the user still has to enter
 * other illnesses. `conditionsBefore`: the person's conditions before the change.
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
      nameOfIllness: removeFormerConditions(row.nameOfIllness, conditionsBefore, conditions),
    }))
    .filter(hasIllnessName);
  const emptyRows = answeredYesBeforeLastQuestion(person)
    ? illnessRows.filter((row) => !hasIllnessName(row))
    : [];
  const namedConditions = namedRows.flatMap(({ nameOfIllness }) =>
    nameOfIllness.split(CONDITION_SEPARATOR),
  );
  // The person's earlier conditions already have a row, even if the user has changed the name in it.
  const conditionsWithRow = namedRows.length ? [...conditionsBefore, ...namedConditions] : [];
  const newConditions = conditions.filter((name) => !conditionsWithRow.includes(name));
  const hasRoomForIllness = namedRows.length + emptyRows.length < MAX_ILLNESSES;
  if (newConditions.length && hasRoomForIllness)
    namedRows.push({ ...newIllness(), nameOfIllness: newConditions.join(CONDITION_SEPARATOR) });
  person.additionMedicalDetails = [...namedRows, ...emptyRows];
}

/**
 * Returns the name of an illness without the conditions that the person no longer has. Names that the user has typed
 * don't change.
 */
function removeFormerConditions(
  illnessNamesText: string,
  conditionsBefore: readonly string[],
  currentConditions: readonly string[],
): string {
  const rowConditions = illnessNamesText.split(CONDITION_SEPARATOR);
  if (!rowConditions.every((condition) => conditionsBefore.includes(condition)))
    return illnessNamesText;
  return rowConditions
    .filter((condition) => currentConditions.includes(condition))
    .join(CONDITION_SEPARATOR);
}

export function needsHealthReadings({ insuredDetailsData }: ThpPolicyModel): boolean {
  return insuredDetailsData.some((insured) => insured.medicalDetails?.medicalQuestionSix === 'Yes');
}

/**
 * Whether somebody has answered "Yes" to a health question other than the last, which is about asthma, high blood
 * pressure, high cholesterol and diabetes.
 */
export function hasYesBeforeLastQuestion({ insuredDetailsData }: ThpPolicyModel): boolean {
  return insuredDetailsData.some(answeredYesBeforeLastQuestion);
}

function answeredYesBeforeLastQuestion({ medicalDetails }: TesselInsured): boolean {
  return ANSWER_FIELDS.slice(0, 5).some((answer) => medicalDetails?.[answer] === 'Yes');
}

/**
 * Switches on the ABCD cover and the wellness benefit if somebody has asthma, high blood pressure, high cholesterol or
 * diabetes. Switches both covers off when nobody has such a condition any more.
 */
export function updateRequiredCovers(record: ThpPolicyModel, recordBefore: ThpPolicyModel): void {
  const isRequired = hasPersonWithHealthCondition(record);
  if (!isRequired && !hasPersonWithHealthCondition(recordBefore)) return; // the user can choose both covers freely
  const coverAnswer = isRequired ? 'Yes' : 'No';
  assignKnownFields(record.calculatePremiumData, {
    isAbcdCoverageSelected: coverAnswer,
    isHealthNWellnessBenefitCoverageSelected: coverAnswer,
  });
}
