import { AdditionMedicalDetail, YesNo } from '../common.model';
import { Named, peopleOf, Person } from '../people/relations';

/** A question about the family, and the fields that hold its answer for each member. */
export interface Question {
  ask: string;
  hint?: string;
  answer: string;
  /** The same answer as true or false, where the back end wants both. */
  tick?: string;
  /** One answer holds for everybody. */
  household?: boolean;
  /** A "Yes" leads to the screen that asks for the illness. */
  asksIllness?: boolean;
  /** Of a habit: how much, and since when. */
  amount?: { unit: string; quantity: string; years: string };
}

export interface QuestionSection<R, M> {
  heading: string;
  questions: readonly Question[];
  /** The part of a member's record with these answers. */
  of(member: M): object;
  /** What is not asked, is answered "No". */
  isAsked?(record: R): boolean;
  /** A "Yes" to any of these gives the member a row for the illness. */
  isHealth?: boolean;
}

export interface Answer {
  answer: YesNo;
  /** Ids of the people whom a "Yes" is about. */
  who: string[];
  amounts: Record<string, { quantity: string; years: string }>;
}

/** By the field that holds them. */
export type Answers = Record<string, Answer>;

type Fields = Record<string, unknown>;

/** The answers as a record has them. */
export function answersOf<R, M extends Named>(
  sections: readonly QuestionSection<R, M>[],
  members: readonly M[],
): Answers {
  const people = peopleOf(members);
  const answers = sections.flatMap(({ questions, of }) => {
    const parts = members.map((member) => of(member) as Fields);
    return questions.map((question) => [question.answer, answerOf(question, people, parts)]);
  });
  return Object.fromEntries(answers) as Answers;
}

function answerOf({ answer, amount }: Question, people: Person[], parts: Fields[]): Answer {
  const who = people.filter((_, i) => parts[i][answer] === 'Yes').map(({ id }) => id);
  const amounts = people.map(({ id }, i) => [
    id,
    amount && {
      quantity: parts[i][amount.quantity] ?? '',
      years: parts[i][amount.years] ?? '',
    },
  ]);
  return {
    answer: who.length ? 'Yes' : 'No',
    who,
    amounts: amount ? Object.fromEntries(amounts) : {},
  };
}

export function enterAnswers<R, M extends Named>(
  sections: readonly QuestionSection<R, M>[],
  members: readonly M[],
  answers: Answers,
): void {
  const people = peopleOf(members);
  for (const { questions, of } of sections) {
    for (const question of questions) {
      members.forEach((member, i) =>
        Object.assign(of(member), fieldsOf(question, people[i].id, answers[question.answer])),
      );
    }
  }
}

function fieldsOf({ answer, tick, household, amount }: Question, id: string, given?: Answer) {
  const yes = given?.answer === 'Yes' && (household || given.who.includes(id));
  const { quantity, years } = (yes && given.amounts[id]) || { quantity: '', years: '' };
  return {
    [answer]: yes ? 'Yes' : 'No',
    ...(tick && { [tick]: yes }),
    ...(amount && { [amount.quantity]: quantity, [amount.years]: years }),
  };
}

/** Whether somebody's own health is in question. What holds for the household is no illness. */
export function isIll<R, M>(sections: readonly QuestionSection<R, M>[], member: M): boolean {
  return sections.some(({ isHealth, questions, of }) => {
    const part = of(member) as Fields;
    return isHealth && questions.some((one) => !one.household && part[one.answer] === 'Yes');
  });
}

/** Whether an answer leads to the screen that asks for the illness. */
export function asksIllness<R, M>(
  sections: readonly QuestionSection<R, M>[],
  members: readonly M[],
): boolean {
  return sections.some(({ questions, of }) =>
    questions.some(
      (question) =>
        question.asksIllness &&
        members.some((member) => (of(member) as Fields)[question.answer] === 'Yes'),
    ),
  );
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

/** Somebody ill gets a first row; somebody healthy keeps none. */
export function prepareIllnesses(rows: AdditionMedicalDetail[], ill: boolean): void {
  if (!ill) rows.length = 0;
  else if (!rows.length) rows.push(newIllness());
}

/** The texts of this year and the ten before it, the latest first. */
export function diagnosisYears(today: Date): string[] {
  return Array.from({ length: 11 }, (_, i) => String(today.getFullYear() - i));
}
