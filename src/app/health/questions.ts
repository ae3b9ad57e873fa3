/*
 * Builds the two sets of health questions for the banks' top-up and keeps the fields that store
 * the same answer in agreement. `createBankHealthQuestions` extends the shared questions with
 * functions that collect the copies of an answer and write the result back to them. `BANK_HEALTH`
 * then passes each call to the set that fits the record. A question's position determines its
 * field names and its number in the saved list, so the order of the questions is part of the
 * stored data.
 */
import { assignKnownFields } from '../common/assign-to';
import { writeAnswers } from '../common/medical/answer-fields';
import { Question, QuestionSection } from '../common/medical/medical.rules';
import {
  getIllnessSynonymsHint,
  HABIT_QUESTIONS,
  createHealthAndHabitQuestions,
  getAnswerAndTickFields,
} from '../health-insurance/shared/health-questions';
import {
  LifestyleDetails,
  MedicalDetails,
  newMedicalDetails,
} from '../health-insurance/shared/health.model';
import {
  withAnswerCopies,
  HealthPartWithAnswerCopies,
  getAnsweredQuestions,
} from '../health-insurance/varel-topup/questions';
import { VarelTopUpPolicyModel } from '../health-insurance/varel-topup/varel-topup.model';
import { BankInsured, isTamrinSale } from './health.model';

/**
 * Index 1 gives `medicalQuestionTwo` and `questionTwoAnswer`. A set can therefore have at most
 * four questions, counting the habits that are passed to `createBankHealthQuestions`.
 */
const NUMBER_WORDS = ['One', 'Two', 'Three', 'Four'] as const;

// The back end stores the questions with the answers, so their wording is fixed.
const ILLNESSES_QUESTION =
  'suffer from High Blood pressure, Diabetes, Heart disease, any type of cancer, Arthritis, Kidney problem, liver problems, HIV, Epilepsy (Fits), Stroke, Chronic obstructive pulmonary (Lung) disease etc?';
/**
 * Starts in the middle of a sentence, because each set puts its own subject in front.
 */
const DISORDERS_QUESTION =
  'suffer from any Nervous Disorder, any congenital anomalies or developed abnormalities?';

/**
 * Moving a text to another position would attach the answers in saved quotes to a different
 * question.
 */
const SELLERS_HEALTH = createBankHealthQuestions([
  'Within the last 5 years have you or any of the proposed person been admitted to a hospital for an operation/medical treatment?',
  `Do you or any of the proposed person ${ILLNESSES_QUESTION}`,
  `Do you or any of the proposed person ${DISORDERS_QUESTION}`,
  'Do you or any of the proposed person take tablets/Medicines on a regular basis to treat diabetes, Blood pressure, kidney problem or any other ailment other than Vitamin tablets?',
]);

/**
 * The health questions for employees of Tamrin. The answer about existing conditions is stored in the field for
 * alcohol.
 */
const TAMRIN_HEALTH = createBankHealthQuestions(
  [`Do you ${ILLNESSES_QUESTION}`, `Do you ${DISORDERS_QUESTION}`],
  [
    {
      answer: 'alcohol',
      tick: 'alcohol1',
      ask: 'Are there any pre - existing health conditions that you would like to disclose?',
    },
  ],
  'For everyone who is covered',
);

/**
 * The `habitQuestions` are asked together with the health questions, but their answers are stored
 * in `lifestyleDetails`.
 */
