/*
 * Turns the people's “Yes” answers into one text and asks the customer to confirm it.
 */
import { Injector } from '@angular/core';
import { isConfirmed } from '../../common/look/confirm';
import { ANSWERS, TESSEL_HEALTH } from './questions';
import { ThpPolicyModel } from './thp.model';

/** Lets the customer look once more at the answers on which the insurer decides. */
export function isAccepted(injector: Injector, record: ThpPolicyModel): Promise<boolean> {
  const told = TESSEL_HEALTH.people(record).flatMap(({ name, answers }) => {
    // A question's number is its position in ANSWERS plus one, so the order of that list decides
    // what the customer reads: “Yes” at indexes 0, 1 and 5 gives 1, 2 and 6.
    const numbers = ANSWERS.flatMap((answer, at) => (answers[answer]?.yes ? [at + 1] : []));
    return numbers.length ? `${name} answered “Yes” to ${questions(numbers)}` : [];
  });
  return isConfirmed(injector, {
    title: 'Are these answers correct?',
    text: `${told.join(', and ')}. The insurer makes its decision based on these answers.`,
    yes: 'Yes, continue',
    no: 'Check the answers',
  });
}

/** "questions 1, 2 and 6" */
function questions(numbers: readonly number[]): string {
  // The list must not be empty, or the text would end in "undefined"; `isAccepted` leaves out
  // people without a “Yes”.
  const last = numbers.at(-1);
  return numbers.length > 1
    ? `questions ${numbers.slice(0, -1).join(', ')} and ${last}`
    : `question ${last}`;
}
