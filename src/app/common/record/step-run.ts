import { AbstractControl } from '@angular/forms';
import { defer, EMPTY, filter, from, map, mergeMap, Observable, of, tap } from 'rxjs';
import { acceptedOutcome } from '../backend/outcome';
import { isPaid } from '../product/paid';
import { findDuplicatePeople } from '../record-people/duplicate-people';
import { applyChange, isEqualIgnoringEmpty } from '../saved-quote/merge';
import { SavedQuoteVersions } from '../saved-quote/shared-quote';
import { STORAGE_FULL_MESSAGE } from './drafts';
import { RecordState } from './record-state';
import { Step, withPostponedSaving } from './step';

const SAVED_LATER_MESSAGE = 'Your entries will be saved when this page is complete';
const SELLER_FIRST_MESSAGE =
  'Your agent has to complete the proposal first. Your entries stay on this page, so you can continue after that';

/**
 * The kinds of steps. "submit" sends the record with a form's entries, and "reprice" requests a price for the record.
 * Both kinds first merge other users' changes into the record. "request" is about the saved quote, for example about a
 * document, and merges nothing.
 */
export type StepKind = 'submit' | 'reprice' | 'request';

/** Runs one step, from the click on a button until the next page opens or something stops the step. */
export class StepRun<R extends object, T> {
  /** The record with the form's entries, but without other users' latest changes. */
  private readonly recordWithFormEntries: R;
  /** The record without the form's entries, but with other users' latest changes. */
  private recordWithoutEntries: R;
  /** The saved quote. Loaded only if another user may have changed it. */
  private savedQuote?: SavedQuoteVersions<R>;
  /** The record as the user saw it before the step. */
  private recordBeforeStep?: R;
  /** `recordBeforeStep` with other users' changes. */
  private mergedRecordBeforeStep?: R;
  /** Whether the step sends a request. If not, a later step sends the entries. */
  private sendsRequest = false;
  /** Whether the step is waiting for a reply. An error then means that the reply can't be read. */
  private isAwaitingReply = false;

  constructor(
    private readonly recordState: RecordState<R>,
    private step: Step<R, T>,
    private readonly stepKind: StepKind,
    private readonly form?: AbstractControl,
  ) {
    recordState.latestActionToken = this;
    recordState.busyText.set('');
    this.recordBeforeStep = recordState.recordBeforeChainedSteps; // set if another step has started this one
    this.recordWithoutEntries = recordState.value();
    this.recordWithFormEntries = structuredClone(this.recordWithoutEntries);
  }

  /**
   * Whether the step writes entries into the record. A step of the kind "request" does so only if it has a form, for
   * example for a cheque.
   */
  private get appliesFormEntries(): boolean {
    return this.stepKind === 'submit' || !!this.form;
  }

  /** Whether the user has started another step or left the screen, so that this step must stop. */
  private isStepObsolete(): boolean {
    return this.recordState.latestActionToken !== this || this.recordState.destroyRef.destroyed;
  }

  /**
   * Runs the methods below in order. Each of them can stop the step. If no request is sent, they all run synchronously,
   * so that the page closes before a second click. Requests are never cancelled, because the back end may process them
   * anyway.
   */
  run(): void {
    defer(() => this.applyEntriesAndMerge())
      .pipe(
        mergeMap((enteredRecord) => this.completeAndCheckRecord(enteredRecord)),
        mergeMap((checkedRecord) => this.askToConfirm(checkedRecord)),
        mergeMap((confirmedRecord) => this.sendStepRequest(confirmedRecord)),
        mergeMap((reply) => this.applyReplyAndStoreRecord(reply)),
        tap((reply) => this.openNextScreen(reply)),
      )
      .subscribe({ error: (error) => this.handleError(error) });
  }