function createBankHealthQuestions(
  questionTexts: readonly string[],
  habitQuestions: readonly Question<keyof LifestyleDetails>[] = [],
  hintForAllQuestions = '',
): HealthPartWithAnswerCopies {
  const healthSection: QuestionSection<keyof MedicalDetails> = {
    heading: 'Health',
    isHealth: true,
    questions: questionTexts.map((ask, index) => ({
      ...getAnswerAndTickFields(`medicalQuestion${NUMBER_WORDS[index]}`),
      ask,
      hint: [getIllnessSynonymsHint(ask), hintForAllQuestions].filter(Boolean).join('. '),
    })),
  };
  // Leaves out a shared habit question if this set uses the same field for another question. For
  // employees of Tamrin, `alcohol` is taken, so the usual question about it must not be asked as
  // well.
  const otherHabitQuestions = HABIT_QUESTIONS.questions.filter(
    ({ amount, answer }) =>
      amount && !habitQuestions.some((habitQuestion) => habitQuestion.answer === answer),
  );
  // The habits must come last. After two health questions, `alcohol` has index 2 and so number 3
  // in the saved list.
  const healthAndHabitQuestions: readonly Question[] = [
    ...healthSection.questions,
    ...habitQuestions,
  ];
  // The second argument collects the copies of each answer, and the third writes the merged
  // answers to the fields.
  const questionsWithAnswerCopies = withAnswerCopies(
    createHealthAndHabitQuestions(healthSection, {
      ...HABIT_QUESTIONS,
      questions: [...habitQuestions, ...otherHabitQuestions],
    }),
    (member) =>
      healthAndHabitQuestions.map(
        ({ answer }, index) => [answer, findAnswerCopies(member, index)] as const,
      ),
    (member: BankInsured, answers) => {
      const { MedicalQuestionAndAnswer: savedAnswerList = [] } = member;
      // Needs `medicalDetails` to exist. For a saved quote with answers, `syncAnswerCopies` below
      // creates it first.
      writeAnswers(
        member.medicalDetails!,
        getAnsweredQuestions(healthSection.questions, answers),
        answers,
      );
      // A saved quote can have answers to the health questions, but none about habits. Missing answers must not become
      // "No".
      const answeredHabits =
        member.lifestyleDetails || savedAnswerList[healthSection.questions.length]
          ? habitQuestions
          : [];
      // With two health questions, a third entry in the saved list is enough for the habit to
      // count as answered. The person may then have no `lifestyleDetails` yet, so the object is
      // created to hold the answer.
      if (answeredHabits.length) {
        member.lifestyleDetails ??= {} as LifestyleDetails;
        writeAnswers(
          member.lifestyleDetails,
          getAnsweredQuestions(answeredHabits, answers),
          answers,
        );
      }
      // Replaces the whole list, with numbers from "1". A question that is missing from `answers`
      // gets an empty text, which keeps it apart from a "No".
      const updatedAnswerList = [...healthSection.questions, ...answeredHabits].map(
        ({ answer, ask }, index) => ({
          question: ask,
          answer: answer in answers ? (answers[answer].yes ? 'Yes' : 'No') : '',
          questionNumber: String(index + 1),
        }),
      );
      // Covers the health questions alone. For employees of Tamrin, these are `questionOneAnswer`
      // and `questionTwoAnswer`.
      const copiesByField = questionTexts.map((_, index) => [
        getAnswerCopyField(index),
        updatedAnswerList[index].answer,
      ]);
      assignKnownFields(
        member,
        { MedicalQuestionAndAnswer: updatedAnswerList },
        Object.fromEntries(copiesByField),
      );
    },
  );
  return {
    ...questionsWithAnswerCopies,
    // The screen lists this set's habit questions under the health heading, wherever their answers
    // are stored.
    sections: () => [
      { ...healthSection, questions: healthAndHabitQuestions },
      { ...HABIT_QUESTIONS, questions: otherHabitQuestions },
    ],
    syncAnswerCopies: (record) => {
      for (const member of record.insuredDetailsData as BankInsured[]) {
        // A list of empty answers doesn't count as answered, so such a person gets no
        // `medicalDetails` here. For the others, the object must be there before the copies are
        // merged.
        const isAnswered = member.MedicalQuestionAndAnswer?.some(({ answer }) => answer);
        if (isAnswered) member.medicalDetails ??= newMedicalDetails();
      }
      questionsWithAnswerCopies.syncAnswerCopies(record);
    },
    // The shared function must run first, because the loop expects `lifestyleDetails` for each
    // person. An answer that is already in `otherHabitsPastYear` is kept.
    applyAnswers: (record, people) => {
      questionsWithAnswerCopies.applyAnswers(record, people);
      record.process = 'CalculatePremium';
      for (const { lifestyleDetails } of record.insuredDetailsData) {
        lifestyleDetails!.otherHabitsPastYear ||= 'No'; // not asked in this edition
      }
    },
  };
}

/**
 * Returns the copies outside the person's details. For index 1, these are `questionTwoAnswer` and
 * the answers of all entries numbered "2", so a repeated number yields several values. A field
 * that isn't set yields `undefined`.
 */
function findAnswerCopies(member: BankInsured, questionIndex: number): (string | undefined)[] {
  const { MedicalQuestionAndAnswer: answerList = [] } = member;
  const answersToQuestion = answerList.filter(
    ({ questionNumber }) => Number(questionNumber) === questionIndex + 1,
  );
  return [
    member[getAnswerCopyField(questionIndex)],
    ...answersToQuestion.map(({ answer }) => answer),
  ];
}

/**
 * `as const` keeps the exact field names in the type, so that the compiler can check their use on
 * an insured person.
 */
function getAnswerCopyField(questionIndex: number) {
  return `question${NUMBER_WORDS[questionIndex]}Answer` as const;
}

function getBankHealthQuestions(record: VarelTopUpPolicyModel): HealthPartWithAnswerCopies {
  return isTamrinSale(record) ? TAMRIN_HEALTH : SELLERS_HEALTH;
}

/** The health questions of VarelTopUp for banks. Employees of Tamrin have questions of their own. */
export const BANK_HEALTH: HealthPartWithAnswerCopies = {
  // The set is looked up on each call, so the same object serves both kinds of sale.
  sections: (record) => getBankHealthQuestions(record).sections(record),
  people: (record) => getBankHealthQuestions(record).people(record),
  applyAnswers: (record, people) => getBankHealthQuestions(record).applyAnswers(record, people),
  applyIllnesses: (record, people) => getBankHealthQuestions(record).applyIllnesses(record, people),
  syncAnswerCopies: (record) => getBankHealthQuestions(record).syncAnswerCopies(record),
};
