import { QUESTIONS } from '../../../environments/insurer/health';
import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { AdditionMedicalDetail } from '../../common/common.model';
import { writeAnswers } from '../../common/medical/answer-fields';
import {
  AnswerEntries,
  Answers,
  hasIllnessName,
  HealthPart,
  Question,
  QuestionSection,
  withAnswers,
} from '../../common/medical/medical.rules';
import { answerFields, buildQuestions, healthPartWithHabits } from '../shared/health-questions';
import { MedicalDetails } from '../shared/health.model';
import { TopUpInsured, VarelTopUpPolicyModel } from './varel-topup.model';

const QUESTION_TEXTS = QUESTIONS.VarelTopUp;

/** A quote that was sold along with another one can lack the answers to these two. */
export const FIRST_TWO_QUESTIONS: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: buildQuestions(QUESTION_TEXTS, 'medicalQuestionOne', 'medicalQuestionTwo'),
};

const baseHealthPart = healthPartWithHabits({
  ...FIRST_TWO_QUESTIONS,
  questions: [
    ...FIRST_TWO_QUESTIONS.questions,
    ...buildQuestions(
      QUESTION_TEXTS,
      'medicalQuestionThree',
      'medicalQuestionFour',
      'medicalQuestionSix',
    ),
    {
      ...QUESTION_TEXTS.medicalQuestionFive,
      ...answerFields('medicalQuestionFive'),
      household: true,
    },
  ],
});

/** These two the back end has with the person, too, and a second time among the answers. */
const COPIED_ANSWERS = [
  ['medicalQuestionOne', 'questionOneAnswer'],
  ['medicalQuestionTwo', 'questionTwoAnswer'],
] as const;

export const TOP_UP_HEALTH = withCopies(
  baseHealthPart,
  (member) =>
    COPIED_ANSWERS.map(
      ([answer, copy]) => [answer, copyHolders(member).map((one) => one[copy])] as const,
    ),
  (member, answers) => {
    writeAnswers(
      member.medicalDetails!,
      answeredQuestions(FIRST_TWO_QUESTIONS.questions, answers),
      answers,
    );
    const copies = COPIED_ANSWERS.filter(([answer]) => answer in answers).map(([answer, copy]) => [
      copy,
      answers[answer].yes ? 'Yes' : 'No',
    ]);
    for (const holder of copyHolders(member)) assignTo(holder, Object.fromEntries(copies));
  },
);

/**
 * `illnessesByPerson`: the illnesses of those who say "Yes" to one of the two, by their ids. Everybody else keeps
 * theirs as long as another answer is "Yes".
 */
export function enterFirstTwoAnswers(
  record: VarelTopUpPolicyModel,
  answers: AnswerEntries,
  illnessesByPerson: Readonly<Record<string, readonly AdditionMedicalDetail[]>>,
): void {
  const people = TOP_UP_HEALTH.people(record).map((one) => {
    const person = withAnswers(one, TOP_UP_HEALTH.sections(record), answers);
    return {
      ...person,
      illnesses: illnessesByPerson[one.id] ?? person.illnesses.filter(hasIllnessName),
    };
  });
  TOP_UP_HEALTH.enterAnswers(record, people);
  TOP_UP_HEALTH.enterIllnesses(record, people);
}

export interface HealthPartWithCopies extends HealthPart<VarelTopUpPolicyModel> {
  /** A saved quote may tell an answer at one place only. */
  syncCopies(record: VarelTopUpPolicyModel): void;
}

/** Of these questions, those that are answered: what a saved quote leaves out is no "No". */
export function answeredQuestions<Asked extends Question>(
  questions: readonly Asked[],
  answers: Answers,
): Asked[] {
  return questions.filter(({ answer }) => answer in answers);
}

/** What stands at further places, by the names of the answers. */
type Copies = readonly (readonly [answer: string, copies: readonly (string | undefined)[]])[];

function noForEachAnswer(copies: Copies): Answers {
  return Object.fromEntries(copies.map(([name]) => [name, { yes: false }]));
}

/**
 * The back end has some answers at several places. `copiesIn` finds what stands there, and `write` says the same everywhere.
 */
export function withCopies(
  part: HealthPart<VarelTopUpPolicyModel>,
  copiesIn: (member: TopUpInsured) => Copies,
  write: (member: TopUpInsured, answers: Answers) => void,
): HealthPartWithCopies {
  const people = (record: VarelTopUpPolicyModel) =>
    part.people(record).map((person, at) => {
      const copiedYeses = copiesIn(record.insuredDetailsData[at]).filter(([, copies]) =>
        copies.some((one) => isYes(one)),
      );
      const answers = copiedYeses.map(([name]) => [name, { ...person.answers[name], yes: true }]);
      return { ...person, answers: { ...person.answers, ...Object.fromEntries(answers) } };
    });
  return {
    ...part,
    people,
    missingAnswers: missingAnswers,
    enterAnswers: (record, entered) => {
      part.enterAnswers(record, entered);
      record.insuredDetailsData.forEach((member, at) =>
        write(member, { ...noForEachAnswer(copiesIn(member)), ...entered[at].answers }),
      );
    },
    syncCopies: (record) => {
      const healthOfPeople = people(record);
      record.insuredDetailsData.forEach((member, at) => {
        if (!member.medicalDetails || missingAnswersOf(member).length) return;
        const answered = copiesIn(member).filter(([, copies]) => copies.some(Boolean));
        write(member, { ...noForEachAnswer(answered), ...healthOfPeople[at].answers });
      });
    },
  };
}

function copyHolders(member: TopUpInsured) {
  return member.medicalDetails ? [member, member.medicalDetails] : [member];
}

/** What this person has not answered yet. A saved quote tells it at any of the places. */
function missingAnswersOf(member: TopUpInsured): string[] {
  const missing = COPIED_ANSWERS.filter(([, copy]) =>
    copyHolders(member).some((one) => one[copy] === 'Not'),
  );
  return missing.map(([answer]) => answer);
}

/** The answers that somebody still has to give, by their names. */
export function missingAnswers({ insuredDetailsData }: VarelTopUpPolicyModel): string[] {
  return [...new Set(insuredDetailsData.flatMap(missingAnswersOf))];
}
