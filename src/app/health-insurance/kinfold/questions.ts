import { readAnswers, writeAnswers } from '../../common/medical/answer-fields';
import { HealthPart, Question, QuestionSection } from '../../common/medical/medical.rules';
import { peopleOf } from '../../common/people/relations';
import { HABITS, ILLNESS_QUESTIONS, ticked } from '../shared/health-questions';
import { LifestyleDetails, MedicalDetails } from '../shared/health.model';
import type { InsuredDetail, KinfoldModel, LifeStyleInformation } from './kinfold.model';

const HEALTH: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: [
    ...ILLNESS_QUESTIONS,
    {
      ...ticked('medicalQuestionFive'),
      ask: 'Does anyone have a disability, or an illness since birth?',
    },
  ],
};

type HabitQuestion = Question<keyof LifeStyleInformation>;

/** Asked as all health products do; the answers have other names. */
function habit(asked: keyof LifestyleDetails, fields: Omit<HabitQuestion, 'ask'>): HabitQuestion {
  return { ...fields, ask: HABITS.questions.find(({ answer }) => answer === asked)!.ask };
}

const LIFESTYLE: QuestionSection<keyof LifeStyleInformation> = {
  heading: HABITS.heading,
  questions: [
    habit('smoking', {
      answer: 'isSmoking',
      tick: 'smoking1',
      amount: {
        unit: 'Cigarettes a day',
        quantity: 'smokingDailyWeekly',
        years: 'noOfYearsSmoking',
      },
    }),
    habit('alcohol', {
      answer: 'isAlcoholic',
      tick: 'alcohol1',
      amount: {
        unit: 'Glasses a week',
        quantity: 'alcoholCumsumeWeekly',
        years: 'noOfYearsOfSomsumtion',
      },
    }),
    habit('anyOtherSubstance', {
      answer: 'isOtherSubtancesUsed',
      tick: 'anyOtherSubstance1',
      amount: { unit: 'Times a day', quantity: 'otherSubstancePerDay', years: 'noOfYearsUsing' },
    }),
    habit('narcotics', {
      answer: 'isNarcoticsUsed',
      tick: 'narcotics1',
      amount: {
        unit: 'Times a week',
        quantity: 'quantityOfNarcoticUsed',
        years: 'noOfYearsNarcoticUses',
      },
    }),
    habit('otherHabits', { answer: 'otherHabits' }),
    habit('otherHabitsPastYear', { answer: 'otherHabitsPastYear' }),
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
      Object.assign(member, answered(member));
      writeAnswers(member.medicalQuestions!, HEALTH.questions, answers);
      writeAnswers(member.lifeStyleInformation!, LIFESTYLE.questions, answers);
    }),
  enterIllnesses: ({ insuredDetails }, people) =>
    people.forEach(({ illnesses }, at) => {
      insuredDetails[at].additionalMedicalQuestions = [...illnesses];
    }),
};

/** The back end takes nobody without answers. Until they are given, a "No" to all stands in for them. */
export function withAnswers(record: KinfoldModel): KinfoldModel {
  return { ...record, insuredDetails: record.insuredDetails.map(answered) };
}

function answered(member: InsuredDetail): InsuredDetail {
  const medicalQuestions = {} as MedicalDetails;
  const lifeStyleInformation = {} as LifeStyleInformation;
  writeAnswers(medicalQuestions, HEALTH.questions, {});
  writeAnswers(lifeStyleInformation, LIFESTYLE.questions, {});
  return { medicalQuestions, lifeStyleInformation, additionalMedicalQuestions: [], ...member };
}
