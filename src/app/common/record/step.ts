import { Observable } from 'rxjs';
import { FailureReason, Outcome } from '../backend/outcome';

export interface Step<R, T> {
  busyText?: string; // what the user waits for: "Getting the prices"
  /** Copies what was typed into the record. */
  applyEntries?(record: R, entries: unknown): void;
  /** The covers that the form asks for, by name: whoever switches one off there needn't be told. */
  formCovers?(record: R): readonly string[];
  /**
   * Fills what follows from the entries. Any text returned is shown and stops the step. So does an error that is
   * set at a field (`STEP_ERROR`), and an empty text, where the screen itself says why.
   */
  prepare?(record: R): readonly string[];
  /** Asks the user, in a dialog, whether to go on. A "No" leaves everything as it is. */
  confirm?(record: R): Promise<boolean>;
  /**
   * Requests that must all happen are one `send`. To keep even refused entries, `save()` in it. Without a
   * request, the entries go out with a later step.
   */
  send(record: R): Observable<Outcome<T>> | void;
  /** The answer only tells something, such as a price: the entries are still to be saved by a later step. */
  isLookupOnly?(reply: T): boolean;
  applyReply?(record: R, reply: T): void;
  /** Once the record is stored: opens a dialog, starts the KYC check, or names the next address. */
  next?(record: R, reply: T): string | void;
  onRefusal?(reason?: FailureReason): void;
  /**
   * The screen that has to open once more, though it lacks nothing: what it tells may be about an entry that has changed
   * since the record was as `previousRecord`.
   */
  findOutdatedScreen?(record: R, previousRecord: R): string;
}

/** No back end takes the record before the form at `address` is complete: the entries go out after that. */
export function postponeSaving<R, T>(step: Step<R, T>, address: string): Step<R, T> {
  return { ...step, send: () => undefined, applyReply: undefined, next: () => address };
}
