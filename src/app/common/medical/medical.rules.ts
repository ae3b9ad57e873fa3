import { AdditionMedicalDetail, YesNo } from '../common.model';
import { Person } from '../people/relations';
import { isEqual } from '../saved-quote/merge';
import { isMissingForSome } from '../saved-quote/missing-entries';

/** A question about the family. `Field`: the fields of the record that hold what a person answers. */
export interface Question<Field extends string = string> {
  ask: string;
  hint?: string;
  /** The name of the answer. */
  answer: Field;
  /** The same answer as true or false, where the back end wants both. */
  tick?: Field;
  /** One answer holds for everybody. */
  household?: boolean;
  /** Another screen asks which illness it is, and enters it. */
  toldElsewhere?: true;
  /** Of a habit: how much ("Glasses a week"), and since when. */
  amount?: { unit: string; quantity: Field; years: Field };
}

export interface QuestionSection<Field extends string = string> {
  heading: string;
  questions: readonly Question<Field>[];
  /** After a "Yes" to any of these, the person is asked for the illness. */
  isHealth?: boolean;
}

interface Amount {
  quantity: string;
  years: string;
}

/** Back ends take no more of one person. */
export const MAX_ILLNESSES = 4;

/** What one person answers. */
export interface Answer extends Partial<Amount> {
  yes: boolean;
}

/** By their names. An answer that is missing is a "No". */
export type Answers = Readonly<Record<string, Answer>>;

export interface PersonHealth extends Person {
  answers: Answers;
  illnesses: readonly AdditionMedicalDetail[];
}

/**
 * The part of a product's record that tells about the health of its people. A screen writes back only
 * what it has asked, for everybody and in the order of `people`.
 */
export interface HealthPart<R> {
  /** What is asked. */
  sections(record: R): readonly QuestionSection[];
  people(record: R): readonly PersonHealth[];
  /** Also what follows from the answers elsewhere in the record, such as copies of them. */
  applyAnswers(record: R, people: readonly PersonHealth[]): void;
  applyIllnesses(record: R, people: readonly PersonHealth[]): void;
  /** The answers that somebody still has to give, though others are known. Not even a "No" is preset there: nobody has said so. */
  missingAnswers?(record: R): readonly string[];
  /** The screen that asks what else belongs to the answers, as long as that is missing. */
  firstIncompleteScreen?(record: R): string;
}

/** What a form asks everybody together: one answer, and whom a "Yes" is about. */
export interface AnswerEntry {
  answer: YesNo | '';
  /** Ids */
  who: string[];
  amounts: Record<string, Amount>;
}

/** By the names of the answers. */
export type AnswerEntries = Record<string, AnswerEntry>;

/** `unansweredQuestions`: see `HealthPart`. */
export function answerEntries(
  sections: readonly QuestionSection[],
  people: readonly PersonHealth[],
  unansweredQuestions: readonly string[] = [],
): AnswerEntries {
  const entries = questionsOf(sections).map(({ answer, amount }) => {
    const who = people.filter(({ answers }) => answers[answer]?.yes).map(({ id }) => id);
    const amounts = (amount ? people : []).map(({ id, answers }) => {
      const { quantity = '', years = '' } = answers[answer] ?? {};
      return [id, { quantity, years }];
    });
    const preset = who.length ? 'Yes' : 'No';
    return [
      answer,
      {
        answer: unansweredQuestions.includes(answer) ? '' : preset,
        who,
        amounts: Object.fromEntries(amounts),
      },
    ];
  });
  return Object.fromEntries(entries) as AnswerEntries;
}

/**
 * A person with what the form has asked; other answers stay. Somebody ill has a row for the illness, and an
 * empty one after a further "Yes", which may be about another illness. Somebody healthy has none.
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
  const hasNewYes = illnessQuestions(sections).some(
    ({ answer, toldElsewhere }) =>
      !toldElsewhere && answers[answer]?.yes && !person.answers[answer]?.yes,
  );
  const hasRoom = illnesses.every(hasIllnessName) && illnesses.length < MAX_ILLNESSES;
  const needsNewIllness = !illnesses.length || (hasNewYes && hasRoom);
  return {
    ...person,
    answers,
    illnesses: needsNewIllness ? [...illnesses, newIllness()] : illnesses,
  };
}

/** Whether somebody's own health is in question. What holds for the household is no illness. */
export function isIll(
  sections: readonly QuestionSection[],
  { answers }: Pick<PersonHealth, 'answers'>,
): boolean {
  return illnessQuestions(sections).some(({ answer }) => answers[answer]?.yes);
}

/**
 * The people without health answers in a family that has answered before, because they joined later or the saved quote omits
 * their answers. Habits alone don't count: a saved quote may have only those. `isAnswered`: the family has answered, also if
 * everybody who did has left since.
 */
export function peopleToAnswer<P extends Pick<PersonHealth, 'answers'>>(
  people: readonly P[],
  sections: readonly QuestionSection[],
  isAnswered = false,
): P[] {
  if (!isAnswered && !people.some(({ answers }) => Object.keys(answers).length)) return [];
  const health = sections.find(({ isHealth }) => isHealth)?.questions ?? [];
  return people.filter(({ answers }) => !health.some(({ answer }) => answer in answers));
}

function illnessQuestions(sections: readonly QuestionSection[]): Question[] {
  return questionsOf(sections.filter(({ isHealth }) => isHealth)).filter(
    (question) => !question.household,
  );
}

/** Whether the answers lead to the screen that asks for the illnesses. */
export function needsIllnessScreen(
  sections: readonly QuestionSection[],
  people: readonly Pick<PersonHealth, 'answers'>[],
): boolean {
  return people.some((person) => isIll(sections, person));
}

/**
 * For a step that asks these questions. An illness may have been about a "Yes" that was taken back, beside one that is left:
 * only whoever told it can say.
 */
export function outdatesIllnesses<R>(
  { people, sections }: Pick<HealthPart<R>, 'people' | 'sections'>,
  screen = 'additional-medical',
): (record: R, previousRecord: R) => string {
  const yesAnswersIn = (record: R) => {
    const askedAnswers = illnessQuestions(sections(record)).map(({ answer }) => answer);
    return people(record)
      .map(({ answers }) => askedAnswers.filter((answer) => answers[answer]?.yes))
      .filter(({ length }) => length);
  };
  return (record, previousRecord) => {
    const yesAnswers = yesAnswersIn(record);
    return yesAnswers.length && !isEqual(yesAnswers, yesAnswersIn(previousRecord)) ? screen : '';
  };
}

/**
 * Somebody is ill, and has not told yet what it is. Of a finished proposal, the saved quote may keep that to itself: but an
 * empty row waits for an illness.
 */
export function lacksIllness(
  sections: readonly QuestionSection[],
  people: readonly Pick<PersonHealth, 'answers' | 'illnesses'>[],
  isFinished = false,
): boolean {
  const illPeople = people.filter((person) => isIll(sections, person));
  const illnessRows = illPeople.flatMap(({ illnesses }) => illnesses);
  return (
    illnessRows.some(isIllnessEmpty) ||
    isMissingForSome(illnessRows, hasIllnessName, isFinished) ||
    isMissingForSome(illPeople, ({ illnesses }) => illnesses.length, isFinished)
  );
}

export function questionsOf(sections: readonly QuestionSection[]): Question[] {
  return sections.flatMap(({ questions }) => questions);
}

/** Until then, a row waits for an illness. */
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
