import { assignTo } from '../common/assign-to';
import { writeAnswers } from '../common/medical/answer-fields';
import { Question, QuestionSection } from '../common/medical/medical.rules';
import {
  illnessNamesHint,
  HABIT_QUESTIONS,
  healthPartWithHabits,
  answerFields,
} from '../health-insurance/shared/health-questions';
import {
  LifestyleDetails,
  MedicalDetails,
  newMedicalDetails,
} from '../health-insurance/shared/health.model';
import {
  withCopies,
  HealthPartWithCopies,
  answeredQuestions,
} from '../health-insurance/varel-topup/questions';
import { VarelTopUpPolicyModel } from '../health-insurance/varel-topup/varel-topup.model';
import { BankInsured, isTamrinSale } from './health.model';

const NUMBER_WORDS = ['One', 'Two', 'Three', 'Four'] as const;

// The back end records the questions along with the answers, so their words are fixed.
const ILLNESSES_TEXT =
  'suffer from High Blood pressure, Diabetes, Heart disease, any type of cancer, Arthritis, Kidney problem, liver problems, HIV, Epilepsy (Fits), Stroke, Chronic obstructive pulmonary (Lung) disease etc?';
const DISORDERS_TEXT =
  'suffer from any Nervous Disorder, any congenital anomalies or developed abnormalities?';

const SELLERS_HEALTH = createBankHealthPart([
  'Within the last 5 years have you or any of the proposed person been admitted to a hospital for an operation/medical treatment?',
  `Do you or any of the proposed person ${ILLNESSES_TEXT}`,
  `Do you or any of the proposed person ${DISORDERS_TEXT}`,
  'Do you or any of the proposed person take tablets/Medicines on a regular basis to treat diabetes, Blood pressure, kidney problem or any other ailment other than Vitamin tablets?',
]);

/** The last answer lies among the habits, in place of the one about alcohol. */
const TAMRIN_HEALTH = createBankHealthPart(
  [`Do you ${ILLNESSES_TEXT}`, `Do you ${DISORDERS_TEXT}`],
  [
    {
      answer: 'alcohol',
      tick: 'alcohol1',
      ask: 'Are there any pre - existing health conditions that you would like to disclose?',
    },
  ],
  'For everyone who is covered',
);

function createBankHealthPart(
  questionTexts: readonly string[],
  habitQuestions: readonly Question<keyof LifestyleDetails>[] = [],
  hint = '',
): HealthPartWithCopies {
  const health: QuestionSection<keyof MedicalDetails> = {
    heading: 'Health',
    isHealth: true,
    questions: questionTexts.map((ask, at) => ({
      ...answerFields(`medicalQuestion${NUMBER_WORDS[at]}`),
      ask,
      hint: [illnessNamesHint(ask), hint].filter(Boolean).join('. '),
    })),
  };
  const habits = HABIT_QUESTIONS.questions.filter(
    ({ amount, answer }) => amount && !habitQuestions.some((one) => one.answer === answer),
  );
  const asked: readonly Question[] = [...health.questions, ...habitQuestions];
  const part = withCopies(
    healthPartWithHabits(health, { ...HABIT_QUESTIONS, questions: [...habitQuestions, ...habits] }),
    (member) => asked.map(({ answer }, at) => [answer, answerCopies(member, at)] as const),
    (member: BankInsured, answers) => {
      const { MedicalQuestionAndAnswer: listed = [] } = member;
      writeAnswers(member.medicalDetails!, answeredQuestions(health.questions, answers), answers);
      // A saved quote may list only the others
      const answeredHabits =
        member.lifestyleDetails || listed[health.questions.length] ? habitQuestions : [];
      if (answeredHabits.length) {
        member.lifestyleDetails ??= {} as LifestyleDetails;
        writeAnswers(member.lifestyleDetails, answeredQuestions(answeredHabits, answers), answers);
      }
      const list = [...health.questions, ...answeredHabits].map(({ answer, ask }, at) => ({
        question: ask,
        answer: answer in answers ? (answers[answer].yes ? 'Yes' : 'No') : '',
        questionNumber: String(at + 1),
      }));
      const copies = questionTexts.map((_, at) => [copyField(at), list[at].answer]);
      assignTo(member, { MedicalQuestionAndAnswer: list }, Object.fromEntries(copies));
    },
  );
  return {
    ...part,
    sections: () => [
      { ...health, questions: asked },
      { ...HABIT_QUESTIONS, questions: habits },
    ],
    syncCopies: (record) => {
      for (const member of record.insuredDetailsData as BankInsured[]) {
        const isAnswered = member.MedicalQuestionAndAnswer?.some(({ answer }) => answer);
        if (isAnswered) member.medicalDetails ??= newMedicalDetails();
      }
      part.syncCopies(record);
    },
    enterAnswers: (record, people) => {
      part.enterAnswers(record, people);
      record.process = 'CalculatePremium';
      for (const { lifestyleDetails } of record.insuredDetailsData) {
        lifestyleDetails!.otherHabitsPastYear ||= 'No'; // isn't asked here
      }
    },
  };
}

/** What stands in the list of what was asked, and with the person. */
function answerCopies(member: BankInsured, at: number): (string | undefined)[] {
  const { MedicalQuestionAndAnswer: list = [] } = member;
  const listed = list.filter(({ questionNumber }) => Number(questionNumber) === at + 1);
  return [member[copyField(at)], ...listed.map(({ answer }) => answer)];
}

function copyField(at: number) {
  return `question${NUMBER_WORDS[at]}Answer` as const;
}

function bankHealthPartFor(record: VarelTopUpPolicyModel): HealthPartWithCopies {
  return isTamrinSale(record) ? TAMRIN_HEALTH : SELLERS_HEALTH;
}

/** Each bank has its own questions. */
export const BANK_HEALTH: HealthPartWithCopies = {
  sections: (record) => bankHealthPartFor(record).sections(record),
  people: (record) => bankHealthPartFor(record).people(record),
  enterAnswers: (record, people) => bankHealthPartFor(record).enterAnswers(record, people),
  enterIllnesses: (record, people) => bankHealthPartFor(record).enterIllnesses(record, people),
  syncCopies: (record) => bankHealthPartFor(record).syncCopies(record),
};
