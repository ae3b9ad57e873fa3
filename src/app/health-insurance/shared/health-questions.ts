import * as INSURER_TEXTS from '../../../environments/insurer/health';
import { isYes, ReplyFlag } from '../../common/backend/reply-values';
import { readAnswers, writeAnswers } from '../../common/medical/answer-fields';
import { HealthPart, QuestionSection } from '../../common/medical/medical.rules';
import { toLabelledPeople } from '../../common/people/relations';
import {
  Habit,
  HealthPolicyRecord,
  LifestyleDetails,
  MedicalDetails,
  newLifestyleDetails,
  newMedicalDetails,
} from './health.model';

/** Returns the names of an answer's two fields, such as `medicalQuestionOne` and `medicalQuestionOneTem`. */
export function getAnswerAndTickFields<Answer extends string>(field: Answer) {
  return { answer: field, tick: `${field}Tem` as const };
}

/** Questions about illnesses. If a product has a screen for illnesses, a "Yes" to any of these questions opens it. */
export const FIRST_FOUR_QUESTIONS = [
  'medicalQuestionOne',
  'medicalQuestionTwo',
  'medicalQuestionThree',
  'medicalQuestionFour',
] as const;

type HealthAnswerField = Exclude<keyof MedicalDetails, `${string}Tem`>;

export function createHealthQuestionList<Answer extends HealthAnswerField>(
  questionTexts: Readonly<Record<Answer, INSURER_TEXTS.Question>>,
  ...fields: readonly Answer[]
): QuestionSection<keyof MedicalDetails>['questions'] {
  return fields.map((field) => ({ ...questionTexts[field], ...getAnswerAndTickFields(field) }));
}

/**
 * Returns everyday names of the illnesses in a question, for customers who don't know the medical terms. The insurer's
 * question itself can't be reworded.
 */
export function getIllnessSynonymsHint(questionText: string): string {
  return /diabetes/i.test(questionText)
    ? 'Diabetes is also called “sugar”, and high blood pressure “BP”'
    : '';
}

export const HABIT_QUESTIONS: QuestionSection<keyof LifestyleDetails> = {
  heading: 'Habits',
  questions: [
    createHabitQuestion('smoking'),
    createHabitQuestion('alcohol'),
    createHabitQuestion('anyOtherSubstance'),
    createHabitQuestion('narcotics'),
    { ...INSURER_TEXTS.HABITS.otherHabits, answer: 'otherHabits' },
    { ...INSURER_TEXTS.HABITS.otherHabitsPastYear, answer: 'otherHabitsPastYear' },
  ],
};

function createHabitQuestion<Name extends Habit>(habit: Name) {
  const { ask, hint, unit } = INSURER_TEXTS.HABITS[habit];
  const amount = {
    unit,
    quantity: `${habit}Quantity` as const,
    years: `${habit}NumberOfYears` as const,
  };
  return { answer: habit, ask, hint, tick: `${habit}1` as const, amount };
}

/**
 * Returns the health answers from a saved quote, or undefined if the person still has to be asked. Empty texts and
 * unticked boxes don't count as answers. Neither does a "No" in `questionOneAnswer`, because every request has it.
 */
export function getHealthAnswersUnlessEmpty<Answers extends object>(
  answers?: Answers,
): Answers | undefined {
  const entries = Object.entries(answers ?? {}) as [string, ReplyFlag | undefined][];
  const isAnswered = entries.some(([name, value]) =>
    /(Tem|Answer)$/.test(name) ? isYes(value) : value !== undefined && value !== '',
  );
  return isAnswered ? answers : undefined;
}

type RecordWithInsured = Pick<HealthPolicyRecord, 'insuredDetailsData'>;

/**
 * Returns the functions that read and write each person's health answers and illnesses. Use this for products that
 * don't ask about habits such as smoking.
 */
export function createHealthQuestionsWithoutHabits(
  healthSection: QuestionSection<keyof MedicalDetails>,
): HealthPart<RecordWithInsured> {
  return {
    sections: () => [healthSection],
    people: ({ insuredDetailsData: members }) =>
      toLabelledPeople(members).map((person, index) => ({
        ...person,
        answers: readAnswers(members[index].medicalDetails, healthSection.questions),
        illnesses: members[index].additionMedicalDetails ?? [],
      })),
    applyAnswers: ({ insuredDetailsData }, people) =>
      people.forEach(({ answers }, index) => {
        const member = insuredDetailsData[index];
        member.medicalDetails ??= newMedicalDetails();
        writeAnswers(member.medicalDetails, healthSection.questions, answers);
      }),
    applyIllnesses: ({ insuredDetailsData }, people) =>
      people.forEach(({ illnesses }, index) => {
        insuredDetailsData[index].additionMedicalDetails = [...illnesses];
      }),
  };
}

/** Returns the functions that read and write each person's health answers, illnesses and habits such as smoking. */
export function createHealthAndHabitQuestions(
  healthSection: QuestionSection<keyof MedicalDetails>,
  habitSection = HABIT_QUESTIONS,
): HealthPart<RecordWithInsured> {
  const questionsWithoutHabits = createHealthQuestionsWithoutHabits(healthSection);
  return {
    ...questionsWithoutHabits,
    sections: () => [healthSection, habitSection],
    people: (record) =>
      questionsWithoutHabits.people(record).map((person, index) => {
        const habits = record.insuredDetailsData[index].lifestyleDetails;
        return {
          ...person,
          answers: { ...person.answers, ...readAnswers(habits, habitSection.questions) },
        };
      }),
    applyAnswers: (record, people) => {
      questionsWithoutHabits.applyAnswers(record, people);
      people.forEach(({ answers }, index) => {
        const member = record.insuredDetailsData[index];
        member.lifestyleDetails ??= newLifestyleDetails();
        writeAnswers(member.lifestyleDetails, habitSection.questions, answers);
      });
    },
  };
}
