import { connect, map, merge, MonoTypeOperatorFunction, of, takeUntil, timeout, timer } from 'rxjs';
import { NO_REPLY, Outcome } from './outcome';

/** Short, because a seller waits for the reply, perhaps in front of a customer. */
const MAX_WAIT_MS = 3_000;

/**
 * Limits the wait for a look-up that isn't needed to continue the sale. After that time, the look-up counts as
 * unanswered.
 */
export function noReplyAfterTimeout<T>(
  maxWaitMs = MAX_WAIT_MS,
): MonoTypeOperatorFunction<Outcome<T>> {
  return timeout({ first: maxWaitMs, with: () => of(NO_REPLY) });
}

/** Like `noReplyAfterTimeout`, but if the reply still comes later, it is emitted as a second outcome. */
export function emitNoReplyWhileWaiting<T>(
  maxWaitMs = MAX_WAIT_MS,
): MonoTypeOperatorFunction<Outcome<T>> {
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
