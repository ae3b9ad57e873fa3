import { AbstractControl } from '@angular/forms';
import { defer, EMPTY, filter, from, map, mergeMap, Observable, of, tap } from 'rxjs';
import { accepted } from '../backend/outcome';
import { isPaid } from '../product/paid';
import { findDuplicatePeople } from '../record-people/duplicate-people';
import { applyChange, isEqual } from '../saved-quote/merge';
import { SavedQuoteVersions } from '../saved-quote/shared-quote';
import { STORAGE_FULL_MESSAGE } from './drafts';
import { RecordState } from './record-state';
import { postponeSaving, Step } from './step';

const SAVED_LATER_MESSAGE = 'Your entries will be saved when this page is complete';
const SELLER_FIRST_MESSAGE =
  'Your agent has to complete the proposal first. Your entries stay on this page, so you can continue after that';

/**
 * "take": the record goes out with its entries, so what somebody else has changed is joined first. "reprice": so does the
 * record as it stands, for its price. "request": it is about the saved quote, such as a code, a cheque or a document.
 */
export type StepKind = 'take' | 'reprice' | 'request';

/**
 * One press on a button, from the entries to the next page. It is made at the click, and over once the next page opens or
 * something has stopped it; what it leaves is in the `recordState`.
 */
export class StepRun<R extends object, T> {
  /** The record with the entries of the form, as they stand there. */
  private readonly enteredRecord: R;
  /** The record as it was, with what somebody else has changed. */
  private previousRecord: R;
  /** The saved quote, where somebody else may have changed it. */
  private savedQuote?: SavedQuoteVersions<R>;
  /** What the user has seen before it, and the same with what somebody else has changed. */
  private shownRecord?: R;
  private mergedShownRecord?: R;
  /** A step without a request leaves its entries to a later one. */
  private hasRequest = false;
  /** Whether an error now comes from a reply that can't be read. Otherwise it is an error in the app. */
  private isBackEndError = false;

  constructor(
    private readonly recordState: RecordState<R>,
    private step: Step<R, T>,
    private readonly kind: StepKind,
    private readonly form?: AbstractControl,
  ) {
    recordState.latestAction = this;
    recordState.busyText.set('');
    this.shownRecord = recordState.previouslySeenRecord; // a question may come first
    this.previousRecord = recordState.value();
    this.enteredRecord = structuredClone(this.previousRecord);
  }

  /** What a step knows by itself is entered, too. A request may have a form of its own, such as for a cheque. */
  private get appliesEntries(): boolean {
    return this.kind === 'take' || !!this.form;
  }

  /** Another one was begun since, or the screen has closed. */
  private isObsolete(): boolean {
    return this.recordState.latestAction !== this || this.recordState.destroyRef.destroyed;
  }

  /**
   * Each of these may end it. An answer that comes at once counts at once: the page has to be busy, or closed, before
   * another click. Nothing is cancelled once it is over, as a request may do its work all the same.
   */
  run(): void {
    defer(() => this.mergeSavedQuote())
      .pipe(
        mergeMap((enteredRecord) => this.checkEntries(enteredRecord)),
        mergeMap((checkedRecord) => this.askToConfirm(checkedRecord)),
        mergeMap((confirmedRecord) => this.sendStep(confirmedRecord)),
        mergeMap((reply) => this.applyReply(reply)),
        tap((reply) => this.openNextScreen(reply)),
      )
      .subscribe({ error: (error) => this.handleError(error) });
  }

  /** The entries, with what somebody else has changed since the form was opened. */
  private mergeSavedQuote(): Observable<R> {
    const { previousRecord, form, recordState, enteredRecord, step } = this;
    const { lastEnteredRecord } = recordState;
    if (this.appliesEntries) step.applyEntries?.(enteredRecord, form?.getRawValue() ?? {});
    const currentEntries = lastEnteredRecord
      ? applyChange({ previous: lastEnteredRecord, current: previousRecord }, enteredRecord)
      : enteredRecord;
    if (this.kind === 'request' || !recordState.sharedQuote.isShared(previousRecord))
      return of(currentEntries);

    recordState.busyText.set(step.busyText ?? 'One moment');
    this.isBackEndError = true;
    return recordState.sharedQuote.readSavedQuote(previousRecord).pipe(
      filter(() => !this.isObsolete()),
      mergeMap((outcome) => {
        recordState.busyText.set('');
        if (outcome.ok && !isPaid(outcome.value.current))
          return this.mergeWithSavedQuote(currentEntries, outcome.value);
        if (outcome.ok) recordState.openPaidSummary(outcome.value);
        else recordState.messageService.show(...outcome.messages);
        return EMPTY;
      }),
    );
  }

