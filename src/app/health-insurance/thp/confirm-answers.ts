import { Injector } from '@angular/core';
import { askToConfirm } from '../../common/look/ask-to-confirm';
import { ANSWER_FIELDS, TESSEL_HEALTH } from './questions';
import { ThpPolicyModel } from './thp.model';

/**
 * Asks the user to confirm the "Yes" answers to the health questions, because the insurer's decision depends on them.
 */
export function askToConfirmYesAnswers(
  injector: Injector,
  record: ThpPolicyModel,
): Promise<boolean> {
  const yesAnswerTexts = TESSEL_HEALTH.people(record).flatMap(({ name, answers }) => {
    const questionNumbers = ANSWER_FIELDS.flatMap((answer, index) =>
      answers[answer]?.yes ? [index + 1] : [],
    );
    return questionNumbers.length
      ? `${name} answered “Yes” to ${formatQuestionNumbers(questionNumbers)}`
      : [];
  });
  return askToConfirm(injector, {
    title: 'Are these answers correct?',
    text: `${yesAnswerTexts.join(', and ')}. The insurer makes its decision based on these answers.`,
    confirmLabel: 'Yes, continue',
    cancelLabel: 'Check the answers',
  });
}

/** Returns a text such as "questions 1, 2 and 6". */
function formatQuestionNumbers(numbers: readonly number[]): string {
  const lastNumber = numbers.at(-1);
  return numbers.length > 1
    ? `questions ${numbers.slice(0, -1).join(', ')} and ${lastNumber}`
    : `question ${lastNumber}`;
}
