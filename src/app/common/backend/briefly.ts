import { connect, map, merge, MonoTypeOperatorFunction, of, takeUntil, timeout, timer } from 'rxjs';
import { NO_ANSWER, Outcome } from './outcome';

/** Somebody waits for it, perhaps in front of a customer. */
const MOST = 3_000;

/** For a look-up without which the sale can go on: what hangs counts as unanswered before anybody gives up. */
export function briefly<T>(most = MOST): MonoTypeOperatorFunction<Outcome<T>> {
  return timeout({ first: most, with: () => of(NO_ANSWER) });
}

/** The same for what is of use later, too: its answer follows when it comes. */
export function brieflyAtFirst<T>(most = MOST): MonoTypeOperatorFunction<Outcome<T>> {
  return connect((answer) =>
    merge(
      answer,
      timer(most).pipe(
        map(() => NO_ANSWER),
        takeUntil(answer),
      ),
    ),
  );
}
