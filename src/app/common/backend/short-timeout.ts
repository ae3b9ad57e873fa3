import { connect, map, merge, MonoTypeOperatorFunction, of, takeUntil, timeout, timer } from 'rxjs';
import { NO_REPLY, Outcome } from './outcome';

/** The default limit. It is short, because a seller is waiting for the reply. */
const MAX_WAIT_MS = 3_000;

/** Emits `NO_REPLY` if the reply doesn't arrive in time. Use this if the sale can continue without the reply. */
export function noReplyAfterTimeout<T>(
  maxWaitMs = MAX_WAIT_MS,
): MonoTypeOperatorFunction<Outcome<T>> {
  return timeout({ first: maxWaitMs, with: () => of(NO_REPLY) });
}

/** Like `noReplyAfterTimeout`, but if the reply arrives later, it is emitted as a second outcome. */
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
