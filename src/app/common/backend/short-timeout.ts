import { connect, map, merge, MonoTypeOperatorFunction, of, takeUntil, timeout, timer } from 'rxjs';
import { NO_REPLY, Outcome } from './outcome';

/** Somebody waits for it, perhaps in front of a customer. */
const MAX_WAIT_MS = 3_000;

/** For a look-up without which the sale can go on: what hangs counts as unanswered before anybody gives up. */
export function shortTimeout<T>(maxWaitMs = MAX_WAIT_MS): MonoTypeOperatorFunction<Outcome<T>> {
  return timeout({ first: maxWaitMs, with: () => of(NO_REPLY) });
}

/** The same for what is of use later, too: its answer follows when it comes. */
export function allowLateReply<T>(maxWaitMs = MAX_WAIT_MS): MonoTypeOperatorFunction<Outcome<T>> {
  return connect((reply) =>
    merge(
      reply,
      timer(maxWaitMs).pipe(
        map(() => NO_REPLY),
        takeUntil(reply),
      ),
    ),
  );
}
