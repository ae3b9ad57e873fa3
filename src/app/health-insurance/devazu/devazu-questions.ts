import { QUESTIONS } from '../../../environments/insurer/health';
import { readAnswers, writeAnswers } from '../../common/medical/answer-fields';
import {
  hasIllnessName,
  HealthPart,
  isIll,
  QuestionSection,
} from '../../common/medical/medical.rules';
import { AskedQuestion, listAskedQuestions } from '../../common/summary/asked-questions';
import {
  answerAndTickFields,
  buildQuestions,
  createHealthPartWithHabits,
  FIRST_FOUR_QUESTIONS,
  HABIT_QUESTIONS,
} from '../shared/health-questions';
import { LifestyleDetails, MedicalDetails, newMedicalDetails } from '../shared/health.model';
import { DevazuInsured, DevazuPolicyModel } from './devazu.model';

const QUESTION_TEXTS = QUESTIONS.Devazu;

const HEALTH_QUESTIONS: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: [
    ...buildQuestions(QUESTION_TEXTS, ...FIRST_FOUR_QUESTIONS, 'medicalQuestionSix'),
    {
      ...QUESTION_TEXTS.medicalQuestionFive,
      ...answerAndTickFields('medicalQuestionFive'),
      household: true,
    },
  ],
};

const TOP_UP_QUESTIONS: QuestionSection<keyof DevazuInsured> = {
  heading: 'For the top-up',
  isHealth: true,
  questions: [
    { ...answerAndTickFields('vtuMedicalQuestionOne'), ...QUESTIONS.VarelTopUp.medicalQuestionOne },
    { ...answerAndTickFields('vtuMedicalQuestionTwo'), ...QUESTIONS.VarelTopUp.medicalQuestionTwo },
  ],
};

/** The questions about health and habits that sellers ask. */
export const DEVAZU_HEALTH = keepSeventhQuestionIllnesses(createDevazuHealthPart(HEALTH_QUESTIONS));

/** The questions for customers who buy by themselves. There is a seventh one, because no seller asks for details. */
export const DEVAZU_CUSTOMERS_HEALTH = createDevazuHealthPart(
  {
    ...HEALTH_QUESTIONS,
    questions: [
      ...HEALTH_QUESTIONS.questions,
      { ...QUESTION_TEXTS.medicalQuestionSeven, ...answerAndTickFields('medicalQuestionSeven') },
    ],
  },
  createMainHabitSection,
);

function createDevazuHealthPart(
  healthSection: typeof HEALTH_QUESTIONS,
  getHabitSection: (record: DevazuPolicyModel) => typeof HABIT_QUESTIONS = () => HABIT_QUESTIONS,
): HealthPart<DevazuPolicyModel> {
  const basePart = createHealthPartWithHabits(healthSection);
  return {
    sections: (record) => [
      healthSection,
      ...(hasTopUp(record) ? [TOP_UP_QUESTIONS] : []),
      getHabitSection(record),
    ],
    people: (record) =>
      basePart.people(record).map((person, index) => {
        if (!hasTopUp(record)) return person;
        const member = record.insuredDetailsData[index];
        const answers = readAnswers(member, TOP_UP_QUESTIONS.questions);
        // If neither is true, a "No" is only the default of a new person, and the answers aren't read.
        const areAnswered = member.medicalDetails || isIll([TOP_UP_QUESTIONS], { answers });
        return areAnswered ? { ...person, answers: { ...person.answers, ...answers } } : person;
      }),
    applyAnswers: (record, people) => {
      const seventhAnswer = { medicalQuestionSeven: 'No', medicalQuestionSevenTem: false };
      for (const member of record.insuredDetailsData) {
        member.medicalDetails ??= { ...newMedicalDetails(), ...seventhAnswer };
      }
      basePart.applyAnswers(record, people);
      record.insuredDetailsData.forEach((member, index) => {
        if (!hasTopUp(record)) return;
        writeAnswers(member, TOP_UP_QUESTIONS.questions, people[index].answers);
      });
    },
    applyIllnesses: basePart.applyIllnesses,
    missingAnswers: missingTopUpAnswers,
    firstIncompleteScreen: (record) => (lacksTopUpAnswers(record) ? 'medical-questions' : ''),
  };
}

