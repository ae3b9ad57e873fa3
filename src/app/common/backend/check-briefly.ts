import { AbstractControl, ValidationErrors } from '@angular/forms';
import { first, map, Observable, shareReplay, tap } from 'rxjs';
import { noteUnanswered } from '../fields/unanswered';
import { brieflyAtFirst } from './briefly';
import { isUnanswered, Outcome } from './outcome';

/**
 * For the async validator of an entry about which a back end knows more. `take` says whether the entry will do, also
 * without an answer: then the next step asks again. What comes late is taken, too, and the field is checked anew.
 */
export function checkBriefly<T>(
  field: AbstractControl,
  answer: Observable<Outcome<T>>,
  take: (outcome: Outcome<T>) => ValidationErrors | null,
  most?: number,
): Observable<ValidationErrors | null> {
  let isLate = false;
  return answer.pipe(
    brieflyAtFirst(most),
    map((outcome) => {
      const errors = take(outcome);
      if (isUnanswered(outcome)) noteUnanswered(field);
      else if (isLate) field.updateValueAndValidity();
      return errors;
    }),
    shareReplay(1), // it goes on when nobody waits any more
    first(),
    tap(() => (isLate = true)),
  );
}
