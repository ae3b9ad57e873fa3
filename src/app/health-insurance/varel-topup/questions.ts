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
const COPIED_ANSWER_FIELDS = [
  ['medicalQuestionOne', 'questionOneAnswer'],
  ['medicalQuestionTwo', 'questionTwoAnswer'],
] as const;

export const TOP_UP_HEALTH = withAnswerCopies(
  baseHealthPart,
  (member) =>
    COPIED_ANSWER_FIELDS.map(
      ([answer, copyField]) =>
        [answer, answerCopyHolders(member).map((copyHolder) => copyHolder[copyField])] as const,
    ),
  (member, answers) => {
    writeAnswers(
      member.medicalDetails!,
      answeredQuestions(FIRST_TWO_QUESTIONS.questions, answers),
      answers,
    );
    const copies = COPIED_ANSWER_FIELDS.filter(([answer]) => answer in answers).map(
      ([answer, copy]) => [copy, answers[answer].yes ? 'Yes' : 'No'],
    );
    for (const holder of answerCopyHolders(member)) assignTo(holder, Object.fromEntries(copies));
  },
);

/**
 * `illnessesByPerson`: the illnesses of those who say "Yes" to one of the two, by their ids. Everybody else keeps
 * theirs as long as another answer is "Yes".
 */
export function applyFirstTwoAnswers(
  record: VarelTopUpPolicyModel,
  answers: AnswerEntries,
  illnessesByPerson: Readonly<Record<string, readonly AdditionMedicalDetail[]>>,
): void {
  const people = TOP_UP_HEALTH.people(record).map((personHealth) => {
    const person = withAnswers(personHealth, TOP_UP_HEALTH.sections(record), answers);
    return {
      ...person,
      illnesses: illnessesByPerson[personHealth.id] ?? person.illnesses.filter(hasIllnessName),
    };
  });
  TOP_UP_HEALTH.applyAnswers(record, people);
  TOP_UP_HEALTH.applyIllnesses(record, people);
}

export interface HealthPartWithAnswerCopies extends HealthPart<VarelTopUpPolicyModel> {
  /** A saved quote may tell an answer at one place only. */
  syncAnswerCopies(record: VarelTopUpPolicyModel): void;
}

/** Of these questions, those that are answered: what a saved quote leaves out is no "No". */
export function answeredQuestions<Asked extends Question>(
  questions: readonly Asked[],
  answers: Answers,
): Asked[] {
  return questions.filter(({ answer }) => answer in answers);
}

/** What stands at further places, by the names of the answers. */
type AnswerCopies = readonly (readonly [answer: string, copies: readonly (string | undefined)[]])[];

function answerNoToAll(copies: AnswerCopies): Answers {
  return Object.fromEntries(copies.map(([name]) => [name, { yes: false }]));
}

/**
 * The back end has some answers at several places. `findCopies` finds what stands there, and `writeAnswerCopies` says the same everywhere.
 */
export function withAnswerCopies(
  healthPart: HealthPart<VarelTopUpPolicyModel>,
  findCopies: (member: TopUpInsured) => AnswerCopies,
  writeAnswerCopies: (member: TopUpInsured, answers: Answers) => void,
): HealthPartWithAnswerCopies {
  const people = (record: VarelTopUpPolicyModel) =>
    healthPart.people(record).map((person, index) => {
      const copiesWithYes = findCopies(record.insuredDetailsData[index]).filter(([, copies]) =>
        copies.some((one) => isYes(one)),
      );
      const answers = copiesWithYes.map(([name]) => [name, { ...person.answers[name], yes: true }]);
      return { ...person, answers: { ...person.answers, ...Object.fromEntries(answers) } };
    });
  return {
    ...healthPart,
    people,
    missingAnswers: missingAnswers,
    applyAnswers: (record, peopleWithAnswers) => {
      healthPart.applyAnswers(record, peopleWithAnswers);
      record.insuredDetailsData.forEach((member, index) =>
        writeAnswerCopies(member, {
          ...answerNoToAll(findCopies(member)),
          ...peopleWithAnswers[index].answers,
        }),
      );
    },
    syncAnswerCopies: (record) => {
      const peopleWithAnswers = people(record);
      record.insuredDetailsData.forEach((member, index) => {
        if (!member.medicalDetails || missingAnswersOfPerson(member).length) return;
        const answeredCopies = findCopies(member).filter(([, copies]) => copies.some(Boolean));
        writeAnswerCopies(member, {
          ...answerNoToAll(answeredCopies),
          ...peopleWithAnswers[index].answers,
        });
      });
    },
  };
}

function answerCopyHolders(member: TopUpInsured) {
  return member.medicalDetails ? [member, member.medicalDetails] : [member];
}

/** What this person has not answered yet. A saved quote tells it at any of the places. */
function missingAnswersOfPerson(member: TopUpInsured): string[] {
  const missingFields = COPIED_ANSWER_FIELDS.filter(([, copyField]) =>
    answerCopyHolders(member).some((copyHolder) => copyHolder[copyField] === 'Not'),
  );
  return missingFields.map(([answer]) => answer);
}

/** The answers that somebody still has to give, by their names. */
export function missingAnswers({ insuredDetailsData }: VarelTopUpPolicyModel): string[] {
  return [...new Set(insuredDetailsData.flatMap(missingAnswersOfPerson))];
}
