import { AbstractControl, ValidationErrors } from '@angular/forms';
import { first, map, Observable, shareReplay, tap } from 'rxjs';
import { markUnchecked } from '../fields/repeat-checks';
import { isUnclear, Outcome } from './outcome';
import { allowLateReply } from './short-timeout';

/**
 * For the asynchronous validator of a field that needs a look-up at the back end. `validate` also gets the outcome if
 * no reply came, and the next step then repeats the look-up. After a late reply, the field is validated again.
 */
export function validateByLookup<T>(
  field: AbstractControl,
  reply: Observable<Outcome<T>>,
  validate: (outcome: Outcome<T>) => ValidationErrors | null,
  maxWaitMs?: number,
): Observable<ValidationErrors | null> {
  let isLate = false;
  return reply.pipe(
    allowLateReply(maxWaitMs),
    map((outcome) => {
      const errors = validate(outcome);
      if (isUnclear(outcome)) markUnchecked(field);
      else if (isLate) field.updateValueAndValidity();
      return errors;
    }),
    shareReplay(1), // keeps waiting for a late reply
    first(),
    tap(() => (isLate = true)),
  );
}
