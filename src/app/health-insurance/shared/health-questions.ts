import * as INSURER from '../../../environments/insurer/health';
import { Flag, isYes } from '../../common/backend/reply-values';
import { readAnswers, writeAnswers } from '../../common/medical/answer-fields';
import { HealthPart, QuestionSection } from '../../common/medical/medical.rules';
import { peopleOf } from '../../common/people/relations';
import {
  Habit,
  HealthPolicyRecord,
  LifestyleDetails,
  MedicalDetails,
  newLifestyleDetails,
  newMedicalDetails,
} from './health.model';

/** Where a person's answer to a health question lies. */
export function ticked<Answer extends string>(answer: Answer) {
  return { answer, tick: `${answer}Tem` as const };
}

/** What leads to an illness in each product that asks so far. */
export const FIRST_FOUR = [
  'medicalQuestionOne',
  'medicalQuestionTwo',
  'medicalQuestionThree',
  'medicalQuestionFour',
] as const;

type HealthAnswer = Exclude<keyof MedicalDetails, `${string}Tem`>;

/** Health questions in the words that the insurer has for a product. */
export function questionsIn<Answer extends HealthAnswer>(
  words: Readonly<Record<Answer, INSURER.Question>>,
  ...answers: readonly Answer[]
): QuestionSection<keyof MedicalDetails>['questions'] {
  return answers.map((answer) => ({ ...words[answer], ...ticked(answer) }));
}

/** For questions whose words are fixed: some know their illness only by this name. */
export function everydayNamesIn(ask: string): string {
  return /diabetes/i.test(ask)
    ? 'Diabetes is also called “sugar”, and high blood pressure “BP”'
    : '';
}

export const HABITS: QuestionSection<keyof LifestyleDetails> = {
  heading: 'Habits',
  questions: [
    habit('smoking'),
    habit('alcohol'),
    habit('anyOtherSubstance'),
    habit('narcotics'),
    { ...INSURER.HABITS.otherHabits, answer: 'otherHabits' },
    { ...INSURER.HABITS.otherHabitsPastYear, answer: 'otherHabitsPastYear' },
  ],
};

function habit<Name extends Habit>(answer: Name) {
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
export function toldHealth<Told extends object>(health?: Told): Told | undefined {
  const told = Object.entries(health ?? {}) as [string, Flag | undefined][];
  const isTold = told.some(([name, value]) =>
    /(Tem|Answer)$/.test(name) ? isYes(value) : value !== undefined && value !== '',
  );
  return isTold ? health : undefined;
}

type People = Pick<HealthPolicyRecord, 'insuredDetailsData'>;

/** Each person has their own answers to these questions, and their illnesses. */
export function medicalPart(health: QuestionSection<keyof MedicalDetails>): HealthPart<People> {
  return {
    sections: () => [health],
    people: ({ insuredDetailsData: members }) =>
      peopleOf(members).map((person, at) => ({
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
export function healthPart(
  health: QuestionSection<keyof MedicalDetails>,
  lifestyle = HABITS,
): HealthPart<People> {
  const medical = medicalPart(health);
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
