import { connect, map, merge, MonoTypeOperatorFunction, of, takeUntil, timeout, timer } from 'rxjs';
import { NO_REPLY, Outcome } from './outcome';

/** Short, because a seller waits for it, perhaps in front of a customer. */
const MAX_WAIT_MS = 3_000;

/** For a look-up that isn't needed to continue the sale. If it takes too long, it counts as unanswered. */
export function shortTimeout<T>(maxWaitMs = MAX_WAIT_MS): MonoTypeOperatorFunction<Outcome<T>> {
  return timeout({ first: maxWaitMs, with: () => of(NO_REPLY) });
}

/** Like `shortTimeout`, but a late reply still follows. */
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