  /** Returns the record with the form's entries and other users' latest changes, or nothing if the step must stop. */
  private applyEntriesAndMerge(): Observable<R> {
    const { recordWithoutEntries, form, recordState, recordWithFormEntries, step } = this;
    const { recordShownInForms } = recordState;
    if (this.appliesFormEntries)
      step.applyEntries?.(recordWithFormEntries, form?.getRawValue() ?? {});
    const recordWithEntries = recordShownInForms
      ? applyChange(
          { previous: recordShownInForms, current: recordWithoutEntries },
          recordWithFormEntries,
        )
      : recordWithFormEntries;
    if (
      this.stepKind === 'request' ||
      !recordState.sharedQuote.canOthersChangeQuote(recordWithoutEntries)
    )
      return of(recordWithEntries);

    recordState.busyText.set(step.busyText ?? 'One moment');
    this.isAwaitingReply = true;
    return recordState.sharedQuote.loadAndCompareSavedQuote(recordWithoutEntries).pipe(
      filter(() => !this.isStepObsolete()),
      mergeMap((outcome) => {
        recordState.busyText.set('');
        if (outcome.ok && !isPaid(outcome.value.current))
          return this.mergeOrReopenForm(recordWithEntries, outcome.value);
        if (outcome.ok) recordState.openPaidSummary(outcome.value);
        else recordState.messageService.show(...outcome.messages);
        return EMPTY;
      }),
    );
  }

  private mergeOrReopenForm(enteredRecord: R, savedQuote: SavedQuoteVersions<R>): Observable<R> {
    const { recordState } = this;
    const { sharedQuote, navigation } = recordState;
    const currentRecord = recordState.value();
    this.recordWithoutEntries = sharedQuote.mergeRecordWithSavedQuote(
      currentRecord,
      savedQuote,
    ).value;
    const { value: mergedRecord, conflicts } = sharedQuote.mergeRecordWithSavedQuote(
      enteredRecord,
      savedQuote,
    );
    if (!isEqualIgnoringEmpty(savedQuote.previous, savedQuote.current)) {
      const newMessage = sharedQuote.describeProposalChanges(
        currentRecord,
        this.recordWithoutEntries,
      );
      recordState.otherUserChangeMessage =
        recordState.otherUserChangeMessage?.then(
          (earlierMessage) => earlierMessage || newMessage,
        ) ?? newMessage;
    }
    // Ignores conflicts if the user hasn't typed anything. They may arise only because a form writes an old value in
    // another format.
    const hasTypedEntries =
      recordState.pageDrafts.hasFormChanges() ||
      !!this.form?.dirty ||
      sharedQuote.hasUnsavedChanges(currentRecord);
    const incompleteFormAddress = navigation.findNewlyIncompleteFormAddress(
      enteredRecord,
      mergedRecord,
    );
    if (incompleteFormAddress && !recordState.sellerService.canOpenAddress(incompleteFormAddress)) {
      recordState.messageService.show(SELLER_FIRST_MESSAGE);
      this.showOtherUserChangeMessage();
      return EMPTY;
    }
    if (
      (conflicts.length && hasTypedEntries) ||
      incompleteFormAddress === navigation.currentAddress
    ) {
      recordState.reopenFormAfterConflict(savedQuote, incompleteFormAddress || undefined);
      return EMPTY;
    }
    if (incompleteFormAddress)
      recordState.otherUserChangeMessage = recordState.otherUserChangeMessage?.then(
        (changeMessage) => changeMessage && `${changeMessage}. ${SAVED_LATER_MESSAGE}`,
      );
    if (incompleteFormAddress) this.step = withPostponedSaving(this.step, incompleteFormAddress);
    recordState.recordBeforeNewEntries = sharedQuote.mergeRecordWithSavedQuote(
      recordState.recordBeforeNewEntries,
      savedQuote,
    ).value;
    this.savedQuote = savedQuote;
    this.isAwaitingReply = false;
    return of(mergedRecord);
  }

