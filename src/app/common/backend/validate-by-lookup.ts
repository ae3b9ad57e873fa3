import { AbstractControl, ValidationErrors } from '@angular/forms';
import { first, map, Observable, shareReplay, tap } from 'rxjs';
import { markUnchecked } from '../fields/repeat-checks';
import { isUnclear, Outcome } from './outcome';
import { allowLateReply } from './short-timeout';

/**
 * For the async validator of an entry about which a back end knows more. `validate` says whether the entry will do, also
 * without an answer: then the next step asks again. What comes late is taken, too, and the field is checked anew.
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
    shareReplay(1), // it goes on when nobody waits any more
    first(),
    tap(() => (isLate = true)),
  );
}
