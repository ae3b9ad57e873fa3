import { connect, map, merge, MonoTypeOperatorFunction, of, takeUntil, timeout, timer } from 'rxjs';
import { NO_REPLY, Outcome } from './outcome';

/** The default time limit for a reply. It is short, because the user may be waiting to continue. */
const MAX_WAIT_MS = 3_000;

/** Emits `NO_REPLY` if the reply doesn't arrive in time. Use this if the sale can continue without the reply. */
export function emitNoReplyAfterTimeout<T>(
  maxWaitMs = MAX_WAIT_MS,
): MonoTypeOperatorFunction<Outcome<T>> {
  return timeout({ first: maxWaitMs, with: () => of(NO_REPLY) });
}

/** Emits the reply when it arrives. If it doesn't arrive in time, emits `NO_REPLY` first. */
export function emitNoReplyThenLateReply<T>(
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
