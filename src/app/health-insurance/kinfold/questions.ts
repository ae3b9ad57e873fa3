/*
 * Defines the health and lifestyle questions of Kinfold and connects them to the fields of each
 * insured person. `KINFOLD_HEALTH` is the interface for the shared medical screens: it reads
 * answers and illnesses from the record and writes them back. The other exported functions prepare
 * answers that come from a saved quote or go into a request. Missing answers stay missing when
 * read, so that an unanswered question can be told from a "No"; defaults are added only when
 * answers are applied or sent.
 */
import { KINFOLD_HABITS, QUESTIONS } from '../../../environments/insurer/health';
import { assignKnownFields } from '../../common/assign-to';
import {
  hasOnlyNoAnswers,
  readAnswers,
  withConsistentAnswers,
  writeAnswers,
} from '../../common/medical/answer-fields';
import { HealthPart, Question, QuestionSection } from '../../common/medical/medical.rules';
import { toLabelledPeople } from '../../common/people/relations';
import {
  createHealthQuestionList,
  FIRST_FOUR_QUESTIONS,
  getHealthAnswersUnlessEmpty,
  HABIT_QUESTIONS,
} from '../shared/health-questions';
import { Habit, MedicalDetails } from '../shared/health.model';
import type { InsuredDetail, KinfoldModel, LifeStyleInformation } from './kinfold.model';

const HEALTH_QUESTIONS: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: [
    ...createHealthQuestionList(
      QUESTIONS.Kinfold,
      ...FIRST_FOUR_QUESTIONS,
      'medicalQuestionSix',
      'medicalQuestionFive',
    ),
  ],
};

type LifestyleField = keyof LifeStyleInformation;

/**
 * The field names are passed in because they follow no common pattern. They must match the keys of
 * `LifeStyleInformation` exactly, including their spelling. The tick name is derived: 'smoking'
 * gives 'smoking1'.
 */
function createHabitQuestion(
  habitName: Habit,
  answerField: LifestyleField,
  quantityField: LifestyleField,
  yearsField: LifestyleField,
): Question<LifestyleField> {
  const { ask, hint, unit } = KINFOLD_HABITS[habitName];
  return {
    ask,
    hint,
    answer: answerField,
    tick: `${habitName}1`,
    amount: { unit, quantity: quantityField, years: yearsField },
  };
}

/**
 * The last two questions are written out because they have no fields for quantity and years.
 */
const LIFESTYLE_QUESTIONS: QuestionSection<LifestyleField> = {
  heading: HABIT_QUESTIONS.heading,
  questions: [
    createHabitQuestion('smoking', 'isSmoking', 'smokingDailyWeekly', 'noOfYearsSmoking'),
    createHabitQuestion('alcohol', 'isAlcoholic', 'alcoholCumsumeWeekly', 'noOfYearsOfSomsumtion'),
    createHabitQuestion(
      'anyOtherSubstance',
      'isOtherSubtancesUsed',
      'otherSubstancePerDay',
      'noOfYearsUsing',
    ),
    createHabitQuestion(
      'narcotics',
      'isNarcoticsUsed',
      'quantityOfNarcoticUsed',
      'noOfYearsNarcoticUses',
    ),
    { ...KINFOLD_HABITS.otherHabits, answer: 'otherHabits' },
    { ...KINFOLD_HABITS.otherHabitsPastYear, answer: 'otherHabitsPastYear' },
  ],
};

/**
 * People are matched to `insuredDetails` by index, so the lists passed to the apply functions must
 * keep the order and length of the list from `people`.
 */
export const KINFOLD_HEALTH: HealthPart<KinfoldModel> = {
  sections: () => [HEALTH_QUESTIONS, LIFESTYLE_QUESTIONS],
  people: ({ insuredDetails }) =>
    toLabelledPeople(insuredDetails.map((insured) => insured.insuredInformation)).map(
      (person, index) => {
        const member = insuredDetails[index];
        // The answers of both sections share one object. A field name used in both would let the
        // lifestyle answer replace the health answer.
        return {
          ...person,
          answers: {
            ...readAnswers(member.medicalQuestions, HEALTH_QUESTIONS.questions),
            ...readAnswers(member.lifeStyleInformation, LIFESTYLE_QUESTIONS.questions),
          },
          illnesses: member.additionalMedicalQuestions ?? [],
        };
      },
    ),
  applyAnswers: ({ insuredDetails }, people) =>
    people.forEach(({ answers }, index) => {
      const member = insuredDetails[index];
      // Creates missing answer objects first, since the `!` in the next two calls relies on them.
      // Existing answers are kept.
      assignKnownFields(member, withDefaultMemberAnswers(member));
      writeAnswers(member.medicalQuestions!, HEALTH_QUESTIONS.questions, answers);
      writeAnswers(member.lifeStyleInformation!, LIFESTYLE_QUESTIONS.questions, answers);
    }),
  applyIllnesses: ({ insuredDetails }, people) =>
    people.forEach(({ illnesses }, index) => {
      // Copies the list, so that adding or removing an illness in the form's list later doesn't
      // change the record.
      insuredDetails[index].additionalMedicalQuestions = [...illnesses];
    }),
};

/**
 * Prepares the answers of a saved quote for the record. Groups without answers stay undefined or
 * absent instead of turning into "No". The list of illnesses is set to empty only if the health
 * answers are all "No"; otherwise the field is left out.
 */
export function readSavedHealthAnswers({
  lifeStyleInformation: habits,
  medicalQuestions,
}: SavedAnswers): SavedAnswers {
  const givenAnswers = getHealthAnswersUnlessEmpty(medicalQuestions);
  return {
    medicalQuestions:
      givenAnswers && withConsistentAnswers(givenAnswers, HEALTH_QUESTIONS.questions),
    ...(hasOnlyNoAnswers(givenAnswers) && { additionalMedicalQuestions: [] }),
    ...(habits && {
      lifeStyleInformation: withConsistentAnswers(habits, LIFESTYLE_QUESTIONS.questions),
    }),
  };
}

type SavedAnswers = Omit<InsuredDetail, 'insuredInformation'>;

/** Returns the record with "No" for missing answers, because the back end requires answers for everybody. */
export function withDefaultHealthAnswers(record: KinfoldModel): KinfoldModel {
  // Copies the record and its members, so the defaults reach the request but not the caller's
  // record, where the questions still count as unanswered.
  return { ...record, insuredDetails: record.insuredDetails.map(withDefaultMemberAnswers) };
}

/**
 * Defaults apply to a whole group, not to single answers. A member with `medicalQuestions` but no
 * `lifeStyleInformation` keeps the former as it is and gets "No" for every lifestyle question.
 * Writing from an empty object produces these defaults.
 */
function withDefaultMemberAnswers(member: InsuredDetail): InsuredDetail {
  const medicalQuestions = {} as MedicalDetails;
  const lifeStyleInformation = {} as LifeStyleInformation;
  writeAnswers(medicalQuestions, HEALTH_QUESTIONS.questions, {});
  writeAnswers(lifeStyleInformation, LIFESTYLE_QUESTIONS.questions, {});
  return {
    ...member,
    medicalQuestions: member.medicalQuestions ?? medicalQuestions,
    lifeStyleInformation: member.lifeStyleInformation ?? lifeStyleInformation,
    additionalMedicalQuestions: member.additionalMedicalQuestions ?? [],
  };
}
