import { Observable } from 'rxjs';
import { FailureReason, Outcome } from '../backend/outcome';

/**
 * What happens after a click on a button, until the next page opens. Not to be confused with the stages of a sale in
 * `Product.steps`.
 */
export interface Step<R, T> {
  busyText?: string; // what the user is waiting for: "Getting the prices"
  applyEntries?(record: R, entries: unknown): void;
  /**
   * Returns the covers that the user chooses in this form. The next screen doesn't report changes to them, because the
   * user knows about them.
   */
  formCovers?(record: R): readonly string[];
  /**
   * Fills in fields that depend on the entries, and returns error messages. The step stops if there is a message, or if
   * a field got an error (`STEP_ERROR`). An empty message stops the step without showing a text.
   */
  prepareAndValidate?(record: R): readonly string[];
  /** Asks the user in a dialog whether to continue. If the user declines, the record doesn't change. */
  confirm?(record: R): Promise<boolean>;
  /**
   * Returns an observable that sends the step's requests, or nothing if a later step sends the entries. To keep the
   * entries even if the back end refuses them, call `CurrentSale.storeRecord` in this function.
   */
  send(record: R): Observable<Outcome<T>> | void;
  /**
   * Whether the request only asked for something, such as a price, and didn't save the entries. A later step then saves
   * them.
   */
  isLookupOnly?(reply: T): boolean;
  applyReply?(record: R, reply: T): void;
  /** Called after the record is stored. Returns the next address, or starts another step, such as the KYC check. */
  next?(record: R, reply: T): string | void;
  onRefusal?(reason?: FailureReason): void;
  /**
   * Returns a screen that the user has to check again because of the new entries, or ''. For example, the illness
   * screen is outdated if the answer to a health question differs from the one in `previousRecord`.
   */
  findOutdatedScreen?(record: R, previousRecord: R): string;
}

/**
 * Returns a copy of the step that sends no request and opens the form at `address`, which is still incomplete. The
 * entries are sent once that form is complete, because back ends refuse an incomplete record.
 */
export function withPostponedSaving<R, T>(step: Step<R, T>, address: string): Step<R, T> {
  return { ...step, send: () => undefined, applyReply: undefined, next: () => address };
}
