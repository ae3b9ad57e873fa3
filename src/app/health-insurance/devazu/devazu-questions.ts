import { QUESTIONS } from '../../../environments/insurer/health';
import { assignTo } from '../../common/assign-to';
import { readAnswers, writeAnswers } from '../../common/medical/answer-fields';
import { HealthPart, isIll, isNamed, QuestionSection } from '../../common/medical/medical.rules';
import { AskedQuestion, askedQuestions } from '../../common/summary/answers';
import { FIRST_FOUR, HABITS, healthPart, questionsIn, ticked } from '../shared/health-questions';
import { LifestyleDetails, MedicalDetails, newMedicalDetails } from '../shared/health.model';
import { DevazuInsured, DevazuPolicyModel } from './devazu.model';

const WORDS = QUESTIONS.Devazu;

const HEALTH: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: [
    ...questionsIn(WORDS, ...FIRST_FOUR, 'medicalQuestionSix'),
    { ...WORDS.medicalQuestionFive, ...ticked('medicalQuestionFive'), household: true },
  ],
};

const FOR_TOP_UP: QuestionSection<keyof DevazuInsured> = {
  heading: 'For the top-up',
  isHealth: true,
  questions: [
    { ...ticked('vtuMedicalQuestionOne'), ...QUESTIONS.VarelTopUp.medicalQuestionOne },
    { ...ticked('vtuMedicalQuestionTwo'), ...QUESTIONS.VarelTopUp.medicalQuestionTwo },
  ],
};

/** What Devazu asks about the health and the habits of the family, and where the answers lie. */
export const DEVAZU_HEALTH = keepingUnasked(asking(HEALTH));

/** Customers who buy by themselves have nobody who would ask further. */
export const HEALTH_IN_FULL = asking(
  {
    ...HEALTH,
    questions: [
      ...HEALTH.questions,
      { ...WORDS.medicalQuestionSeven, ...ticked('medicalQuestionSeven') },
    ],
  },
  mainHabits,
);

function asking(
  health: typeof HEALTH,
  habits: (record: DevazuPolicyModel) => typeof HABITS = () => HABITS,
): HealthPart<DevazuPolicyModel> {
  const part = healthPart(health);
  return {
    sections: (record) => [health, ...(hasTopUp(record) ? [FOR_TOP_UP] : []), habits(record)],
    people: (record) =>
      part.people(record).map((person, at) => {
        if (!hasTopUp(record)) return person;
        const member = record.insuredDetailsData[at];
        const answers = readAnswers(member, FOR_TOP_UP.questions);
        // Of others, the "No" there is only what a new person begins with.
        const areTold = member.medicalDetails || isIll([FOR_TOP_UP], { answers });
        return areTold ? { ...person, answers: { ...person.answers, ...answers } } : person;
      }),
    enterAnswers: (record, people) => {
      const seventh = { medicalQuestionSeven: 'No', medicalQuestionSevenTem: false };
      for (const member of record.insuredDetailsData) {
        member.medicalDetails ??= { ...newMedicalDetails(), ...seventh };
      }
      part.enterAnswers(record, people);
      record.insuredDetailsData.forEach((member, at) => {
        if (!hasTopUp(record) && !member.vtuMedicalQuestionOne) return;
        writeAnswers(member, FOR_TOP_UP.questions, people[at].answers);
      });
    },
    enterIllnesses: part.enterIllnesses,
    open: openForTopUp,
    unanswered: (record) => (lacksTopUpAnswers(record) ? 'medical-questions' : ''),
  };
}

/** Customers who said "Yes" to the seventh question have told which illness it is. No seller is asked for that. */
function keepingUnasked(part: HealthPart<DevazuPolicyModel>): typeof part {
  return {
    ...part,
    enterIllnesses: (record, people) => {
      const told = people.map((person, at) => {
        const { additionMedicalDetails: known, medicalDetails } = record.insuredDetailsData[at];
        const isTold = !person.illnesses.length && medicalDetails?.medicalQuestionSeven === 'Yes';
        return isTold ? { ...person, illnesses: known?.filter(isNamed) ?? [] } : person;
      });
      part.enterIllnesses(record, told);
    },
  };
}

/** The others are left out, unless somebody has told of one in another edition. */
function mainHabits({ insuredDetailsData: members }: DevazuPolicyModel): typeof HABITS {
  const isTold = (habit: keyof LifestyleDetails) =>
    members.some(({ lifestyleDetails }) => lifestyleDetails?.[habit] === 'Yes');
  const questions = HABITS.questions.filter(({ amount, answer }) => amount || isTold(answer));
  return { ...HABITS, questions };
}

/**
 * All answers that the customer declares to be true, once they are given. A "Yes" to the seventh question, which
 * was given to another edition, stays.
 */
export function declaredAnswers(
  record: DevazuPolicyModel,
  health = DEVAZU_HEALTH,
): readonly AskedQuestion[] {
  const people = health.people(record);
  const isOpen = lacksTopUpAnswers(record);
  const sections = health.sections(record).filter((one) => !isOpen || one !== FOR_TOP_UP);
  const asked = askedQuestions(sections, people);
  if (health === HEALTH_IN_FULL) return asked;
  const who = people
    .filter((_, at) => record.insuredDetailsData[at].medicalDetails?.medicalQuestionSeven === 'Yes')
    .map(({ name }) => name)
    .join(', ');
  return who ? [...asked, { ask: 'Another health question that was asked earlier', who }] : asked;
}

/**
 * What was told only for the top-up goes with it. The answers are open again, not "No": whoever brings it
 * back is still to be asked.
 */
export function settleTopUp(record: DevazuPolicyModel): void {
  if (hasTopUp(record)) return;
  const sections = HEALTH_IN_FULL.sections(record); // a customer may have answered the seventh question
  HEALTH_IN_FULL.people(record).forEach((person, at) => {
    const member = record.insuredDetailsData[at];
    if (!isIll([FOR_TOP_UP], { answers: readAnswers(member, FOR_TOP_UP.questions) })) return;
    assignTo(member, {
      vtuMedicalQuestionOne: '',
      vtuMedicalQuestionTwo: '',
      vtuMedicalQuestionOneTem: false,
      vtuMedicalQuestionTwoTem: false,
    } satisfies Partial<DevazuInsured>);
    if (!isIll(sections, person)) member.additionMedicalDetails = [];
  });
}

/** The saved quote doesn't tell what was said. A top-up that was added here has '' there: its questions are new ones. */
function openForTopUp(record: DevazuPolicyModel): string[] {
  if (!hasTopUp(record)) return [];
  const asked = record.insuredDetailsData.filter(({ medicalDetails }) => medicalDetails);
  return FOR_TOP_UP.questions
    .map(({ answer }) => answer)
    .filter((answer) => asked.some((member) => member[answer] === undefined));
}

/** Some quotes come back without the answers that are still open. */
function lacksTopUpAnswers(record: DevazuPolicyModel): boolean {
  return (
    hasTopUp(record) &&
    record.insuredDetailsData.some(
      (one) => !one.vtuMedicalQuestionOne || !one.vtuMedicalQuestionTwo,
    )
  );
}

function hasTopUp({ isVTUOpted }: DevazuPolicyModel): boolean {
  return isVTUOpted === 'Yes';
}
