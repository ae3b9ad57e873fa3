import { AdditionMedicalDetail, YesNo } from '../common.model';
import { Person } from '../people/relations';
import { isEqualIgnoringEmpty } from '../saved-quote/merge';
import { isEntryMissingForSome } from '../saved-quote/missing-entries';

/** A yes/no question that is asked once for the whole family. `Field` is the type of the record's field names. */
export interface Question<Field extends string = string> {
  ask: string;
  hint?: string;
  /** The name of the record's field for the answer. It also identifies the question. */
  answer: Field;
  /** The name of a second field that holds the answer as a boolean, if the back end needs one. */
  tick?: Field;
  /** Set if a "Yes" is about the household as a whole. The user then doesn't choose people. */
  household?: boolean;
  /** Set if another screen asks for the illnesses after a "Yes" and adds them to the record. */
  addsIllnessElsewhere?: true;
  /**
   * Set for questions about habits. After a "Yes", the user enters an amount, labelled with `unit` ("Glasses a week"),
   * and a number of years.
   */
  amount?: { unit: string; quantity: Field; years: Field };
}

export interface QuestionSection<Field extends string = string> {
  heading: string;
  questions: readonly Question<Field>[];
  /** Set if a "Yes" to one of these questions means an illness. */
  isHealth?: boolean;
}

interface Amount {
  quantity: string;
  years: string;
}

/** For each person. */
export const MAX_ILLNESSES = 4;

export interface Answer extends Partial<Amount> {
  yes: boolean;
}

/** One person's answers, keyed by `Question.answer`. Unanswered questions have no key. */
export type Answers = Readonly<Record<string, Answer>>;

export interface PersonHealth extends Person {
  answers: Answers;
  illnesses: readonly AdditionMedicalDetail[];
}

/**
 * Reads and writes the health answers and illnesses in a product's record. Pass people to the `apply…` functions in the
 * order in which `people` returns them.
 */
export interface HealthPart<R> {
  sections(record: R): readonly QuestionSection[];
  people(record: R): readonly PersonHealth[];
  /** Writes the answers into the record, and updates fields that depend on them, such as copies of the answers. */
  applyAnswers(record: R, people: readonly PersonHealth[]): void;
  applyIllnesses(record: R, people: readonly PersonHealth[]): void;
  /**
   * Returns the keys (`Question.answer`) of the questions whose answers the saved quote omits. The form doesn't preset
   * "No" for these.
   */
  missingAnswers?(record: R): readonly string[];
  /** Returns the first screen that lacks answers or details, or '' if none does. */
  findFirstIncompleteScreen?(record: R): string;
}

export interface AnswerEntry {
  answer: YesNo | '';
  /** The ids of the people whom a "Yes" is about. */
  who: string[];
  amounts: Record<string, Amount>;
}

/** The entries of the health form, keyed by `Question.answer`. */
export type AnswerEntries = Record<string, AnswerEntry>;

/** Returns the recorded answers as entries for the form. The answers to `unansweredQuestions` stay empty. */
export function createAnswerEntries(
  sections: readonly QuestionSection[],
  people: readonly PersonHealth[],
  unansweredQuestions: readonly string[] = [],
): AnswerEntries {
  const entries = questionsOf(sections).map(({ answer: answerKey, amount }) => {
    const idsWithYes = people.filter(({ answers }) => answers[answerKey]?.yes).map(({ id }) => id);
    const amounts = (amount ? people : []).map(({ id, answers }) => {
      const { quantity = '', years = '' } = answers[answerKey] ?? {};
      return [id, { quantity, years }];
    });
    const recordedAnswer = idsWithYes.length ? 'Yes' : 'No';
    return [
      answerKey,
      {
        answer: unansweredQuestions.includes(answerKey) ? '' : recordedAnswer,
        who: idsWithYes,
        amounts: Object.fromEntries(amounts),
      },
    ];
  });
  return Object.fromEntries(entries) as AnswerEntries;
}

/**
 * Returns the person with the answers from the form. A new "Yes" to a health question adds an empty row for the
 * illness. If no health answer is "Yes", the person's illnesses are removed.
 */
