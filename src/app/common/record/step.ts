import { Observable } from 'rxjs';
import { FailureReason, Outcome } from '../backend/outcome';

/** What happens after a click on a button, until the next page opens. The pages of a sale are in `Product.steps`. */
export interface Step<R, T> {
  busyText?: string; // what the user is waiting for: "Getting the prices"
  applyEntries?(record: R, entries: unknown): void;
  /** The names of the covers that the user chooses in this form. The next screen doesn't report changes to them. */
  formCovers?(record: R): readonly string[];
  /**
   * Fills in fields that depend on the entries, and checks the entries. Any text that it returns is shown and stops the
   * step. An error at a field (`STEP_ERROR`) stops the step, too, and so does an empty text, for a screen that shows
   * the reason itself.
   */
  prepare?(record: R): readonly string[];
  /** Asks the user in a dialog whether to continue. After a "No", nothing changes. */
  confirm?(record: R): Promise<boolean>;
  /**
   * Returns all requests of the step as one observable. Without a request, a later step sends the entries. If the
   * entries have to be kept even after a refusal, call `OpenRecord.store` here.
   */
  send(record: R): Observable<Outcome<T>> | void;
  /** Whether the request only asked for something, such as a price, so that a later step still has to save the entries. */
  isLookupOnly?(reply: T): boolean;
  applyReply?(record: R, reply: T): void;
  /**
   * Called when the record is stored. Returns the next address, opens a dialog or starts another step, such as the KYC
   * check.
   */
  next?(record: R, reply: T): string | void;
  onRefusal?(reason?: FailureReason): void;
  /**
   * Returns a complete screen that the user has to check again, or ''. For example, the illnesses have to be checked if
   * a health question has got another answer since `previousRecord`.
   */
  findOutdatedScreen?(record: R, previousRecord: R): string;
}

/**
 * Returns a step that only opens the incomplete form at `address`. The entries are sent after that, because back ends
 * refuse an incomplete record.
 */
export function postponeSaving<R, T>(step: Step<R, T>, address: string): Step<R, T> {
  return { ...step, send: () => undefined, applyReply: undefined, next: () => address };
}
