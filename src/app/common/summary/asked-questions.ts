import { formatLabelForSentence } from '../fields/control-state';
import { Answer, PersonHealth, QuestionSection, questionsOf } from '../medical/medical.rules';
import { joinTexts } from './facts';

export interface AskedQuestion {
  ask: string;
  /**
   * The people who answered "Yes", for example "Arvind, Sunita"; '' if nobody did. For questions about the whole
   * household, this is "Yes" without names.
   */
  who: string;
}

export function listQuestionsWithAnswers(
  questionSections: readonly QuestionSection[],
  people: readonly Pick<PersonHealth, 'name' | 'answers'>[],
): AskedQuestion[] {
  return questionsOf(questionSections).map(({ ask, answer, amount, household }) => {
    const peopleWithYes = people
      .filter(({ answers }) => answers[answer]?.yes)
      .map(
        ({ name, answers }) =>
          name + formatInBrackets(amount && formatHabit(answers[answer], amount)),
      );
    return { ask, who: household && peopleWithYes.length ? 'Yes' : peopleWithYes.join(', ') };
  });
}

/** "3 glasses a week for 8 years" */
function formatHabit({ quantity, years }: Answer, { unit }: { unit: string }): string {
  const durationText = years && `for ${years} ${Number(years) === 1 ? 'year' : 'years'}`;
  return joinTexts([quantity && `${quantity} ${formatLabelForSentence(unit)}`, durationText], ' ');
}

function formatInBrackets(text?: string): string {
  return text ? ` (${text})` : '';
}