export function withAnswers(
  person: PersonHealth,
  sections: readonly QuestionSection[],
  entries: AnswerEntries,
): PersonHealth {
  const askedQuestions = questionsOf(sections).filter(({ answer }) => answer in entries);
  const givenAnswers = askedQuestions.map(({ answer: answerKey, household }): [string, Answer] => {
    const { answer, who, amounts } = entries[answerKey];
    const isYes = answer === 'Yes' && (household || who.includes(person.id));
    return [answerKey, { yes: isYes, ...(isYes && amounts[person.id]) }];
  });
  const answers = { ...person.answers, ...Object.fromEntries(givenAnswers) };
  if (!isIll(sections, { answers })) return { ...person, answers, illnesses: [] };
  const { illnesses } = person;
  const hasNewYes = getIllnessQuestions(sections).some(
    ({ answer, addsIllnessElsewhere }) =>
      !addsIllnessElsewhere && answers[answer]?.yes && !person.answers[answer]?.yes,
  );
  const canAddIllness = illnesses.every(hasIllnessName) && illnesses.length < MAX_ILLNESSES;
  const needsNewIllness = !illnesses.length || (hasNewYes && canAddIllness);
  return {
    ...person,
    answers,
    illnesses: needsNewIllness ? [...illnesses, newIllness()] : illnesses,
  };
}

/** Whether the person has a "Yes" to a health question. Questions about the whole household don't count. */
export function isIll(
  sections: readonly QuestionSection[],
  { answers }: Pick<PersonHealth, 'answers'>,
): boolean {
  return getIllnessQuestions(sections).some(({ answer }) => answers[answer]?.yes);
}

/**
 * Returns the people who lack health answers although the family has answered, for example because they were added
 * later. Set `hasFamilyAnswered` if everybody with answers may have been removed since.
 */
export function findPeopleStillToAnswer<P extends Pick<PersonHealth, 'answers'>>(
  people: readonly P[],
  sections: readonly QuestionSection[],
  hasFamilyAnswered = false,
): P[] {
  if (!hasFamilyAnswered && !people.some(({ answers }) => Object.keys(answers).length)) return [];
  const healthQuestions = sections.find(({ isHealth }) => isHealth)?.questions ?? [];
  return people.filter(({ answers }) => !healthQuestions.some(({ answer }) => answer in answers));
}

function getIllnessQuestions(sections: readonly QuestionSection[]): Question[] {
  return questionsOf(sections.filter(({ isHealth }) => isHealth)).filter(
    (question) => !question.household,
  );
}

export function needsIllnessScreen(
  sections: readonly QuestionSection[],
  people: readonly Pick<PersonHealth, 'answers'>[],
): boolean {
  return people.some((person) => isIll(sections, person));
}

/**
 * Returns a `findOutdatedScreen` function for a `Step`. That function returns the illness screen if the "Yes" answers
 * have changed, because a recorded illness may belong to an answer that is "No" now.
 */
export function createOutdatedIllnessScreenFinder<R>(
  { people, sections }: Pick<HealthPart<R>, 'people' | 'sections'>,
  illnessScreen = 'additional-medical',
): (record: R, previousRecord: R) => string {
  const getYesAnswers = (record: R) => {
    const answerKeys = getIllnessQuestions(sections(record)).map(({ answer }) => answer);
    return people(record)
      .map(({ answers }) => answerKeys.filter((answer) => answers[answer]?.yes))
      .filter(({ length }) => length);
  };
  return (record, previousRecord) => {
    const yesAnswers = getYesAnswers(record);
    return yesAnswers.length && !isEqualIgnoringEmpty(yesAnswers, getYesAnswers(previousRecord))
      ? illnessScreen
      : '';
  };
}

/**
 * Whether the illness of a person with a "Yes" to a health question is missing. False if a finished proposal has no
 * illnesses at all, because the saved quote has then just omitted them.
 */
export function lacksIllnessDetails(
  sections: readonly QuestionSection[],
  people: readonly Pick<PersonHealth, 'answers' | 'illnesses'>[],
  maySavedQuoteOmitEntries = false,
): boolean {
  const illPeople = people.filter((person) => isIll(sections, person));
  const illnessRows = illPeople.flatMap(({ illnesses }) => illnesses);
  return (
    illnessRows.some(isIllnessEmpty) ||
    isEntryMissingForSome(illnessRows, hasIllnessName, maySavedQuoteOmitEntries) ||
    isEntryMissingForSome(illPeople, ({ illnesses }) => illnesses.length, maySavedQuoteOmitEntries)
  );
}

export function questionsOf(sections: readonly QuestionSection[]): Question[] {
  return sections.flatMap(({ questions }) => questions);
}

export function hasIllnessName({ nameOfIllness }: AdditionMedicalDetail): boolean {
  return !!nameOfIllness;
}

function isIllnessEmpty(illness: AdditionMedicalDetail): boolean {
  const keys = Object.keys(newIllness()) as (keyof AdditionMedicalDetail)[];
  return !keys.some((key) => illness[key]);
}

export function newIllness(): AdditionMedicalDetail {
  return {
    nameOfIllness: '',
    monthOfDiagnosis: '',
    yearOfDiagnosis: '',
    medicationDetail: '',
    treatmentOutCome: '',
  };
}
