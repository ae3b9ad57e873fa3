import { QUESTIONS } from '../../../environments/insurer/health';
import { assignKnownFields } from '../../common/assign-to';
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
import {
  createHealthAndHabitQuestions,
  createHealthQuestionList,
  getAnswerAndTickFields,
} from '../shared/health-questions';
import { MedicalDetails } from '../shared/health.model';
import { TopUpInsured, VarelTopUpPolicyModel } from './varel-topup.model';

const QUESTION_TEXTS = QUESTIONS.VarelTopUp;

/** The two questions whose answers can be missing in a quote that was made as the top-up of another policy. */
export const FIRST_TWO_HEALTH_QUESTIONS: QuestionSection<keyof MedicalDetails> = {
  heading: 'Health',
  isHealth: true,
  questions: createHealthQuestionList(QUESTION_TEXTS, 'medicalQuestionOne', 'medicalQuestionTwo'),
};

const baseHealthQuestions = createHealthAndHabitQuestions({
  ...FIRST_TWO_HEALTH_QUESTIONS,
  questions: [
    ...FIRST_TWO_HEALTH_QUESTIONS.questions,
    ...createHealthQuestionList(
      QUESTION_TEXTS,
      'medicalQuestionThree',
      'medicalQuestionFour',
      'medicalQuestionSix',
    ),
    {
      ...QUESTION_TEXTS.medicalQuestionFive,
      ...getAnswerAndTickFields('medicalQuestionFive'),
      household: true,
    },
  ],
});

/**
 * The fields of the first two answers, each with the name of the field for its copies. The back end stores one copy in
 * the insured person, and one in `medicalDetails`.
 */
const COPIED_ANSWER_FIELDS = [
  ['medicalQuestionOne', 'questionOneAnswer'],
  ['medicalQuestionTwo', 'questionTwoAnswer'],
] as const;

export const TOP_UP_HEALTH = withAnswerCopies(
  baseHealthQuestions,
  (member) =>
    COPIED_ANSWER_FIELDS.map(
      ([answer, copyField]) =>
        [
          answer,
          getPersonAndMedicalDetails(member).map(
            (personOrMedicalDetails) => personOrMedicalDetails[copyField],
          ),
        ] as const,
    ),
  (member, answers) => {
    writeAnswers(
      member.medicalDetails!,
      getAnsweredQuestions(FIRST_TWO_HEALTH_QUESTIONS.questions, answers),
      answers,
    );
    const copies = COPIED_ANSWER_FIELDS.filter(([answer]) => answer in answers).map(
      ([answer, copy]) => [copy, answers[answer].yes ? 'Yes' : 'No'],
    );
    for (const personOrMedicalDetails of getPersonAndMedicalDetails(member))
      assignKnownFields(personOrMedicalDetails, Object.fromEntries(copies));
  },
);

/**
 * Writes the answers to the first two questions into the record. `illnessesByPerson`: the illnesses of people with a
 * "Yes" to one of the two questions, by person id. Other people keep their illnesses.
 */
export function applyFirstTwoHealthAnswers(
  record: VarelTopUpPolicyModel,
  answers: AnswerEntries,
  illnessesByPerson: Readonly<Record<string, readonly AdditionMedicalDetail[]>>,
): void {
  const peopleWithNewAnswers = TOP_UP_HEALTH.people(record).map((personHealth) => {
    const person = withAnswers(personHealth, TOP_UP_HEALTH.sections(record), answers);
    return {
      ...person,
      illnesses: illnessesByPerson[personHealth.id] ?? person.illnesses.filter(hasIllnessName),
    };
  });
  TOP_UP_HEALTH.applyAnswers(record, peopleWithNewAnswers);
  TOP_UP_HEALTH.applyIllnesses(record, peopleWithNewAnswers);
}

export interface HealthPartWithAnswerCopies extends HealthPart<VarelTopUpPolicyModel> {
  /** Copies each answer to all its fields, because a saved quote can have the answer in only one of them. */
  syncAnswerCopies(record: VarelTopUpPolicyModel): void;
}

/** Leaves out questions without an answer, so that a missing answer isn't written as "No". */
export function getAnsweredQuestions<Asked extends Question>(
  questions: readonly Asked[],
  answers: Answers,
): Asked[] {
  return questions.filter(({ answer }) => answer in answers);
}

type AnswerCopies = readonly (readonly [answer: string, copies: readonly (string | undefined)[]])[];

function createDefaultNoAnswers(answerCopies: AnswerCopies): Answers {
  return Object.fromEntries(answerCopies.map(([name]) => [name, { yes: false }]));
}

/**
 * Extends `healthQuestions` for a back end that stores the same answer in several fields. `findCopies` returns the
 * copies of a person's answers, and `writeAnswerCopies` updates them.
 */
export function withAnswerCopies(
  healthQuestions: HealthPart<VarelTopUpPolicyModel>,
  findCopies: (member: TopUpInsured) => AnswerCopies,
  writeAnswerCopies: (member: TopUpInsured, answers: Answers) => void,
): HealthPartWithAnswerCopies {
  const getPeopleWithCopiedAnswers = (record: VarelTopUpPolicyModel) =>
    healthQuestions.people(record).map((person, index) => {
      const copiesWithYes = findCopies(record.insuredDetailsData[index]).filter(([, copies]) =>
        copies.some((copy) => isYes(copy)),
      );
      const copiedYesAnswers = copiesWithYes.map(([name]) => [
        name,
        { ...person.answers[name], yes: true },
      ]);
      return { ...person, answers: { ...person.answers, ...Object.fromEntries(copiedYesAnswers) } };
    });
  return {
    ...healthQuestions,
    people: getPeopleWithCopiedAnswers,
    missingAnswers: findMissingAnswerFields,
    applyAnswers: (record, peopleWithAnswers) => {
      healthQuestions.applyAnswers(record, peopleWithAnswers);
      record.insuredDetailsData.forEach((member, index) =>
        writeAnswerCopies(member, {
          ...createDefaultNoAnswers(findCopies(member)),
          ...peopleWithAnswers[index].answers,
        }),
      );
    },
    syncAnswerCopies: (record) => {
      const peopleWithAnswers = getPeopleWithCopiedAnswers(record);
      record.insuredDetailsData.forEach((member, index) => {
        if (!member.medicalDetails || findMissingAnswerFieldsOfPerson(member).length) return;
        const answeredCopies = findCopies(member).filter(([, copies]) => copies.some(Boolean));
        writeAnswerCopies(member, {
          ...createDefaultNoAnswers(answeredCopies),
          ...peopleWithAnswers[index].answers,
        });
      });
    },
  };
}

function getPersonAndMedicalDetails(member: TopUpInsured) {
  return member.medicalDetails ? [member, member.medicalDetails] : [member];
}

/** Returns the answer fields of unanswered questions, which the back end marks with "Not" in the answer's copies. */
function findMissingAnswerFieldsOfPerson(member: TopUpInsured): string[] {
  const missingFields = COPIED_ANSWER_FIELDS.filter(([, copyField]) =>
    getPersonAndMedicalDetails(member).some(
      (personOrMedicalDetails) => personOrMedicalDetails[copyField] === 'Not',
    ),
  );
  return missingFields.map(([answer]) => answer);
}

export function findMissingAnswerFields({ insuredDetailsData }: VarelTopUpPolicyModel): string[] {
  return [...new Set(insuredDetailsData.flatMap(findMissingAnswerFieldsOfPerson))];
}