  /** Updates the fields that depend on the entries, and stops the step if any entry is wrong. */
  private completeAndCheckRecord(record: R): Observable<R> {
    const { form, recordState } = this;
    if (this.appliesFormEntries)
      recordState.updateDependentFields(record, this.recordWithoutEntries);
    const errorMessages = [
      ...(this.appliesFormEntries ? this.findDuplicatePersonErrors(record) : []),
      ...(this.step.prepareAndValidate?.(record) ?? []),
    ];
    recordState.messageService.show(...errorMessages);
    if (form?.invalid) recordState.messageService.showFormErrors(form); // `prepareAndValidate` may have set an error at a field
    return errorMessages.length || form?.invalid ? EMPTY : of(record);
  }

  private findDuplicatePersonErrors(record: R): string[] {
    const { product, navigation } = this.recordState;
    const duplicates = findDuplicatePeople(product, record);
    return duplicates
      .filter(({ address }) => address === navigation.currentAddress)
      .map(({ errorMessage }) => errorMessage);
  }

  private askToConfirm(record: R): Observable<R> {
    if (!this.step.confirm) return of(record);
    return from(this.step.confirm(record)).pipe(
      filter((isConfirmed) => isConfirmed && !this.isStepObsolete()),
      map(() => record),
    );
  }

  private sendStepRequest(record: R): Observable<T> {
    const { recordState, step } = this;
    this.rememberRecordsBeforeStep();
    recordState.setRecord(record);
    recordState.busyText.set(step.busyText ?? 'One moment');
    recordState.hasStepSentRecord = false;
    const request = step.send(record);
    this.sendsRequest = !!request;
    if (request && (this.appliesFormEntries || this.stepKind === 'reprice'))
      recordState.markRecordAsSent(record);
    this.isAwaitingReply = true;
    return (request ?? of(acceptedOutcome(undefined as T))).pipe(
      filter(() => !this.isStepObsolete()),
      mergeMap((outcome) => {
        this.isAwaitingReply = false;
        recordState.busyText.set('');
        if (outcome.ok) return of(outcome.value);
        recordState.messageService.show(...outcome.messages);
        this.showOtherUserChangeMessage();
        step.onRefusal?.(outcome.reason);
        return EMPTY;
      }),
    );
  }

  /** Merges other users' changes into the record in session storage, and remembers the record as the user saw it. */
  private rememberRecordsBeforeStep(): void {
    const { recordState, recordWithFormEntries, savedQuote } = this;
    const { sharedQuote } = recordState;
    this.recordBeforeStep ??= recordState.storedRecord;
    this.mergedRecordBeforeStep =
      savedQuote && this.recordBeforeStep
        ? sharedQuote.mergeRecordWithSavedQuote(this.recordBeforeStep, savedQuote).value
        : this.recordBeforeStep;
    const areFormsOutdated =
      !!recordState.recordShownInForms ||
      (!!savedQuote && !isEqualIgnoringEmpty(savedQuote.previous, savedQuote.current));
    // Remembers the record as the forms show it, without the other users' changes. A step without `applyEntries`
    // doesn't change what the forms show.
    if (this.appliesFormEntries && areFormsOutdated) {
      recordState.recordShownInForms = this.step.applyEntries
        ? recordWithFormEntries
        : (recordState.recordShownInForms ?? recordWithFormEntries);
    }
    if (!savedQuote) return;
    if (recordState.storedRecord)
      recordState.storeRecord(
        sharedQuote.mergeRecordWithSavedQuote(recordState.storedRecord, savedQuote).value,
      );
    sharedQuote.storeAsMergeBase(savedQuote);
  }

