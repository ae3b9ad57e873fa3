import { assignTo } from '../assign-to';
import { isYes, ReplyFlag } from '../backend/reply-values';
import { Answer, Answers, Question } from './medical.rules';

type Fields = Readonly<Record<string, unknown>>;

/** The answers that a person's `part` of the record holds. A saved quote may tell a "Yes" by its tick alone. */
export function readAnswers<P extends object>(
  part: P | null | undefined,
  questions: readonly Question<keyof P & string>[],
): Answers {
  const fields = (part ?? {}) as Fields;
  const text = (value: unknown) => String(value ?? '');
  const isYesIn = (name = '') => isYes(fields[name] as ReplyFlag);
  const given = questions.filter(({ answer, tick }) => fields[answer] || isYesIn(tick));
  const answers = given.map(({ answer, amount, tick }): [string, Answer] => [
    answer,
    {
      yes: isYesIn(answer) || isYesIn(tick),
      ...(amount && { quantity: text(fields[amount.quantity]), years: text(fields[amount.years]) }),
    },
  ]);
  return Object.fromEntries(answers);
}

/**
 * Whether a saved quote tells an answer, its tick or both: then both say it. Else the one that was known before would stand
 * against the new one.
 */
export function withTicks<P extends object>(
  part: P,
  questions: readonly Pick<Question<keyof P & string>, 'answer' | 'tick'>[],
): P {
  const fields = part as Fields;
  const additions = questions.flatMap(({ answer, tick }): [string, unknown][] => {
    if (!tick) return [];
    const yes = [answer, tick].some((name) => isYes(fields[name] as ReplyFlag));
    if (!yes) return fields[answer] ? [[tick, false]] : [];
    return [
      [answer, 'Yes'],
      [tick, true],
    ];
  });
  return { ...part, ...Object.fromEntries(additions) };
}

/** Whoever says "No" to all has no illness. Answers that are recorded with their questions, in a list, don't count here. */
export function saysNoToAll(...parts: (object | undefined)[]): boolean {
  const answers = parts
    .flatMap((part) => Object.entries(part ?? {}) as [string, unknown][])
    .filter(([name, value]) => /question/i.test(name) && value)
    .map(([, value]) => value);
  return (
    answers.length > 0 && !answers.some((one) => isYes(one as ReplyFlag) || Array.isArray(one))
  );
}

/** Writes the answers into a person's `part` of the record, and "No" for what wasn't asked. */
export function writeAnswers<P extends object>(
  part: P,
  questions: readonly Question<keyof P & string>[],
  answers: Answers,
): void {
  for (const { answer, tick, amount } of questions) {
    const { yes, quantity = '', years = '' } = answers[answer] ?? { yes: false };
    assignTo(part, {
      [answer]: yes ? 'Yes' : 'No',
      ...(tick && { [tick]: yes }),
      ...(amount && { [amount.quantity]: quantity, [amount.years]: years }),
    } as object);
  }
}
