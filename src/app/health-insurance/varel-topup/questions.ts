import { HealthPart, QuestionSection } from '../../common/medical/medical.rules';
import { healthPart, ticked } from '../shared/health-questions';
import { MedicalDetails } from '../shared/health.model';
import { TOP_UP } from '../shared/sold-along';
import { VarelTopUpPolicyModel } from './varel-topup.model';

/** A quote that was sold along with another one can lack the answers to these two. */
export const FIRST_TWO: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: [
    {
      ...ticked('medicalQuestionOne'),
      ask: TOP_UP.questions[0],
      hint: 'After a “Yes” we ask which',
    },
    { ...ticked('medicalQuestionTwo'), ask: TOP_UP.questions[1] },
  ],
};

const part = healthPart({
  ...FIRST_TWO,
  questions: [
    ...FIRST_TWO.questions,
    {
      ...ticked('medicalQuestionThree'),
      ask: 'Has a doctor advised anyone to have an operation or a test?',
      hint: 'Routine check-ups do not count',
    },
    {
      ...ticked('medicalQuestionFour'),
      ask: 'Has anyone stayed in hospital in the last 4 years?',
    },
    {
      ...ticked('medicalQuestionSix'),
      ask: 'Does anyone take medicine every day?',
    },
    {
      ...ticked('medicalQuestionFive'),
      ask: 'Has an insurer ever refused cover for anyone?',
      household: true,
    },
  ],
});

/** The back end wants the first two answers in three places. */
export const TOP_UP_HEALTH: HealthPart<VarelTopUpPolicyModel> = {
  ...part,
  enterAnswers: (record, people) => {
    part.enterAnswers(record, people);
    record.insuredDetailsData.forEach((member, at) => {
      const { medicalQuestionOne: one, medicalQuestionTwo: two } = people[at].answers;
      const copies = {
        questionOneAnswer: one?.yes ? 'Yes' : 'No',
        questionTwoAnswer: two?.yes ? 'Yes' : 'No',
      } as const;
      Object.assign(member, copies);
      Object.assign(member.medicalDetails!, copies);
    });
  },
};

/** A saved quote tells it with the person, among the answers, or in both places. */
export function hasOpenAnswers({ insuredDetailsData }: VarelTopUpPolicyModel): boolean {
  return insuredDetailsData.some((one) =>
    [one, one.medicalDetails].some(
      (told) => told?.questionOneAnswer === 'Not' || told?.questionTwoAnswer === 'Not',
    ),
  );
}
