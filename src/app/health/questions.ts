import { writeAnswers } from '../common/medical/answer-fields';
import { Answers, HealthPart, Question, QuestionSection } from '../common/medical/medical.rules';
import { HABITS, healthPart, ticked } from '../health-insurance/shared/health-questions';
import {
  LifestyleDetails,
  MedicalDetails,
  newMedicalDetails,
} from '../health-insurance/shared/health.model';
import { VarelTopUpPolicyModel } from '../health-insurance/varel-topup/varel-topup.model';
import { BankInsured, isOfTamrin } from './health.model';

interface BankPart extends HealthPart<VarelTopUpPolicyModel> {
  /** Saved quotes may have the answers only in the list of what was asked. Who has none was not asked yet. */
  takeListed(record: VarelTopUpPolicyModel): void;
}

const NUMBERS = ['One', 'Two', 'Three', 'Four'] as const;

// The back end records the questions along with the answers, so their words are fixed.
const ILLNESSES =
  'suffer from High Blood pressure, Diabetes, Heart disease, any type of cancer, Arthritis, Kidney problem, liver problems, HIV, Epilepsy (Fits), Stroke, Chronic obstructive pulmonary (Lung) disease etc?';
const DISORDERS =
  'suffer from any Nervous Disorder, any congenital anomalies or developed abnormalities?';

const OF_BANK = partOf([
  'Within the last 5 years have you or any of the proposed person been admitted to a hospital for an operation/medical treatment?',
  `Do you or any of the proposed person ${ILLNESSES}`,
  `Do you or any of the proposed person ${DISORDERS}`,
  'Do you or any of the proposed person take tablets/Medicines on a regular basis to treat diabetes, Blood pressure, kidney problem or any other ailment other than Vitamin tablets?',
]);

/** The last answer lies among the habits, in place of the one about alcohol. */
const OF_TAMRIN = partOf(
  [`Do you ${ILLNESSES}`, `Do you ${DISORDERS}`],
  [
    {
      answer: 'alcohol',
      tick: 'alcohol1',
      ask: 'Are there any pre - existing health conditions that you would like to disclose?',
    },
  ],
);

function partOf(
  asks: readonly string[],
  among: readonly Question<keyof LifestyleDetails>[] = [],
): BankPart {
  const health: QuestionSection<keyof MedicalDetails> = {
    heading: 'Health',
    isHealth: true,
    questions: asks.map((ask, at) => ({ ...ticked(`medicalQuestion${NUMBERS[at]}`), ask })),
  };
  const habits = HABITS.questions.filter(
    ({ amount, answer }) => amount && !among.some((one) => one.answer === answer),
  );
  const asked: readonly Question[] = [...health.questions, ...among];
  const part = healthPart(health, { ...HABITS, questions: [...among, ...habits] });
  return {
    ...part,
    sections: () => [
      { ...health, questions: asked },
      { ...HABITS, questions: habits },
    ],
    takeListed: ({ insuredDetailsData }) => {
      for (const member of insuredDetailsData as BankInsured[]) {
        const { MedicalQuestionAndAnswer: list = [], medicalDetails } = member;
        if (medicalDetails || !list.length) continue;
        const listed = list.map(({ answer, questionNumber }) => [
          asked[Number(questionNumber) - 1]?.answer,
          { yes: answer === 'Yes' },
        ]);
        const answers = Object.fromEntries(listed) as Answers;
        writeAnswers((member.medicalDetails = newMedicalDetails()), health.questions, answers);
        writeAnswers((member.lifestyleDetails ??= {} as LifestyleDetails), among, answers);
      }
    },
    enterAnswers: (record, people) => {
      part.enterAnswers(record, people);
      record.process = 'CalculatePremium';
      record.insuredDetailsData.forEach((member, at) => {
        const list = asked.map(({ answer, ask }, index) => ({
          question: ask,
          answer: people[at].answers[answer]?.yes ? 'Yes' : 'No',
          questionNumber: String(index + 1),
        }));
        const copies = asks.map((_, index) => [
          `question${NUMBERS[index]}Answer`,
          list[index].answer,
        ]);
        Object.assign(member, { MedicalQuestionAndAnswer: list }, Object.fromEntries(copies));
        member.lifestyleDetails!.otherHabitsPastYear ||= 'No'; // isn't asked here
      });
    },
  };
}

function partFor(record: VarelTopUpPolicyModel): BankPart {
  return isOfTamrin(record) ? OF_TAMRIN : OF_BANK;
}

/** Each bank has its own questions. */
export const BANK_HEALTH: BankPart = {
  sections: (record) => partFor(record).sections(record),
  people: (record) => partFor(record).people(record),
  enterAnswers: (record, people) => partFor(record).enterAnswers(record, people),
  enterIllnesses: (record, people) => partFor(record).enterIllnesses(record, people),
  takeListed: (record) => partFor(record).takeListed(record),
};