  private applyReplyAndStoreRecord(reply: T): Observable<T> {
    const { form, sendsRequest, recordState, step } = this;
    const sentRecord = recordState.value();
    recordState.editRecord((record) => step.applyReply?.(record, reply));
    const updatedRecord = recordState.value();
    if (this.appliesFormEntries) recordState.trackReplacedPeople();
    recordState.recordBeforeNewEntries = this.appliesFormEntries
      ? updatedRecord
      : applyChange(
          { previous: sentRecord, current: updatedRecord },
          recordState.recordBeforeNewEntries,
        );
    recordState.isPriceCurrent.set(true);
    if (!recordState.storeRecordAfterReply(sentRecord)) {
      recordState.messageService.show(STORAGE_FULL_MESSAGE);
      return EMPTY;
    }
    recordState.pageDrafts.clearDraft(form);
    // When the user corrects a complete proposal, each form sends only its own entries. Other unsaved entries stay
    // unsaved until the summary sends them.
    const { isComplete, isUnsaved } = recordState.localState;
    const isLookupOnly = sendsRequest && !!step.isLookupOnly?.(reply);
    if (this.appliesFormEntries || isLookupOnly) {
      recordState.updateLocalState({
        isUnsaved: !sendsRequest || isLookupOnly || (isComplete && isUnsaved),
      });
    }
    if (recordState.hasStepSentRecord && !isLookupOnly)
      recordState.sharedQuote.storeMergeBaseAfterSave(
        recordState.value(),
        !recordState.localState.isUnsaved,
      );
    return of(reply);
  }

  /** Opens the next page. If there is none, the open page shows the message about other users' changes. */
  private openNextScreen(reply: T): void {
    const { recordState, mergedRecordBeforeStep, step } = this;
    const address = this.runNextAction(reply);
    if (!address) {
      if (this.savedQuote && this.sendsRequest)
        recordState.sharedQuote
          .refreshMergeBaseAndCheckPaid(recordState.value())
          .subscribe({ error: () => undefined }); // the form guard does this only for a form that opens
      // A step without entries, such as a price request, merges other users' changes into the record, but not into the
      // open forms. So the page has to reload.
      return this.showOtherUserChangeMessage(
        !this.appliesFormEntries && recordState.pageDrafts.hasRegisteredForms,
      );
    }
    const { otherUserChangeMessage } = recordState; // undefined if `next` has started another step, which has shown the message
    recordState.otherUserChangeMessage = undefined;
    if (otherUserChangeMessage) recordState.busyText.set('One moment'); // a second click would send the entries again
    const isSameScreen = address === recordState.navigation.currentAddress;
    void recordState.navigation
      .openNextScreen(
        address,
        step,
        mergedRecordBeforeStep,
        otherUserChangeMessage,
        this.recordBeforeStep,
      )
      .finally(() => otherUserChangeMessage && recordState.busyText.set('')) // also if the page can't be opened
      .then(
        async () =>
          isSameScreen &&
          otherUserChangeMessage &&
          recordState.messageService.show(await otherUserChangeMessage),
      );
  }

  /** Calls the step's `next`. If that starts another step, the other step reports the changes of both steps. */
  private runNextAction(reply: T): string | void {
    this.recordState.recordBeforeChainedSteps = this.mergedRecordBeforeStep;
    try {
      return this.step.next?.(this.recordState.value(), reply);
    } finally {
      this.recordState.recordBeforeChainedSteps = undefined;
    }
  }

  /** Shows the message about other users' changes on the open page, unless a newer step is running and will show it. */
  private showOtherUserChangeMessage(reloadsScreen = false): void {
    const { recordState } = this;
    void recordState.otherUserChangeMessage?.then(async (message) => {
      if (this.isStepObsolete()) return;
      recordState.otherUserChangeMessage = undefined;
      if (message && reloadsScreen) await recordState.navigation.reloadScreen();
      recordState.messageService.show(message);
    });
  }

  private handleError(error: unknown): void {
    const { busyText, messageService } = this.recordState;
    if (this.isStepObsolete()) return console.error(error);
    busyText.set('');
    if (this.isAwaitingReply) return messageService.reportUnreadableReply(error);
    // After a price request, the user may simply try again, because repeating it does no harm.
    messageService.reportAppError(error, this.sendsRequest && this.stepKind !== 'reprice');
  }
}
