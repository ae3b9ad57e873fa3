/*
 * Enables the details only while the answer is the enabling one, and otherwise resets and disables
 * them.
 */
import { AbstractControl, FormControl } from '@angular/forms';
import { startWith } from 'rxjs';

export function enableOrClearDetailsByAnswer(
  answer: FormControl<string>,
  details: AbstractControl,
  enablingAnswer = 'Yes',
): void {
  // `valueChanges` doesn't send the current value, so `startWith` applies the rule to the initial
  // answer at once.
  answer.valueChanges.pipe(startWith(answer.value)).subscribe((currentAnswer) => {
    if (currentAnswer === enablingAnswer) {
      if (details.disabled) details.markAsUntouched(); // an earlier attempt to submit the form has touched them
      return details.enable();
    }
    details.reset();
    details.disable();
  });
}