  private mergeWithSavedQuote(enteredRecord: R, savedQuote: SavedQuoteVersions<R>): Observable<R> {
    const { recordState } = this;
    const { sharedQuote, navigation } = recordState;
    const currentRecord = recordState.value();
    this.previousRecord = sharedQuote.mergeInto(currentRecord, savedQuote).value;
    const { value: mergedRecord, conflicts } = sharedQuote.mergeInto(enteredRecord, savedQuote);
    if (!isEqual(savedQuote.previous, savedQuote.current)) {
      const newMessage = sharedQuote.describeChanges(currentRecord, this.previousRecord);
      recordState.changeMessage =
        recordState.changeMessage?.then((earlierMessage) => earlierMessage || newMessage) ??
        newMessage;
    }
    // A form writes in its own way, also what nobody has typed: that yields.
    const hasTypedEntries =
      recordState.drafts.isEdited() ||
      !!this.form?.dirty ||
      sharedQuote.hasUnsavedChanges(currentRecord);
    const incompleteForm = navigation.findNewlyIncompleteForm(enteredRecord, mergedRecord);
    if (incompleteForm && !recordState.sellerService.canOpen(incompleteForm)) {
      recordState.messageService.show(SELLER_FIRST_MESSAGE);
      this.showChangeMessage();
      return EMPTY;
    }
    if ((conflicts.length && hasTypedEntries) || incompleteForm === navigation.currentAddress) {
      recordState.reopenForm(savedQuote, incompleteForm || undefined);
      return EMPTY;
    }
    if (incompleteForm)
      recordState.changeMessage = recordState.changeMessage?.then(
        (text) => text && `${text}. ${SAVED_LATER_MESSAGE}`,
      );
    if (incompleteForm) this.step = postponeSaving(this.step, incompleteForm);
    recordState.initialRecord = sharedQuote.mergeInto(recordState.initialRecord, savedQuote).value;
    this.savedQuote = savedQuote;
    this.isBackEndError = false;
    return of(mergedRecord);
  }

  /** What follows from the entries, and what is wrong with them. */
  private checkEntries(record: R): Observable<R> {
    const { form, recordState } = this;
    if (this.appliesEntries) recordState.updateDependentFields(record, this.previousRecord);
    const problems = [
      ...(this.appliesEntries ? this.findDuplicates(record) : []),
      ...(this.step.prepare?.(record) ?? []),
    ];
    recordState.messageService.show(...problems);
    if (form?.invalid) recordState.messageService.showFormErrors(form); // what was found stands at its field
    return problems.length || form?.invalid ? EMPTY : of(record);
  }

  /** Who can't stand where this form names them. */
  private findDuplicates(record: R): string[] {
    const { product, navigation } = this.recordState;
    const duplicates = findDuplicatePeople(product, record);
    return duplicates
      .filter(({ address }) => address === navigation.currentAddress)
      .map(({ text }) => text);
  }

  private askToConfirm(record: R): Observable<R> {
    if (!this.step.confirm) return of(record);
    return from(this.step.confirm(record)).pipe(
      filter((isConfirmed) => isConfirmed && !this.isObsolete()),
      map(() => record),
    );
  }

  private sendStep(record: R): Observable<T> {
    const { recordState, step } = this;
    this.updateStoredRecord();
    recordState.setRecord(record);
    recordState.busyText.set(step.busyText ?? 'One moment');
    recordState.isRecordSent = false;
    const request = step.send(record);
    this.hasRequest = !!request;
    if (request && (this.appliesEntries || this.kind === 'reprice'))
      recordState.noteRecordSent(record);
    this.isBackEndError = true;
    return (request ?? of(accepted(undefined as T))).pipe(
      filter(() => !this.isObsolete()),
      mergeMap((outcome) => {
        this.isBackEndError = false;
        recordState.busyText.set('');
        if (outcome.ok) return of(outcome.value);
        recordState.messageService.show(...outcome.messages);
        this.showChangeMessage();
        step.onRefusal?.(outcome.reason);
        return EMPTY;
      }),
    );
  }

