import { KINFOLD_HABITS, QUESTIONS } from '../../../environments/insurer/health';
import { assignTo } from '../../common/assign-to';
import {
  readAnswers,
  saysNoToAll,
  withTicks,
  writeAnswers,
} from '../../common/medical/answer-fields';
import { HealthPart, Question, QuestionSection } from '../../common/medical/medical.rules';
import { peopleOf } from '../../common/people/relations';
import { FIRST_FOUR, HABITS, questionsIn, toldHealth } from '../shared/health-questions';
import { Habit, MedicalDetails } from '../shared/health.model';
import type { InsuredDetail, KinfoldModel, LifeStyleInformation } from './kinfold.model';

const HEALTH: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: [
    ...questionsIn(QUESTIONS.Kinfold, ...FIRST_FOUR, 'medicalQuestionSix', 'medicalQuestionFive'),
  ],
};

type Life = keyof LifeStyleInformation;

/** Asked as all health products do; the answers have other names. */
function habit(asked: Habit, answer: Life, quantity: Life, years: Life): Question<Life> {
  const { ask, hint, unit } = KINFOLD_HABITS[asked];
  return { ask, hint, answer, tick: `${asked}1`, amount: { unit, quantity, years } };
}

const LIFESTYLE: QuestionSection<Life> = {
  heading: HABITS.heading,
  questions: [
    habit('smoking', 'isSmoking', 'smokingDailyWeekly', 'noOfYearsSmoking'),
    habit('alcohol', 'isAlcoholic', 'alcoholCumsumeWeekly', 'noOfYearsOfSomsumtion'),
    habit('anyOtherSubstance', 'isOtherSubtancesUsed', 'otherSubstancePerDay', 'noOfYearsUsing'),
    habit('narcotics', 'isNarcoticsUsed', 'quantityOfNarcoticUsed', 'noOfYearsNarcoticUses'),
    { ...KINFOLD_HABITS.otherHabits, answer: 'otherHabits' },
    { ...KINFOLD_HABITS.otherHabitsPastYear, answer: 'otherHabitsPastYear' },
  ],
};

/** What is asked about the health and the habits of the family, and where the answers lie. */
export const KINFOLD_HEALTH: HealthPart<KinfoldModel> = {
  sections: () => [HEALTH, LIFESTYLE],
  people: ({ insuredDetails }) =>
    peopleOf(insuredDetails.map((one) => one.insuredInformation)).map((person, at) => {
      const member = insuredDetails[at];
      return {
        ...person,
        answers: {
          ...readAnswers(member.medicalQuestions, HEALTH.questions),
          ...readAnswers(member.lifeStyleInformation, LIFESTYLE.questions),
        },
        illnesses: member.additionalMedicalQuestions ?? [],
      };
    }),
  enterAnswers: ({ insuredDetails }, people) =>
    people.forEach(({ answers }, at) => {
      const member = insuredDetails[at];
      assignTo(member, answered(member));
      writeAnswers(member.medicalQuestions!, HEALTH.questions, answers);
      writeAnswers(member.lifeStyleInformation!, LIFESTYLE.questions, answers);
    }),
  enterIllnesses: ({ insuredDetails }, people) =>
    people.forEach(({ illnesses }, at) => {
      insuredDetails[at].additionalMedicalQuestions = [...illnesses];
    }),
};

/** What a saved quote tells of somebody's answers. */
export function toldAnswers({ lifeStyleInformation: habits, medicalQuestions }: Told): Told {
  const health = toldHealth(medicalQuestions);
  return {
    medicalQuestions: health && withTicks(health, HEALTH.questions),
    ...(saysNoToAll(health) && { additionalMedicalQuestions: [] }),
    ...(habits && { lifeStyleInformation: withTicks(habits, LIFESTYLE.questions) }),
  };
}

type Told = Omit<InsuredDetail, 'insuredInformation'>;

/** The back end takes nobody without answers. Until they are given, a "No" to all stands in for them. */
export function withAnswers(record: KinfoldModel): KinfoldModel {
  return { ...record, insuredDetails: record.insuredDetails.map(answered) };
}

function answered(member: InsuredDetail): InsuredDetail {
  const medicalQuestions = {} as MedicalDetails;
  const lifeStyleInformation = {} as LifeStyleInformation;
  writeAnswers(medicalQuestions, HEALTH.questions, {});
  writeAnswers(lifeStyleInformation, LIFESTYLE.questions, {});
  return {
    ...member,
    medicalQuestions: member.medicalQuestions ?? medicalQuestions,
    lifeStyleInformation: member.lifeStyleInformation ?? lifeStyleInformation,
    additionalMedicalQuestions: member.additionalMedicalQuestions ?? [],
  };
}
