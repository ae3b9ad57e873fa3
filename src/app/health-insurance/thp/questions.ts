import { assignTo } from '../../common/assign-to';
import {
  HealthPart,
  isNamed,
  MOST_ILLNESSES,
  newIllness,
} from '../../common/medical/medical.rules';
import { everydayNamesIn, medicalPart, ticked } from '../shared/health-questions';
import {
  canBeSaved,
  conditionsOf,
  hasConditions,
  newReadings,
  readingsOf,
  RecordedAnswer,
} from './readings';
import { TesselInsured, ThpPolicyModel } from './thp.model';

/** They are recorded with the answers, so they are asked word for word, blanks and dashes included. */
const ASKED = [
  'Within the last 4 years have you consulted a doctor or healthcare professional for any symptoms, illness? (other than Preventive Health Check-up or Pre-Employment Health Check-up)',
  'Within the last 4 years have you underwent for any detailed investigation (e.g. X-ray, CT Scan, biopsy, MRI, Sonography, etc) (other than Preventive Health Check-up or Pre-Employment Health Check-up)',
  'Within the last 4 years have you been to a hospital for an operation/medical treatment, other than for COVID? ',
  'Do you take tablets and /or medicines on continuous basis to manage any disease condition or illness other than for Asthma, High Blood Pressure, High Cholesterol and Diabetes conditions and Vitamins and tonics?',
  'Have any of the person proposed to be insured ever suffered from or taken treatment, or hospitalized for or have been recommended to take investigations/medication/surgery or undergone a surgery for any of the following - Ulcer/Cyst/Cancer; Cardiac Disorder; Kidney or Urinary Tract Disorder; Disorder of muscle/bone/joint; Respiratory disorder; Digestive tract or gastrointestinal disorder; Nervous System disorder; Mental Illness or disorder, HIV or AIDS or any other illness/disease',
  'Have any of the person proposed to be insured ever suffered from or taken treatment, or hospitalized for or have been recommended to take investigations/medication for any of the following – Asthma, High Blood Pressure, High Cholesterol and Diabetes (ABCD)',
];

export const ANSWERS = [
  'medicalQuestionOne',
  'medicalQuestionTwo',
  'medicalQuestionThree',
  'medicalQuestionFour',
  'medicalQuestionFive',
  'medicalQuestionSix',
] as const;

/** How it is recorded with its answer. */
export function questionAt(at: number): Pick<RecordedAnswer, 'question' | 'questionNumber'> {
  return { question: ASKED[at], questionNumber: String(at + 1) };
}

const part = medicalPart({
  heading: 'Health',
  isHealth: true,
  questions: ANSWERS.map((answer, at) => ({
    ...ticked(answer),
    ask: ASKED[at],
    hint: [`Question ${at + 1} of ${ASKED.length}`, everydayNamesIn(ASKED[at])]
      .filter(Boolean)
      .join('. '),
    ...(answer === 'medicalQuestionSix' && { toldElsewhere: true }),
  })),
});

export const TESSEL_HEALTH: HealthPart<ThpPolicyModel> = {
  ...part,
  enterAnswers: (record, people) => {
    const isFirst = record.insuredDetailsData.every((one) => !one.medicalDetails);
    part.enterAnswers(record, people);
    for (const person of record.insuredDetailsData) {
      const readings = readingsOf(person);
      const conditions = conditionsOf(person);
      person.MedicalQuestionAndAnswer = ANSWERS.map((name, at) => ({
        answer: person.medicalDetails![name],
        ...questionAt(at),
      }));
      const last = person.MedicalQuestionAndAnswer[5];
      if (last.answer === 'Yes') {
        last.medicalQuestionSubQuestions = readings.length ? readings : newReadings();
      } else nameConditions(person, conditions);
    }
    // Nobody needs it, which the next screen says. Whoever wants it chooses it there.
    if (isFirst && !asksReadings(record)) record.calculatePremiumData.isAbcdCoverageSelected = 'No';
  },
  unanswered: (record) => {
    const { insuredDetailsData: people, isFinishedAsSaved } = record;
    const isOpen = !canBeSaved(record) || people.some(lacksReadings);
    if (isOpen && !isFinishedAsSaved) return 'subquestions';
    return people.some(lacksDate) ? 'additional-medical' : '';
  },
};

function lacksReadings(person: TesselInsured): boolean {
  return person.medicalDetails?.medicalQuestionSix === 'Yes' && !conditionsOf(person).length;
}

/** The readings name an illness, but only its own screen asks since when somebody has it. */
function lacksDate({ additionMedicalDetails: illnesses }: TesselInsured): boolean {
  return !!illnesses?.some((one) => one.nameOfIllness && !one.yearOfDiagnosis);
}

/** Between the conditions in the name of a row */
const AND = ', ';

/**
 * With the readings, the conditions are told but for their date: new ones get a row under their names, and
 * others keep theirs, as long as somebody has them. An empty row stays for what the other questions are
 * about. `before`: the conditions until then.
 */
export function nameConditions(person: TesselInsured, before: readonly string[]): void {
  const conditions = conditionsOf(person);
  const rows = person.additionMedicalDetails?.length
    ? person.additionMedicalDetails
    : [newIllness()];
  const told = rows
    .filter(isNamed)
    .map((one) => ({ ...one, nameOfIllness: nameNow(one.nameOfIllness, before, conditions) }))
    .filter(isNamed);
  const open = hasOtherIllness(person) ? rows.filter((one) => !isNamed(one)) : [];
  const named = told.flatMap(({ nameOfIllness }) => nameOfIllness.split(AND));
  // An earlier one without a row under its name was called otherwise.
  const known = told.length ? [...before, ...named] : [];
  const added = conditions.filter((name) => !known.includes(name));
  const hasRoom = told.length + open.length < MOST_ILLNESSES;
  if (added.length && hasRoom) told.push({ ...newIllness(), nameOfIllness: added.join(AND) });
  person.additionMedicalDetails = [...told, ...open];
}

/** A row that is named after conditions loses those that somebody no longer has. */
function nameNow(name: string, before: readonly string[], now: readonly string[]): string {
  const names = name.split(AND);
  if (!names.every((one) => before.includes(one))) return name;
  return names.filter((one) => now.includes(one)).join(AND);
}

export function asksReadings({ insuredDetailsData }: ThpPolicyModel): boolean {
  return insuredDetailsData.some((one) => one.medicalDetails?.medicalQuestionSix === 'Yes');
}

/** Somebody has said "Yes" to a question that is not about the conditions with readings. */
export function isOtherwiseIll({ insuredDetailsData }: ThpPolicyModel): boolean {
  return insuredDetailsData.some(hasOtherIllness);
}

function hasOtherIllness({ medicalDetails }: TesselInsured): boolean {
  return ANSWERS.slice(0, 5).some((answer) => medicalDetails?.[answer] === 'Yes');
}

/** Whose family has such a condition gets two covers with it, and loses them along with the last one. */
export function settleCovers(record: ThpPolicyModel, before: ThpPolicyModel): void {
  const isForced = hasConditions(record);
  if (!isForced && !hasConditions(before)) return; // then both are chosen freely
  const covers = isForced ? 'Yes' : 'No';
  assignTo(record.calculatePremiumData, {
    isAbcdCoverageSelected: covers,
    isHealthNWellnessBenefitCoverageSelected: covers,
  });
}
