import { QUESTIONS } from '../../../environments/insurer/health';
import { assignTo } from '../../common/assign-to';
import { AdditionMedicalDetail } from '../../common/common.model';
import { writeAnswers } from '../../common/medical/answer-fields';
import {
  AnswerEntries,
  Answers,
  HealthPart,
  isNamed,
  QuestionSection,
  withAnswers,
} from '../../common/medical/medical.rules';
import { healthPart, questionsIn, ticked } from '../shared/health-questions';
import { MedicalDetails } from '../shared/health.model';
import { TopUpInsured, VarelTopUpPolicyModel } from './varel-topup.model';

const WORDS = QUESTIONS.VarelTopUp;

/** A quote that was sold along with another one can lack the answers to these two. */
export const FIRST_TWO: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: questionsIn(WORDS, 'medicalQuestionOne', 'medicalQuestionTwo'),
};

const part = healthPart({
  ...FIRST_TWO,
  questions: [
    ...FIRST_TWO.questions,
    ...questionsIn(WORDS, 'medicalQuestionThree', 'medicalQuestionFour', 'medicalQuestionSix'),
    { ...WORDS.medicalQuestionFive, ...ticked('medicalQuestionFive'), household: true },
  ],
});

/** These two the back end has with the person, too, and a second time among the answers. */
const COPIES = [
  ['medicalQuestionOne', 'questionOneAnswer'],
  ['medicalQuestionTwo', 'questionTwoAnswer'],
] as const;

export const TOP_UP_HEALTH = copiedPart(
  part,
  (member) =>
    COPIES.filter(([, copy]) => placesOf(member).some((one) => one[copy] === 'Yes')).map(
      ([answer]) => answer,
    ),
  (member, answers) => {
    writeAnswers(member.medicalDetails!, FIRST_TWO.questions, answers);
    const copies = COPIES.map(([answer, copy]) => [copy, answers[answer]?.yes ? 'Yes' : 'No']);
    for (const place of placesOf(member)) assignTo(place, Object.fromEntries(copies));
  },
);

/**
 * `told`: the illnesses of those who say "Yes" to one of the two, by their ids. Everybody else keeps
 * theirs as long as another answer is "Yes".
 */
export function enterFirstTwo(
  record: VarelTopUpPolicyModel,
  answers: AnswerEntries,
  told: Readonly<Record<string, readonly AdditionMedicalDetail[]>>,
): void {
  const people = TOP_UP_HEALTH.people(record).map((one) => {
    const person = withAnswers(one, TOP_UP_HEALTH.sections(record), answers);
    return { ...person, illnesses: told[one.id] ?? person.illnesses.filter(isNamed) };
  });
  TOP_UP_HEALTH.enterAnswers(record, people);
  TOP_UP_HEALTH.enterIllnesses(record, people);
}

export interface CopiedPart extends HealthPart<VarelTopUpPolicyModel> {
  /** A saved quote may tell an answer at one place only. */
  takeCopies(record: VarelTopUpPolicyModel): void;
}

/**
 * The back end has some answers at several places. `yesIn` finds a "Yes" at any of them, and `write`
 * says the same everywhere.
 */
export function copiedPart(
  part: HealthPart<VarelTopUpPolicyModel>,
  yesIn: (member: TopUpInsured) => readonly string[],
  write: (member: TopUpInsured, answers: Answers) => void,
): CopiedPart {
  const people = (record: VarelTopUpPolicyModel) =>
    part.people(record).map((person, at) => {
      const told = yesIn(record.insuredDetailsData[at]);
      const answers = told.map((name) => [name, { ...person.answers[name], yes: true }]);
      return { ...person, answers: { ...person.answers, ...Object.fromEntries(answers) } };
    });
  return {
    ...part,
    people,
    enterAnswers: (record, entered) => {
      part.enterAnswers(record, entered);
      record.insuredDetailsData.forEach((member, at) => write(member, entered[at].answers));
    },
    takeCopies: (record) => {
      const told = people(record);
      record.insuredDetailsData.forEach((member, at) => {
        if (member.medicalDetails && !isOpen(member)) write(member, told[at].answers);
      });
    },
  };
}

function placesOf(member: TopUpInsured) {
  return member.medicalDetails ? [member, member.medicalDetails] : [member];
}

/** Nobody has answered yet. A saved quote tells it at any of the places. */
function isOpen(member: TopUpInsured): boolean {
  return placesOf(member).some((one) => COPIES.some(([, copy]) => one[copy] === 'Not'));
}

export function hasOpenAnswers({ insuredDetailsData }: VarelTopUpPolicyModel): boolean {
  return insuredDetailsData.some(isOpen);
}
