import { QUESTIONS } from '../../../environments/insurer/health';
import { readAnswers, writeAnswers } from '../../common/medical/answer-fields';
import {
  hasIllnessName,
  HealthPart,
  isIll,
  QuestionSection,
} from '../../common/medical/medical.rules';
import { AskedQuestion, listQuestionsWithAnswers } from '../../common/summary/asked-questions';
import {
  createHealthAndHabitQuestions,
  createHealthQuestionList,
  FIRST_FOUR_QUESTIONS,
  getAnswerAndTickFields,
  HABIT_QUESTIONS,
} from '../shared/health-questions';
import { LifestyleDetails, MedicalDetails, newMedicalDetails } from '../shared/health.model';
import { DevazuInsured, DevazuPolicyModel } from './devazu.model';

const QUESTION_TEXTS = QUESTIONS.Devazu;

const HEALTH_QUESTIONS: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: [
    ...createHealthQuestionList(QUESTION_TEXTS, ...FIRST_FOUR_QUESTIONS, 'medicalQuestionSix'),
    {
      ...QUESTION_TEXTS.medicalQuestionFive,
      ...getAnswerAndTickFields('medicalQuestionFive'),
      household: true,
    },
  ],
};

const TOP_UP_QUESTIONS: QuestionSection<keyof DevazuInsured> = {
  heading: 'For the top-up',
  isHealth: true,
  questions: [
    {
      ...getAnswerAndTickFields('vtuMedicalQuestionOne'),
      ...QUESTIONS.VarelTopUp.medicalQuestionOne,
    },
    {
      ...getAnswerAndTickFields('vtuMedicalQuestionTwo'),
      ...QUESTIONS.VarelTopUp.medicalQuestionTwo,
    },
  ],
};

/** The questions about health and habits that sellers ask. */
export const DEVAZU_HEALTH = withKeptSeventhQuestionIllnesses(
  createDevazuHealthQuestions(HEALTH_QUESTIONS),
);

/** The questions for customers who buy without a seller. They include a seventh question, which sellers don't ask. */
export const DEVAZU_CUSTOMERS_HEALTH = createDevazuHealthQuestions(
  {
    ...HEALTH_QUESTIONS,
    questions: [
      ...HEALTH_QUESTIONS.questions,
      { ...QUESTION_TEXTS.medicalQuestionSeven, ...getAnswerAndTickFields('medicalQuestionSeven') },
    ],
  },
  createShortenedHabitSection,
);

function createDevazuHealthQuestions(
  healthSection: typeof HEALTH_QUESTIONS,
  getHabitSection: (record: DevazuPolicyModel) => typeof HABIT_QUESTIONS = () => HABIT_QUESTIONS,
): HealthPart<DevazuPolicyModel> {
  const baseQuestions = createHealthAndHabitQuestions(healthSection);
  return {
    sections: (record) => [
      healthSection,
      ...(hasTopUp(record) ? [TOP_UP_QUESTIONS] : []),
      getHabitSection(record),
    ],
    people: (record) =>
      baseQuestions.people(record).map((person, index) => {
        if (!hasTopUp(record)) return person;
        const member = record.insuredDetailsData[index];
        const answers = readAnswers(member, TOP_UP_QUESTIONS.questions);
        // Omit the top-up's answers if the person hasn't answered any health question yet. A "No" is then only the
        // default of a new record.
        const areAnswered = member.medicalDetails || isIll([TOP_UP_QUESTIONS], { answers });
        return areAnswered ? { ...person, answers: { ...person.answers, ...answers } } : person;
      }),
    applyAnswers: (record, people) => {
      const seventhAnswer = { medicalQuestionSeven: 'No', medicalQuestionSevenTem: false };
      for (const member of record.insuredDetailsData) {
        member.medicalDetails ??= { ...newMedicalDetails(), ...seventhAnswer };
      }
      baseQuestions.applyAnswers(record, people);
      record.insuredDetailsData.forEach((member, index) => {
        if (!hasTopUp(record)) return;
        writeAnswers(member, TOP_UP_QUESTIONS.questions, people[index].answers);
      });
    },
    applyIllnesses: baseQuestions.applyIllnesses,
    missingAnswers: findOmittedTopUpAnswerFields,
    findFirstIncompleteScreen: (record) => (lacksTopUpAnswers(record) ? 'medical-questions' : ''),
  };
}

/**
 * Keeps the illnesses that a customer has entered for the seventh question. The sellers' form doesn't ask this question
 * and would otherwise remove them.
 */
