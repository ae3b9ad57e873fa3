import { Injector } from '@angular/core';
import { askToConfirm } from '../../common/look/ask-to-confirm';
import { ANSWER_FIELDS, TESSEL_HEALTH } from './questions';
import { ThpPolicyModel } from './thp.model';

/** Lets the customer look once more at the answers on which the insurer decides. */
export function confirmAnswers(injector: Injector, record: ThpPolicyModel): Promise<boolean> {
  const answersInWords = TESSEL_HEALTH.people(record).flatMap(({ name, answers }) => {
    const numbers = ANSWER_FIELDS.flatMap((answer, at) => (answers[answer]?.yes ? [at + 1] : []));
    return numbers.length ? `${name} answered “Yes” to ${questionsInWords(numbers)}` : [];
  });
  return askToConfirm(injector, {
    title: 'Are these answers correct?',
    text: `${answersInWords.join(', and ')}. The insurer makes its decision based on these answers.`,
    yes: 'Yes, continue',
    no: 'Check the answers',
  });
}

/** "questions 1, 2 and 6" */
function questionsInWords(numbers: readonly number[]): string {
  const last = numbers.at(-1);
  return numbers.length > 1
    ? `questions ${numbers.slice(0, -1).join(', ')} and ${last}`
    : `question ${last}`;
}
