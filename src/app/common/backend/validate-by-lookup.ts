import { AbstractControl, ValidationErrors } from '@angular/forms';
import { first, map, Observable, shareReplay, tap } from 'rxjs';
import { markFieldUnchecked } from '../fields/repeat-checks';
import { isUnclearOutcome, Outcome } from './outcome';
import { emitNoReplyWhileWaiting } from './short-timeout';

/**
 * Validates a field by a look-up at the back end. Call this in an asynchronous validator. If no reply comes in time,
 * `validate` gets that outcome, too, and the look-up is repeated when the user continues. After a late reply, the field
 * is validated again.
 */
export function validateByLookup<T>(
  field: AbstractControl,
  reply: Observable<Outcome<T>>,
  validate: (outcome: Outcome<T>) => ValidationErrors | null,
  maxWaitMs?: number,
): Observable<ValidationErrors | null> {
  let isLate = false;
  return reply.pipe(
    emitNoReplyWhileWaiting(maxWaitMs),
    map((outcome) => {
      const errors = validate(outcome);
      if (isUnclearOutcome(outcome)) markFieldUnchecked(field);
      else if (isLate) field.updateValueAndValidity();
      return errors;
    }),
    shareReplay(1), // keeps waiting for a late reply
    first(),
    tap(() => (isLate = true)),
  );
}
