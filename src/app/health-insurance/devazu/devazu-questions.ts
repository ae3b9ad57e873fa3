import { readAnswers, writeAnswers } from '../../common/medical/answer-fields';
import { HealthPart, QuestionSection } from '../../common/medical/medical.rules';
import { peopleOf } from '../../common/people/relations';
import { AskedQuestion, askedQuestions } from '../../common/summary/answers';
import { HABIT_QUESTIONS, ticked } from '../shared/health-questions';
import {
  LifestyleDetails,
  MedicalDetails,
  newLifestyleDetails,
  newMedicalDetails,
} from '../shared/health.model';
import { TOP_UP } from '../shared/sold-along';
import { DevazuInsured, DevazuPolicyModel } from './devazu.model';

const HEALTH: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: [
    {
      ...ticked('medicalQuestionOne'),
      ask: 'Is anyone being treated for an illness, or taking medicine every day?',
    },
    {
      ...ticked('medicalQuestionTwo'),
      ask: 'Has anyone stayed in hospital in the last 4 years?',
    },
    {
      ...ticked('medicalQuestionThree'),
      ask: 'Has a doctor advised anyone to have an operation or a test?',
      hint: 'Routine check-ups do not count',
    },
    {
      ...ticked('medicalQuestionFour'),
      ask: 'Has anyone ever had cancer, or an illness of the heart, lungs, liver, kidneys or nerves?',
    },
    {
      ...ticked('medicalQuestionSix'),
      ask: 'Does anyone have asthma, diabetes, high blood pressure or high cholesterol?',
    },
    {
      ...ticked('medicalQuestionFive'),
      ask: 'Has an insurer ever refused cover for anyone?',
      household: true,
    },
  ],
};

const FOR_TOP_UP: QuestionSection<keyof DevazuInsured> = {
  heading: 'For the top-up',
  isHealth: true,
  questions: [
    { ...ticked('vtuMedicalQuestionOne'), ask: TOP_UP.questions[0] },
    { ...ticked('vtuMedicalQuestionTwo'), ask: TOP_UP.questions[1] },
  ],
};

const HABITS: QuestionSection<keyof LifestyleDetails> = {
  heading: 'Habits',
  questions: [
    ...HABIT_QUESTIONS,
    {
      answer: 'otherHabits',
      ask: 'Does anyone have another habit that may harm their health?',
    },
    {
      answer: 'otherHabitsPastYear',
      ask: 'Has anyone given up such a habit in the past year?',
    },
  ],
};

/** What Devazu asks about the health and the habits of the family, and where the answers lie. */
export const DEVAZU_HEALTH = asking(HEALTH);

/** Customers who buy by themselves have nobody who would ask further. */
export const HEALTH_IN_FULL = asking({
  ...HEALTH,
  questions: [
    ...HEALTH.questions,
    {
      ...ticked('medicalQuestionSeven'),
      ask: 'Does anyone have an illness, an injury or a complaint that was not asked about?',
    },
  ],
});

function asking(health: typeof HEALTH): HealthPart<DevazuPolicyModel> {
  return {
    sections: (record) => (hasTopUp(record) ? [health, FOR_TOP_UP, HABITS] : [health, HABITS]),

    people: (record) => {
      const members = record.insuredDetailsData;
      return peopleOf(members).map((person, at) => {
        const member = members[at];
        return {
          ...person,
          answers: {
            ...readAnswers(member.medicalDetails, health.questions),
            ...(hasTopUp(record) && readAnswers(member, FOR_TOP_UP.questions)),
            ...readAnswers(member.lifestyleDetails, HABITS.questions),
          },
          illnesses: member.additionMedicalDetails ?? [],
        };
      });
    },

    enterAnswers: ({ insuredDetailsData }, people) =>
      people.forEach(({ answers }, at) => {
        const member = insuredDetailsData[at];
        writeAnswers((member.medicalDetails ??= newMedicalDetails()), health.questions, answers);
        if ('vtuMedicalQuestionOne' in member) {
          writeAnswers(member, FOR_TOP_UP.questions, answers);
        }
        writeAnswers(
          (member.lifestyleDetails ??= newLifestyleDetails()),
          HABITS.questions,
          answers,
        );
      }),

    enterIllnesses: ({ insuredDetailsData }, people) =>
      people.forEach(({ illnesses }, at) => {
        insuredDetailsData[at].additionMedicalDetails = [...illnesses];
      }),
  };
}

/**
 * All answers that the customer declares to be true. A "Yes" to the seventh question, which was given to
 * another edition, stays.
 */
export function declaredAnswers(
  record: DevazuPolicyModel,
  health = DEVAZU_HEALTH,
): readonly AskedQuestion[] {
  const people = health.people(record);
  const asked = askedQuestions(health.sections(record), people);
  if (health === HEALTH_IN_FULL) return asked;
  const who = people
    .filter((_, at) => record.insuredDetailsData[at].medicalDetails?.medicalQuestionSeven === 'Yes')
    .map(({ name }) => name)
    .join(', ');
  return who ? [...asked, { ask: 'A further health question, asked earlier', who }] : asked;
}

function hasTopUp({ isVTUOpted }: DevazuPolicyModel): boolean {
  return isVTUOpted === 'Yes';
}