/**
 * Keeps the illnesses that a customer has entered for the seventh question, because the sellers' form doesn't ask
 * it.
 */
function keepSeventhQuestionIllnesses(part: HealthPart<DevazuPolicyModel>): typeof part {
  return {
    ...part,
    applyIllnesses: (record, people) => {
      const peopleWithIllnesses = people.map((person, index) => {
        const { additionMedicalDetails: illnessesBefore, medicalDetails } =
          record.insuredDetailsData[index];
        const saidYesToSeventh =
          !person.illnesses.length && medicalDetails?.medicalQuestionSeven === 'Yes';
        return saidYesToSeventh
          ? { ...person, illnesses: illnessesBefore?.filter(hasIllnessName) ?? [] }
          : person;
      });
      part.applyIllnesses(record, peopleWithIllnesses);
    },
  };
}

/**
 * Returns the questions about habits. Those without an amount are left out, unless a person has already answered "Yes"
 * to them in another edition.
 */
function createMainHabitSection({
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
 * Returns the answers that the customer declares to be true, without those that are still missing. Includes a "Yes"
 * to the seventh question from another edition.
 */
export function listDeclaredAnswers(
  record: DevazuPolicyModel,
  healthQuestions = DEVAZU_HEALTH,
): readonly AskedQuestion[] {
  const people = healthQuestions.people(record);
  const lacksAnswers = lacksTopUpAnswers(record);
  const sections = healthQuestions
    .sections(record)
    .filter((section) => !lacksAnswers || section !== TOP_UP_QUESTIONS);
  const questions = listAskedQuestions(sections, people);
  if (healthQuestions === DEVAZU_CUSTOMERS_HEALTH) return questions;
  const names = people
    .filter(
      (_, index) => record.insuredDetailsData[index].medicalDetails?.medicalQuestionSeven === 'Yes',
    )
    .map(({ name }) => name)
    .join(', ');
  return names
    ? [...questions, { ask: 'Another health question that was asked earlier', who: names }]
    : questions;
}

/**
 * Call this after the top-up was switched off. Removes the illnesses that people have only because of a "Yes" to the
 * top-up's questions. That "Yes" stays in the record, so that it doesn't become a "No" if the top-up is switched on
 * again. The other of the two questions has to be answered again.
 */
export function clearTopUpAnswers(record: DevazuPolicyModel): void {
  if (hasTopUp(record)) return;
  const sections = DEVAZU_CUSTOMERS_HEALTH.sections(record); // a customer may have answered the seventh question
  DEVAZU_CUSTOMERS_HEALTH.people(record).forEach((person, index) => {
    const member = record.insuredDetailsData[index];
    if (!isIll([TOP_UP_QUESTIONS], { answers: readAnswers(member, TOP_UP_QUESTIONS.questions) }))
      return;
    for (const answer of ['vtuMedicalQuestionOne', 'vtuMedicalQuestionTwo'] as const) {
      if (member[answer] !== 'Yes') member[answer] = '';
    }
    if (isIll(sections, person)) return;
    member.additionMedicalDetails = [];
    // Without its tick (`…Tem`), a "Yes" tells `addEmptyIllnesses` that the illness was removed, even if the person has
    // another illness by then.
    delete member.vtuMedicalQuestionOneTem;
    delete member.vtuMedicalQuestionTwoTem;
  });
}

/**
 * Returns the top-up's questions whose answers the saved quote omits. These answers are undefined. If the top-up was
 * added in this browser, they are '' instead: the questions are new then, and "No" is preset as in a new quote.
 */
function missingTopUpAnswers(record: DevazuPolicyModel): string[] {
  if (!hasTopUp(record)) return [];
  const askedPeople = record.insuredDetailsData.filter(({ medicalDetails }) => medicalDetails);
  return TOP_UP_QUESTIONS.questions
    .map(({ answer }) => answer)
    .filter((answer) => askedPeople.some((member) => member[answer] === undefined));
}

/** Whether top-up answers are missing, for example because the saved quote omits them. */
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