  /** What is kept of the record follows what somebody else has changed. */
  private updateStoredRecord(): void {
    const { recordState, enteredRecord, savedQuote } = this;
    const { sharedQuote } = recordState;
    this.shownRecord ??= recordState.storedRecord;
    this.mergedShownRecord =
      savedQuote && this.shownRecord
        ? sharedQuote.mergeInto(this.shownRecord, savedQuote).value
        : this.shownRecord;
    const isOutdated =
      !!recordState.lastEnteredRecord ||
      (!!savedQuote && !isEqual(savedQuote.previous, savedQuote.current));
    // A step without entries says nothing new for the forms.
    if (this.appliesEntries && isOutdated) {
      recordState.lastEnteredRecord = this.step.applyEntries
        ? enteredRecord
        : (recordState.lastEnteredRecord ?? enteredRecord);
    }
    if (!savedQuote) return;
    if (recordState.storedRecord)
      recordState.storeRecord(sharedQuote.mergeInto(recordState.storedRecord, savedQuote).value);
    sharedQuote.noteMergedQuote(savedQuote);
  }

  /** Takes the answer into the record and its notes. */
  private applyReply(reply: T): Observable<T> {
    const { form, hasRequest, recordState, step } = this;
    const sentRecord = recordState.value();
    recordState.change((record) => step.applyReply?.(record, reply));
    const updatedRecord = recordState.value();
    if (this.appliesEntries) recordState.noteRenamedPeople();
    recordState.initialRecord = this.appliesEntries
      ? updatedRecord
      : applyChange({ previous: sentRecord, current: updatedRecord }, recordState.initialRecord);
    recordState.isPriceCurrent.set(true);
    if (!recordState.storeReply(sentRecord)) {
      recordState.messageService.show(STORAGE_FULL_MESSAGE);
      return EMPTY;
    }
    recordState.drafts.clearDraft(form);
    // Once a sale was complete, forms send only their part, and its summary saves the rest.
    const { isComplete, isUnsaved } = recordState.notes;
    const isLookupOnly = hasRequest && !!step.isLookupOnly?.(reply);
    if (this.appliesEntries || isLookupOnly) {
      recordState.updateNotes({
        isUnsaved: !hasRequest || isLookupOnly || (isComplete && isUnsaved),
      });
    }
    if (recordState.isRecordSent && !isLookupOnly)
      recordState.sharedQuote.noteAcceptedRecord(recordState.value(), !recordState.notes.isUnsaved);
    return of(reply);
  }

  /** The next page, if another one follows. */
  private openNextScreen(reply: T): void {
    const { recordState, mergedShownRecord, step } = this;
    const address = this.runNextAction(reply);
    if (!address) {
      if (this.savedQuote && this.hasRequest)
        recordState.sharedQuote
          .refreshMergeBase(recordState.value())
          .subscribe({ error: () => undefined }); // no door does so
      // Beside a new price, a form that the page has besides would still show what stood there before.
      return this.showChangeMessage(!this.appliesEntries && recordState.drafts.hasForms);
    }
    const { changeMessage } = recordState; // unless another press, to which this one has led, has told it
    recordState.changeMessage = undefined;
    if (changeMessage) recordState.busyText.set('One moment'); // a second press would send it again
    const isSameScreen = address === recordState.navigation.currentAddress;
    void recordState.navigation
      .openNextScreen(address, step, mergedShownRecord, changeMessage, this.shownRecord)
      .finally(() => changeMessage && recordState.busyText.set('')) // also when the page can't be opened
      .then(
        async () =>
          isSameScreen && changeMessage && recordState.messageService.show(await changeMessage),
      );
  }

  /** It may lead to another press, before which the user has seen the same. */
  private runNextAction(reply: T): string | void {
    this.recordState.previouslySeenRecord = this.mergedShownRecord;
    try {
      return this.step.next?.(this.recordState.value(), reply);
    } finally {
      this.recordState.previouslySeenRecord = undefined;
    }
  }

  /** On the page that stays open, unless another press is under way: that tells it. */
  private showChangeMessage(reloadsScreen = false): void {
    const { recordState } = this;
    void recordState.changeMessage?.then(async (message) => {
      if (this.isObsolete()) return;
      recordState.changeMessage = undefined;
      if (message && reloadsScreen) await recordState.navigation.reloadScreen();
      recordState.messageService.show(message);
    });
  }

  private handleError(error: unknown): void {
    const { busyText, messageService } = this.recordState;
    if (this.isObsolete()) return console.error(error);
    busyText.set('');
    if (this.isBackEndError) return messageService.showUnreadableReply(error);
    // Asking for a price once more does no harm.
    messageService.showAppError(error, this.hasRequest && this.kind !== 'reprice');
  }
}
