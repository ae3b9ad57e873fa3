import { AbstractControl, ValidationErrors } from '@angular/forms';
import { first, map, Observable, shareReplay, tap } from 'rxjs';
import { markFieldForRecheck } from '../fields/repeat-checks';
import { isUnclearOutcome, Outcome } from './outcome';
import { emitNoReplyThenLateReply } from './short-timeout';

/**
 * Validates a field with a reply from the back end. Call this in an asynchronous validator. If the reply doesn't arrive
 * in time, `validate` gets `NO_REPLY`, and the field is validated again when the reply arrives or the user continues.
 */
export function validateByLookup<T>(
  field: AbstractControl,
  reply: Observable<Outcome<T>>,
  validate: (outcome: Outcome<T>) => ValidationErrors | null,
  maxWaitMs?: number,
): Observable<ValidationErrors | null> {
  let isReplyLate = false;
  return reply.pipe(
    emitNoReplyThenLateReply(maxWaitMs),
    map((outcome) => {
      const errors = validate(outcome);
      if (isUnclearOutcome(outcome)) markFieldForRecheck(field);
      else if (isReplyLate) field.updateValueAndValidity();
      return errors;
    }),
    shareReplay(1), // keeps waiting for a late reply
    first(),
    tap(() => (isReplyLate = true)),
  );
}
