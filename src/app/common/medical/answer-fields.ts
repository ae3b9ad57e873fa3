import { assignKnownFields } from '../assign-to';
import { isYes, ReplyFlag } from '../backend/reply-values';
import { Answer, Answers, Question } from './medical.rules';

type Fields = Readonly<Record<string, unknown>>;

/**
 * Returns a person's answers. Reads both fields of each question, the text (`answer`) and the boolean (`tick`), because
 * a saved quote may have a "Yes" in only one of them.
 */
export function readAnswers<P extends object>(
  recordPart: P | null | undefined,
  questions: readonly Question<keyof P & string>[],
): Answers {
  const fields = (recordPart ?? {}) as Fields;
  const toText = (value: unknown) => String(value ?? '');
  const isYesField = (key = '') => isYes(fields[key] as ReplyFlag);
  const answeredQuestions = questions.filter(
    ({ answer, tick }) => fields[answer] || isYesField(tick),
  );
  const answers = answeredQuestions.map(({ answer, amount, tick }): [string, Answer] => [
    answer,
    {
      yes: isYesField(answer) || isYesField(tick),
      ...(amount && {
        quantity: toText(fields[amount.quantity]),
        years: toText(fields[amount.years]),
      }),
    },
  ]);
  return Object.fromEntries(answers);
}

/**
 * Returns `recordPart` with the same answer in both fields of each question, the text (`answer`) and the boolean
 * (`tick`). A saved quote may have the answer in only one of them.
 */
export function withConsistentAnswers<P extends object>(
  recordPart: P,
  questions: readonly Pick<Question<keyof P & string>, 'answer' | 'tick'>[],
): P {
  const fields = recordPart as Fields;
  const matchingFields = questions.flatMap(({ answer, tick }): [string, unknown][] => {
    if (!tick) return [];
    const hasYes = [answer, tick].some((key) => isYes(fields[key] as ReplyFlag));
    if (!hasYes) return fields[answer] ? [[tick, false]] : [];
    return [
      [answer, 'Yes'],
      [tick, true],
    ];
  });
  return { ...recordPart, ...Object.fromEntries(matchingFields) };
}

/**
 * Whether all health answers in `recordParts` are "No", which means that the person has no illness. False if there are
 * no answers, or if an answer is a list, because a list could contain a "Yes".
 */
export function hasOnlyNoAnswers(...recordParts: (object | undefined)[]): boolean {
  const answers = recordParts
    .flatMap((part) => Object.entries(part ?? {}) as [string, unknown][])
    .filter(([key, value]) => /question/i.test(key) && value)
    .map(([, value]) => value);
  return (
    answers.length > 0 &&
    !answers.some((answer) => isYes(answer as ReplyFlag) || Array.isArray(answer))
  );
}

/** Writes a person's answers into `recordPart`. Unanswered questions get a "No". */
export function writeAnswers<P extends object>(
  recordPart: P,
  questions: readonly Question<keyof P & string>[],
  answers: Answers,
): void {
  for (const { answer, tick, amount } of questions) {
    const { yes, quantity = '', years = '' } = answers[answer] ?? { yes: false };
    assignKnownFields(recordPart, {
      [answer]: yes ? 'Yes' : 'No',
      ...(tick && { [tick]: yes }),
      ...(amount && { [amount.quantity]: quantity, [amount.years]: years }),
    } as object);
  }
}
