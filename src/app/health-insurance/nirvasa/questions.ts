import { QUESTIONS } from '../../../environments/insurer/health';
import {
  readAnswers,
  saysNoToAll,
  withTicks,
  writeAnswers,
} from '../../common/medical/answer-fields';
import { HealthPart, lacksIllness, QuestionSection } from '../../common/medical/medical.rules';
import { labelPeople } from '../../common/people/relations';
import { isMissingForSome } from '../../common/saved-quote/missing-entries';
import {
  answerFields,
  buildQuestions,
  FIRST_FOUR_QUESTIONS,
  HABIT_QUESTIONS,
  healthIfAnswered,
} from '../shared/health-questions';
import { LifestyleDetails, MedicalDetails } from '../shared/health.model';
import { NirvasaInsured, RootObject } from './nirvasa.model';

const QUESTION_TEXTS = QUESTIONS.Nirvasa;

/** A "Yes" to one of these is followed by the illness. */
const ILLNESS_QUESTIONS: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: buildQuestions(QUESTION_TEXTS, ...FIRST_FOUR_QUESTIONS),
};

/** Nobody is asked further after a "Yes" to these. */
const OTHER_QUESTIONS: QuestionSection<keyof MedicalDetails> = {
  heading: 'Other questions',
  questions: [
    { ...QUESTION_TEXTS.medicalQuestionFive, answer: 'medicalQuestionFive' },
    { ...QUESTION_TEXTS.medicalQuestionSix, ...answerFields('medicalQuestionSix') },
  ],
};

const LIFESTYLE_QUESTIONS: QuestionSection<keyof LifestyleDetails> = {
  heading: HABIT_QUESTIONS.heading,
  questions: HABIT_QUESTIONS.questions
    .slice(0, 4)
    .map(({ answer, ask, hint, tick }) => ({ answer, ask, hint, tick })),
};

const MEDICAL_QUESTIONS = [...ILLNESS_QUESTIONS.questions, ...OTHER_QUESTIONS.questions];

export const NIRVASA_HEALTH: HealthPart<RootObject> = {
  sections: () => [ILLNESS_QUESTIONS, OTHER_QUESTIONS, LIFESTYLE_QUESTIONS],
  people: ({ insuredDetails }) =>
    labelPeople(insuredDetails).map((person, at) => {
      const { additionMedicalDetails, lifestyleDetailsData, medicalDetailsData } =
        insuredDetails[at];
      return {
        ...person,
        answers: {
          ...readAnswers(medicalDetailsData, MEDICAL_QUESTIONS),
          ...readAnswers(lifestyleDetailsData, LIFESTYLE_QUESTIONS.questions),
        },
        illnesses: additionMedicalDetails?.additionMedicalQuestionInfo ?? [],
      };
    }),
  enterAnswers: ({ insuredDetails }, people) =>
    people.forEach(({ answers }, at) => {
      const member = insuredDetails[at];
      member.medicalDetailsData ??= {};
      member.lifestyleDetailsData ??= {};
      writeAnswers(member.medicalDetailsData, MEDICAL_QUESTIONS, answers);
      writeAnswers(member.lifestyleDetailsData, LIFESTYLE_QUESTIONS.questions, answers);
    }),
  enterIllnesses: ({ insuredDetails }, people) =>
    people.forEach(({ illnesses }, at) => {
      insuredDetails[at].additionMedicalDetails = {
        additionMedicalQuestionInfo: illnesses.map((ill) => ({ ...ill, required1: 'true' })),
      };
    }),
};

/** What a saved quote tells of somebody's answers. */
export function readSavedAnswers({
  lifestyleDetailsData: habits,
  medicalDetailsData,
}: SavedAnswers): SavedAnswers {
  const health = healthIfAnswered(medicalDetailsData);
  return {
    medicalDetailsData: health && withTicks(health, MEDICAL_QUESTIONS),
    ...(saysNoToAll(health) && { additionMedicalDetails: { additionMedicalQuestionInfo: [] } }),
    ...(habits && { lifestyleDetailsData: withTicks(habits, LIFESTYLE_QUESTIONS.questions) }),
  };
}

type SavedAnswers = Pick<
  NirvasaInsured,
  'additionMedicalDetails' | 'lifestyleDetailsData' | 'medicalDetailsData'
>;

export function haveAnswered(people: readonly NirvasaInsured[]): boolean {
  return people.every((one) => one.medicalDetailsData);
}

/** The first screen that is not filled in; '' when the proposal is complete. `isSeller`: who goes on. `isChanged`: see `SaleRules`. */
export function missingScreen(record: RootObject, isSeller: boolean, isChanged = false): string {
  const { autoRenewal, insuredDetails: insured, proposerDetails: proposer } = record;
  const isDone = isFinished(record) && !isChanged;
  const isNamed = insured.every(({ firstName, lastName }) => firstName || lastName);
  if (isSeller && !proposer.address1 && !autoRenewal && !isNamed) return 'premium-details';
  if (!isNamed || isMissingForSome(insured, ({ height }) => height, isDone))
    return 'insured-details';
  // Also where it tells of nobody: whoever has come in place of all others was never asked.
  if (!haveAnswered(insured)) return 'medical-questions';
  const { people, sections } = NIRVASA_HEALTH;
  if (lacksIllness(sections(record), people(record), isDone)) return 'additional-medical';
  return isFinished(record) && ![proposer.mobileNumber, proposer.emailId].includes('')
    ? ''
    : 'proposer-details';
}

/** The address is asked for last. */
export function isFinished({ proposerDetails }: RootObject): boolean {
  return !!proposerDetails.address1;
}
