import { QUESTIONS } from '../../../environments/insurer/health';
import {
  readAnswers,
  saysNoToAll,
  withTicks,
  writeAnswers,
} from '../../common/medical/answer-fields';
import { HealthPart, lacksIllness, QuestionSection } from '../../common/medical/medical.rules';
import { peopleOf } from '../../common/people/relations';
import { isMissing } from '../../common/record/told';
import { FIRST_FOUR, HABITS, questionsIn, ticked, toldHealth } from '../shared/health-questions';
import { LifestyleDetails, MedicalDetails } from '../shared/health.model';
import { NirvasaInsured, RootObject } from './nirvasa.model';

const WORDS = QUESTIONS.Nirvasa;

/** A "Yes" to one of these is followed by the illness. */
const ILLNESSES: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: questionsIn(WORDS, ...FIRST_FOUR),
};

/** Nobody is asked further after a "Yes" to these. */
const OTHERS: QuestionSection<keyof MedicalDetails> = {
  heading: 'Other questions',
  questions: [
    { ...WORDS.medicalQuestionFive, answer: 'medicalQuestionFive' },
    { ...WORDS.medicalQuestionSix, ...ticked('medicalQuestionSix') },
  ],
};

const LIFESTYLE: QuestionSection<keyof LifestyleDetails> = {
  heading: HABITS.heading,
  questions: HABITS.questions
    .slice(0, 4)
    .map(({ answer, ask, hint, tick }) => ({ answer, ask, hint, tick })),
};

const MEDICAL = [...ILLNESSES.questions, ...OTHERS.questions];

export const NIRVASA_HEALTH: HealthPart<RootObject> = {
  sections: () => [ILLNESSES, OTHERS, LIFESTYLE],
  people: ({ insuredDetails }) =>
    peopleOf(insuredDetails).map((person, at) => {
      const { additionMedicalDetails, lifestyleDetailsData, medicalDetailsData } =
        insuredDetails[at];
      return {
        ...person,
        answers: {
          ...readAnswers(medicalDetailsData, MEDICAL),
          ...readAnswers(lifestyleDetailsData, LIFESTYLE.questions),
        },
        illnesses: additionMedicalDetails?.additionMedicalQuestionInfo ?? [],
      };
    }),
  enterAnswers: ({ insuredDetails }, people) =>
    people.forEach(({ answers }, at) => {
      const member = insuredDetails[at];
      member.medicalDetailsData ??= {};
      member.lifestyleDetailsData ??= {};
      writeAnswers(member.medicalDetailsData, MEDICAL, answers);
      writeAnswers(member.lifestyleDetailsData, LIFESTYLE.questions, answers);
    }),
  enterIllnesses: ({ insuredDetails }, people) =>
    people.forEach(({ illnesses }, at) => {
      insuredDetails[at].additionMedicalDetails = {
        additionMedicalQuestionInfo: illnesses.map((ill) => ({ ...ill, required1: 'true' })),
      };
    }),
};

/** What a saved quote tells of somebody's answers. */
export function toldAnswers({ lifestyleDetailsData: habits, medicalDetailsData }: Told): Told {
  const health = toldHealth(medicalDetailsData);
  return {
    medicalDetailsData: health && withTicks(health, MEDICAL),
    ...(saysNoToAll(health) && { additionMedicalDetails: { additionMedicalQuestionInfo: [] } }),
    ...(habits && { lifestyleDetailsData: withTicks(habits, LIFESTYLE.questions) }),
  };
}

type Told = Pick<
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
  if (!isNamed || isMissing(insured, ({ height }) => height, isDone)) return 'insured-details';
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
