import { AbstractControl, FormControl } from '@angular/forms';
import { startWith } from 'rxjs';

/** Details that only one answer asks for. Any other answer takes back what was typed there. */
export function enableDetailsByAnswer(
  answer: FormControl<string>,
  details: AbstractControl,
  enablingAnswer = 'Yes',
): void {
  answer.valueChanges.pipe(startWith(answer.value)).subscribe((currentAnswer) => {
    if (currentAnswer === enablingAnswer) {
      if (details.disabled) details.markAsUntouched(); // a refused form has touched it
      return details.enable();
    }
    details.reset();
    details.disable();
  });
}
