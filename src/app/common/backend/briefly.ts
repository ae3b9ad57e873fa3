import { MonoTypeOperatorFunction, of, timeout } from 'rxjs';
import { NO_ANSWER, Outcome } from './outcome';

/** Somebody waits for it, perhaps in front of a customer. */
const MOST = 3_000;

/** For a look-up without which the sale can go on: what hangs counts as unanswered before anybody gives up. */
export function briefly<T>(most = MOST): MonoTypeOperatorFunction<Outcome<T>> {
  return timeout({ first: most, with: () => of(NO_ANSWER) });
}