function withKeptSeventhQuestionIllnesses(
  healthQuestions: HealthPart<DevazuPolicyModel>,
): typeof healthQuestions {
  return {
    ...healthQuestions,
    applyIllnesses: (record, people) => {
      const peopleWithIllnesses = people.map((person, index) => {
        const { additionMedicalDetails: illnessesBefore, medicalDetails } =
          record.insuredDetailsData[index];
        const shouldKeepIllnesses =
          !person.illnesses.length && medicalDetails?.medicalQuestionSeven === 'Yes';
        return shouldKeepIllnesses
          ? { ...person, illnesses: illnessesBefore?.filter(hasIllnessName) ?? [] }
          : person;
      });
      healthQuestions.applyIllnesses(record, peopleWithIllnesses);
    },
  };
}

/**
 * Returns the questions about habits that also ask for an amount, such as cigarettes a day. The other questions, which
 * only sellers ask, are included if an insured person has already answered "Yes" to them.
 */
function createShortenedHabitSection({
  insuredDetailsData: members,
}: DevazuPolicyModel): typeof HABIT_QUESTIONS {
  const hasHabit = (habit: keyof LifestyleDetails) =>
    members.some(({ lifestyleDetails }) => lifestyleDetails?.[habit] === 'Yes');
  const questions = HABIT_QUESTIONS.questions.filter(
    ({ amount, answer }) => amount || hasHabit(answer),
  );
  return { ...HABIT_QUESTIONS, questions };
}

/**
 * Returns the health questions and answers that the customer declares to be true. Omits the top-up's questions until
 * all are answered. Includes a "Yes" to the seventh question, which sellers don't ask, if the customer gave it earlier.
 */
export function listDeclaredHealthQuestions(
  record: DevazuPolicyModel,
  healthQuestions = DEVAZU_HEALTH,
): readonly AskedQuestion[] {
  const people = healthQuestions.people(record);
  const isTopUpUnanswered = lacksTopUpAnswers(record);
  const sections = healthQuestions
    .sections(record)
    .filter((section) => !isTopUpUnanswered || section !== TOP_UP_QUESTIONS);
  const questions = listQuestionsWithAnswers(sections, people);
  if (healthQuestions === DEVAZU_CUSTOMERS_HEALTH) return questions;
  const namesWithSeventhQuestionYes = people
    .filter(
      (_, index) => record.insuredDetailsData[index].medicalDetails?.medicalQuestionSeven === 'Yes',
    )
    .map(({ name }) => name)
    .join(', ');
  return namesWithSeventhQuestionYes
    ? [
        ...questions,
        { ask: 'Another health question that was asked earlier', who: namesWithSeventhQuestionYes },
      ]
    : questions;
}

/**
 * Removes the illnesses of people who said "Yes" only to the top-up's questions. Call this after the top-up was
 * removed. The "Yes" stays in the record, in case the top-up is added again.
 */
export function clearRemovedTopUpHealthDetails(record: DevazuPolicyModel): void {
  if (hasTopUp(record)) return;
  const sections = DEVAZU_CUSTOMERS_HEALTH.sections(record); // a customer may have answered the seventh question
  DEVAZU_CUSTOMERS_HEALTH.people(record).forEach((person, index) => {
    const member = record.insuredDetailsData[index];
    if (!isIll([TOP_UP_QUESTIONS], { answers: readAnswers(member, TOP_UP_QUESTIONS.questions) }))
      return;
    for (const answerField of ['vtuMedicalQuestionOne', 'vtuMedicalQuestionTwo'] as const) {
      if (member[answerField] !== 'Yes') member[answerField] = '';
    }
    if (isIll(sections, person)) return;
    member.additionMedicalDetails = [];
    // Missing ticks (`…Tem`) show later that the illnesses were removed and have to be entered again.
    delete member.vtuMedicalQuestionOneTem;
    delete member.vtuMedicalQuestionTwoTem;
  });
}

function findOmittedTopUpAnswerFields(record: DevazuPolicyModel): string[] {
  if (!hasTopUp(record)) return [];
  const askedPeople = record.insuredDetailsData.filter(({ medicalDetails }) => medicalDetails);
  return TOP_UP_QUESTIONS.questions
    .map(({ answer }) => answer)
    .filter((answer) => askedPeople.some((member) => member[answer] === undefined));
}

function lacksTopUpAnswers(record: DevazuPolicyModel): boolean {
  return (
    hasTopUp(record) &&
    record.insuredDetailsData.some(
      (insured) => !insured.vtuMedicalQuestionOne || !insured.vtuMedicalQuestionTwo,
    )
  );
}

function hasTopUp({ isVTUOpted }: DevazuPolicyModel): boolean {
  return isVTUOpted === 'Yes';
}
