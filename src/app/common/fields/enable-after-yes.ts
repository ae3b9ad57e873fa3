import { AbstractControl, FormControl } from '@angular/forms';
import { startWith } from 'rxjs';

/** Enables the `details` while the answer is `enablingAnswer`. Any other answer clears and disables them. */
export function enableDetailsByAnswer(
  answer: FormControl<string>,
  details: AbstractControl,
  enablingAnswer = 'Yes',
): void {
  answer.valueChanges.pipe(startWith(answer.value)).subscribe((currentAnswer) => {
    if (currentAnswer === enablingAnswer) {
      if (details.disabled) details.markAsUntouched(); // an earlier attempt to submit the form has touched them
      return details.enable();
    }
    details.reset();
    details.disable();
  });
}
