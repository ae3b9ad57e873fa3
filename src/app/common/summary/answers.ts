import { answersOf, QuestionSection } from '../medical/medical.rules';
import { Named, peopleOf } from '../people/relations';

export interface AskedQuestion {
  ask: string;
  /** Whom the answer "Yes" is about: "Arvind, Sunita". Empty: "No". */
  who: string;
}

/** The questions that a family was asked, with its answers. */
export function askedQuestions<R, M extends Named>(
  sections: readonly QuestionSection<R, M>[],
  record: R,
  members: readonly M[],
): AskedQuestion[] {
  const people = peopleOf(members);
  const answers = answersOf(sections, structuredClone(members)); // reading fills in what is missing
  return sections
    .filter(({ isAsked }) => isAsked?.(record) ?? true)
    .flatMap(({ questions }) => questions)
    .map(({ ask, answer, household }) => {
      const ids = answers[answer].who;
      const names = people.filter(({ id }) => ids.includes(id)).map(({ name }) => name);
      return { ask, who: household && names.length ? 'Yes' : names.join(', ') };
    });
}
