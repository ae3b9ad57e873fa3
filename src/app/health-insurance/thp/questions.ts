import { assignTo } from '../../common/assign-to';
import {
  hasIllnessName,
  HealthPart,
  MAX_ILLNESSES,
  newIllness,
} from '../../common/medical/medical.rules';
import {
  answerFields,
  healthPartWithoutHabits,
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

/** They are recorded with the answers, so they are asked word for word, blanks and dashes included. */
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

/** How it is recorded with its answer. */
export function recordedQuestion(at: number): Pick<RecordedAnswer, 'question' | 'questionNumber'> {
  return { question: QUESTION_TEXTS[at], questionNumber: String(at + 1) };
}

const baseHealthPart = healthPartWithoutHabits({
  heading: 'Health',
  isHealth: true,
  questions: ANSWER_FIELDS.map((answer, at) => ({
    ...answerFields(answer),
    ask: QUESTION_TEXTS[at],
    hint: [`Question ${at + 1} of ${QUESTION_TEXTS.length}`, illnessNamesHint(QUESTION_TEXTS[at])]
      .filter(Boolean)
      .join('. '),
    ...(answer === 'medicalQuestionSix' && { toldElsewhere: true }),
  })),
});

export const TESSEL_HEALTH: HealthPart<ThpPolicyModel> = {
  ...baseHealthPart,
  enterAnswers: (record, people) => {
    const isFirst = record.insuredDetailsData.every((one) => !one.medicalDetails);
    baseHealthPart.enterAnswers(record, people);
    for (const person of record.insuredDetailsData) {
      const readings = readingsOf(person);
      const conditions = conditionNames(person);
      person.MedicalQuestionAndAnswer = ANSWER_FIELDS.map((name, at) => ({
        answer: person.medicalDetails![name],
        ...recordedQuestion(at),
      }));
      const lastAnswer = person.MedicalQuestionAndAnswer[5];
      if (lastAnswer.answer === 'Yes') {
        lastAnswer.medicalQuestionSubQuestions = readings.length ? readings : newReadings();
      } else updateConditionRows(person, conditions);
    }
    // Nobody needs it, which the next screen says. Whoever wants it chooses it there.
    if (isFirst && !needsReadings(record))
      record.calculatePremiumData.isAbcdCoverageSelected = 'No';
  },
  missingScreen: (record) => {
    const { insuredDetailsData: people, isFinishedAsSaved } = record;
    const lacksSeverity = !hasCompleteReadings(record) || people.some(lacksReadings);
    if (lacksSeverity && !isFinishedAsSaved) return 'subquestions';
    return people.some(lacksDiagnosisDate) ? 'additional-medical' : '';
  },
};

function lacksReadings(person: TesselInsured): boolean {
  return person.medicalDetails?.medicalQuestionSix === 'Yes' && !conditionNames(person).length;
}

/** The readings name an illness, but only its own screen asks since when somebody has it. */
function lacksDiagnosisDate({ additionMedicalDetails: illnesses }: TesselInsured): boolean {
  return !!illnesses?.some((one) => one.nameOfIllness && !one.yearOfDiagnosis);
}

/** Between the conditions in the name of a row */
const SEPARATOR = ', ';

/**
 * With the readings, the conditions are told but for their date: new ones get a row under their names, and
 * others keep theirs, as long as somebody has them. An empty row stays for what the other questions are
 * about. `conditionsBefore`: the conditions until then.
 */
export function updateConditionRows(
  person: TesselInsured,
  conditionsBefore: readonly string[],
): void {
  const conditions = conditionNames(person);
  const rows = person.additionMedicalDetails?.length
    ? person.additionMedicalDetails
    : [newIllness()];
  const namedRows = rows
    .filter(hasIllnessName)
    .map((one) => ({
      ...one,
      nameOfIllness: remainingConditions(one.nameOfIllness, conditionsBefore, conditions),
    }))
    .filter(hasIllnessName);
  const emptyRows = hasOtherIllness(person) ? rows.filter((one) => !hasIllnessName(one)) : [];
  const namedConditions = namedRows.flatMap(({ nameOfIllness }) => nameOfIllness.split(SEPARATOR));
  // An earlier one without a row under its name was called otherwise.
  const conditionsWithRow = namedRows.length ? [...conditionsBefore, ...namedConditions] : [];
  const newConditions = conditions.filter((name) => !conditionsWithRow.includes(name));
  const hasRoom = namedRows.length + emptyRows.length < MAX_ILLNESSES;
  if (newConditions.length && hasRoom)
    namedRows.push({ ...newIllness(), nameOfIllness: newConditions.join(SEPARATOR) });
  person.additionMedicalDetails = [...namedRows, ...emptyRows];
}

/** A row that is named after conditions loses those that somebody no longer has. */
function remainingConditions(
  name: string,
  conditionsBefore: readonly string[],
  conditions: readonly string[],
): string {
  const names = name.split(SEPARATOR);
  if (!names.every((one) => conditionsBefore.includes(one))) return name;
  return names.filter((one) => conditions.includes(one)).join(SEPARATOR);
}

export function needsReadings({ insuredDetailsData }: ThpPolicyModel): boolean {
  return insuredDetailsData.some((one) => one.medicalDetails?.medicalQuestionSix === 'Yes');
}

/** Somebody has said "Yes" to a question that is not about the conditions with readings. */
export function hasAnyOtherIllness({ insuredDetailsData }: ThpPolicyModel): boolean {
  return insuredDetailsData.some(hasOtherIllness);
}

function hasOtherIllness({ medicalDetails }: TesselInsured): boolean {
  return ANSWER_FIELDS.slice(0, 5).some((answer) => medicalDetails?.[answer] === 'Yes');
}

/** Whose family has such a condition gets two covers with it, and loses them along with the last one. */
export function deriveCovers(record: ThpPolicyModel, before: ThpPolicyModel): void {
  const isRequired = hasConditions(record);
  if (!isRequired && !hasConditions(before)) return; // then both are chosen freely
  const answer = isRequired ? 'Yes' : 'No';
  assignTo(record.calculatePremiumData, {
    isAbcdCoverageSelected: answer,
    isHealthNWellnessBenefitCoverageSelected: answer,
  });
}
