import { assignTo } from '../common/assign-to';
import { writeAnswers } from '../common/medical/answer-fields';
import { Question, QuestionSection } from '../common/medical/medical.rules';
import {
  everydayNamesIn,
  HABITS,
  healthPart,
  ticked,
} from '../health-insurance/shared/health-questions';
import {
  LifestyleDetails,
  MedicalDetails,
  newMedicalDetails,
} from '../health-insurance/shared/health.model';
import { withCopies, PartWithCopies, answeredIn } from '../health-insurance/varel-topup/questions';
import { VarelTopUpPolicyModel } from '../health-insurance/varel-topup/varel-topup.model';
import { BankInsured, isOfTamrin } from './health.model';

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
  'For everyone who is covered',
);

function partOf(
  asks: readonly string[],
  among: readonly Question<keyof LifestyleDetails>[] = [],
  hint = '',
): PartWithCopies {
  const health: QuestionSection<keyof MedicalDetails> = {
    heading: 'Health',
    isHealth: true,
    questions: asks.map((ask, at) => ({
      ...ticked(`medicalQuestion${NUMBERS[at]}`),
      ask,
      hint: [everydayNamesIn(ask), hint].filter(Boolean).join('. '),
    })),
  };
  const habits = HABITS.questions.filter(
    ({ amount, answer }) => amount && !among.some((one) => one.answer === answer),
  );
  const asked: readonly Question[] = [...health.questions, ...among];
  const part = withCopies(
    healthPart(health, { ...HABITS, questions: [...among, ...habits] }),
    (member) => asked.map(({ answer }, at) => [answer, copiesOf(member, at)] as const),
    (member: BankInsured, answers) => {
      const { MedicalQuestionAndAnswer: listed = [] } = member;
      writeAnswers(member.medicalDetails!, answeredIn(health.questions, answers), answers);
      // A saved quote may list only the others
      const told = member.lifestyleDetails || listed[health.questions.length] ? among : [];
      if (told.length) {
        member.lifestyleDetails ??= {} as LifestyleDetails;
        writeAnswers(member.lifestyleDetails, answeredIn(told, answers), answers);
      }
      const list = [...health.questions, ...told].map(({ answer, ask }, at) => ({
        question: ask,
        answer: answer in answers ? (answers[answer].yes ? 'Yes' : 'No') : '',
        questionNumber: String(at + 1),
      }));
      const copies = asks.map((_, at) => [copyOf(at), list[at].answer]);
      assignTo(member, { MedicalQuestionAndAnswer: list }, Object.fromEntries(copies));
    },
  );
  return {
    ...part,
    sections: () => [
      { ...health, questions: asked },
      { ...HABITS, questions: habits },
    ],
    tellEverywhere: (record) => {
      for (const member of record.insuredDetailsData as BankInsured[]) {
        const isTold = member.MedicalQuestionAndAnswer?.some(({ answer }) => answer);
        if (isTold) member.medicalDetails ??= newMedicalDetails();
      }
      part.tellEverywhere(record);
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
function copiesOf(member: BankInsured, at: number): (string | undefined)[] {
  const { MedicalQuestionAndAnswer: list = [] } = member;
  const listed = list.filter(({ questionNumber }) => Number(questionNumber) === at + 1);
  return [member[copyOf(at)], ...listed.map(({ answer }) => answer)];
}

function copyOf(at: number) {
  return `question${NUMBERS[at]}Answer` as const;
}

function partFor(record: VarelTopUpPolicyModel): PartWithCopies {
  return isOfTamrin(record) ? OF_TAMRIN : OF_BANK;
}

/** Each bank has its own questions. */
export const BANK_HEALTH: PartWithCopies = {
  sections: (record) => partFor(record).sections(record),
  people: (record) => partFor(record).people(record),
  enterAnswers: (record, people) => partFor(record).enterAnswers(record, people),
  enterIllnesses: (record, people) => partFor(record).enterIllnesses(record, people),
  tellEverywhere: (record) => partFor(record).tellEverywhere(record),
};
