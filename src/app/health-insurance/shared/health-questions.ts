import * as INSURER from '../../../environments/insurer/health';
import { isYes, ReplyFlag } from '../../common/backend/reply-values';
import { readAnswers, writeAnswers } from '../../common/medical/answer-fields';
import { HealthPart, QuestionSection } from '../../common/medical/medical.rules';
import { labelPeople } from '../../common/people/relations';
import {
  Habit,
  HealthPolicyRecord,
  LifestyleDetails,
  MedicalDetails,
  newLifestyleDetails,
  newMedicalDetails,
} from './health.model';

/** Where a person's answer to a health question lies. */
export function answerFields<Answer extends string>(answer: Answer) {
  return { answer, tick: `${answer}Tem` as const };
}

/** What leads to an illness in each product that asks so far. */
export const FIRST_FOUR_QUESTIONS = [
  'medicalQuestionOne',
  'medicalQuestionTwo',
  'medicalQuestionThree',
  'medicalQuestionFour',
] as const;

type HealthAnswerField = Exclude<keyof MedicalDetails, `${string}Tem`>;

/** Health questions in the words that the insurer has for a product. */
export function buildQuestions<Answer extends HealthAnswerField>(
  texts: Readonly<Record<Answer, INSURER.Question>>,
  ...answers: readonly Answer[]
): QuestionSection<keyof MedicalDetails>['questions'] {
  return answers.map((answer) => ({ ...texts[answer], ...answerFields(answer) }));
}

/** For questions whose words are fixed: some know their illness only by this name. */
export function illnessNamesHint(ask: string): string {
  return /diabetes/i.test(ask)
    ? 'Diabetes is also called “sugar”, and high blood pressure “BP”'
    : '';
}

export const HABIT_QUESTIONS: QuestionSection<keyof LifestyleDetails> = {
  heading: 'Habits',
  questions: [
    habitQuestion('smoking'),
    habitQuestion('alcohol'),
    habitQuestion('anyOtherSubstance'),
    habitQuestion('narcotics'),
    { ...INSURER.HABITS.otherHabits, answer: 'otherHabits' },
    { ...INSURER.HABITS.otherHabitsPastYear, answer: 'otherHabitsPastYear' },
  ],
};

function habitQuestion<Name extends Habit>(answer: Name) {
  const { ask, hint, unit } = INSURER.HABITS[answer];
  const amount = {
    unit,
    quantity: `${answer}Quantity` as const,
    years: `${answer}NumberOfYears` as const,
  };
  return { answer, ask, hint, tick: `${answer}1` as const, amount };
}

/**
 * What a saved quote tells of somebody's health. Empty answers are none, nor are boxes without a tick, nor the "No" that
 * always goes out beside the answers ("questionOneAnswer"): whoever has nothing else is still to be asked.
 */
export function healthIfAnswered<Told extends object>(health?: Told): Told | undefined {
  const entries = Object.entries(health ?? {}) as [string, ReplyFlag | undefined][];
  const isAnswered = entries.some(([name, value]) =>
    /(Tem|Answer)$/.test(name) ? isYes(value) : value !== undefined && value !== '',
  );
  return isAnswered ? health : undefined;
}

type WithInsured = Pick<HealthPolicyRecord, 'insuredDetailsData'>;

/** Each person has their own answers to these questions, and their illnesses. */
export function healthPartWithoutHabits(
  health: QuestionSection<keyof MedicalDetails>,
): HealthPart<WithInsured> {
  return {
    sections: () => [health],
    people: ({ insuredDetailsData: members }) =>
      labelPeople(members).map((person, at) => ({
        ...person,
        answers: readAnswers(members[at].medicalDetails, health.questions),
        illnesses: members[at].additionMedicalDetails ?? [],
      })),
    enterAnswers: ({ insuredDetailsData }, people) =>
      people.forEach(({ answers }, at) => {
        const member = insuredDetailsData[at];
        member.medicalDetails ??= newMedicalDetails();
        writeAnswers(member.medicalDetails, health.questions, answers);
      }),
    enterIllnesses: ({ insuredDetailsData }, people) =>
      people.forEach(({ illnesses }, at) => {
        insuredDetailsData[at].additionMedicalDetails = [...illnesses];
      }),
  };
}

/** The same, of a product that asks for the habits too. */
export function healthPartWithHabits(
  health: QuestionSection<keyof MedicalDetails>,
  lifestyle = HABIT_QUESTIONS,
): HealthPart<WithInsured> {
  const medical = healthPartWithoutHabits(health);
  return {
    ...medical,
    sections: () => [health, lifestyle],
    people: (record) =>
      medical.people(record).map((person, at) => {
        const habits = record.insuredDetailsData[at].lifestyleDetails;
        return {
          ...person,
          answers: { ...person.answers, ...readAnswers(habits, lifestyle.questions) },
        };
      }),
    enterAnswers: (record, people) => {
      medical.enterAnswers(record, people);
      people.forEach(({ answers }, at) => {
        const member = record.insuredDetailsData[at];
        member.lifestyleDetails ??= newLifestyleDetails();
        writeAnswers(member.lifestyleDetails, lifestyle.questions, answers);
      });
    },
  };
}
