import { QUESTIONS } from '../../../environments/insurer/health';
import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { AdditionMedicalDetail } from '../../common/common.model';
import { writeAnswers } from '../../common/medical/answer-fields';
import {
  AnswerEntries,
  Answers,
  HealthPart,
  isNamed,
  Question,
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

export const TOP_UP_HEALTH = withCopies(
  part,
  (member) =>
    COPIES.map(([answer, copy]) => [answer, placesOf(member).map((one) => one[copy])] as const),
  (member, answers) => {
    writeAnswers(member.medicalDetails!, answeredIn(FIRST_TWO.questions, answers), answers);
    const copies = COPIES.filter(([answer]) => answer in answers).map(([answer, copy]) => [
      copy,
      answers[answer].yes ? 'Yes' : 'No',
    ]);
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

export interface PartWithCopies extends HealthPart<VarelTopUpPolicyModel> {
  /** A saved quote may tell an answer at one place only. */
  tellEverywhere(record: VarelTopUpPolicyModel): void;
}

/** Of these questions, those that are answered: what a saved quote leaves out is no "No". */
export function answeredIn<Asked extends Question>(
  questions: readonly Asked[],
  answers: Answers,
): Asked[] {
  return questions.filter(({ answer }) => answer in answers);
}

/** What stands at further places, by the names of the answers. */
type Copies = readonly (readonly [answer: string, copies: readonly (string | undefined)[]])[];

function noToEach(copies: Copies): Answers {
  return Object.fromEntries(copies.map(([name]) => [name, { yes: false }]));
}

/**
 * The back end has some answers at several places. `copiesIn` finds what stands there, and `write` says the same everywhere.
 */
export function withCopies(
  part: HealthPart<VarelTopUpPolicyModel>,
  copiesIn: (member: TopUpInsured) => Copies,
  write: (member: TopUpInsured, answers: Answers) => void,
): PartWithCopies {
  const people = (record: VarelTopUpPolicyModel) =>
    part.people(record).map((person, at) => {
      const told = copiesIn(record.insuredDetailsData[at]).filter(([, copies]) =>
        copies.some((one) => isYes(one)),
      );
      const answers = told.map(([name]) => [name, { ...person.answers[name], yes: true }]);
      return { ...person, answers: { ...person.answers, ...Object.fromEntries(answers) } };
    });
  return {
    ...part,
    people,
    open: openAnswers,
    enterAnswers: (record, entered) => {
      part.enterAnswers(record, entered);
      record.insuredDetailsData.forEach((member, at) =>
        write(member, { ...noToEach(copiesIn(member)), ...entered[at].answers }),
      );
    },
    tellEverywhere: (record) => {
      const told = people(record);
      record.insuredDetailsData.forEach((member, at) => {
        if (!member.medicalDetails || openIn(member).length) return;
        const answered = copiesIn(member).filter(([, copies]) => copies.some(Boolean));
        write(member, { ...noToEach(answered), ...told[at].answers });
      });
    },
  };
}

function placesOf(member: TopUpInsured) {
  return member.medicalDetails ? [member, member.medicalDetails] : [member];
}

/** What this person has not answered yet. A saved quote tells it at any of the places. */
function openIn(member: TopUpInsured): string[] {
  const open = COPIES.filter(([, copy]) => placesOf(member).some((one) => one[copy] === 'Not'));
  return open.map(([answer]) => answer);
}

/** The answers that somebody still has to give, by their names. */
export function openAnswers({ insuredDetailsData }: VarelTopUpPolicyModel): string[] {
  return [...new Set(insuredDetailsData.flatMap(openIn))];
}
