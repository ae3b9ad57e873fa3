import { PersonHealth, QuestionSection, questionsOf } from '../medical/medical.rules';

export interface AskedQuestion {
  ask: string;
  /** Whom the answer "Yes" is about: "Arvind, Sunita". Empty: "No". */
  who: string;
}

/** The questions that people were asked, with their answers. */
export function askedQuestions(
  sections: readonly QuestionSection[],
  people: readonly Pick<PersonHealth, 'name' | 'answers'>[],
): AskedQuestion[] {
  return questionsOf(sections).map(({ ask, answer, household }) => {
    const names = people.filter(({ answers }) => answers[answer]?.yes).map(({ name }) => name);
    return { ask, who: household && names.length ? 'Yes' : names.join(', ') };
  });
}
